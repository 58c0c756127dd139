#pragma once

#include <functional>
#include <string>

#include "framework/facade/manager.h"

namespace pelm {

/// Downloads text files for scripts, until the player's visit ends. If one can't be had, the player decides whether to
/// try again.
class DownloadManager : public Manager {
 public:
  /// Returns the number of the request. `hint` is the number of the text that asks the player whether to try again.
  int HttpDownload(std::string server, std::string file, std::function<void(std::string text)> callback, int hint);
  void CloseCallBack(int request);  // the callback isn't called any more

  static void Describe(engine::TypeOf<DownloadManager>& type);

 private:
  engine::Routine Download(std::string server, std::string file, int request, int hint);

  int latest_request_ = 0;
};

}  // namespace pelm
