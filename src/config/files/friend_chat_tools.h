#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/object/behaviour.h"

namespace pelm {

/// Files in which the scripts keep what friends wrote: chatcache/<owner>/<folder>/<file> in the data folder.
///
/// The names may come from other players. One that isn't a plain name throws BadValue, and so does a path that leads
/// elsewhere; nothing is read, written or deleted then.
class FriendChatTools : public engine::Behaviour {
 public:
  // Paths of files, which are there afterwards, empty if they are new.
  static std::string GetListFileName(const std::string& owner);
  static std::string GetChatFileName(const std::string& file, const std::string& folder, const std::string& owner);
  static std::string GetGmFilePath(const std::string& file);  // settings of the game masters' tools

  static std::string ReadChatHistory(const std::string& path);  // without its line breaks
  static void WriteChatHistory(const std::string& path, const std::string& text);

  static std::optional<std::vector<std::string>> GetAllChatFolder();  // the owners; empty before the first file
  static void DeleteFolderByName(const std::string& owner);           // "all" for all of them

  static bool IsEditor() { return false; }
  static void DeleteAllChilds(engine::SceneObject& object);

  static void Describe(engine::TypeOf<FriendChatTools>& type);
};

}  // namespace pelm
