#pragma once

#include <string>
#include <vector>

namespace pelm {

class FileList;

/// Which copy of the game's content is the current one.
enum class ClientVersionNewType {
  None,             // not decided, or the package's can't be read
  SPathNew,         // that of the package
  DPathNew,         // the one that was downloaded
  ServerNew_SPath,  // the server's; until now it was that of the package
  ServerNew_DPath   // the server's; until now it was the downloaded one
};

/// Where the content files are, by name.
struct ContentPlaces {
  std::vector<std::string> LoadFromSPathABFileList, LoadFromDPathABFileList;  // the package, and the downloads
  std::vector<std::string> NeedUpdateABFileList;  // missing on this device: they have to be downloaded
  int updated = 0;                                // of the missing ones, those that are there in an older form
};

/// What decides it.
struct ContentSituation {
  const FileList& server;     // what the client needs
  const FileList& package;    // what came with it
  const FileList& downloads;  // what was downloaded, and is whole
  ClientVersionNewType current = ClientVersionNewType::SPathNew;
  std::string language, config;  // the variants in use: files of others aren't needed
  bool is_review = false;        // such a build downloads nothing
};
ContentPlaces FindContent(const ContentSituation& situation);

}  // namespace pelm
