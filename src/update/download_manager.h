#pragma once

#include <functional>
#include <map>
#include <string>

#include "framework/facade/manager.h"

namespace pelm {

/// Downloads text files for scripts. If one can't be had, the player decides whether to try again.
class DownloadManager : public Manager {
 public:
  /// Returns the number of the request. The question to the player is a hint text.
  int HttpDownload(std::string server, std::string file, std::function<void(std::string text)> callback, int hint);
  void CloseCallBack(int request);  // nobody wants it any more

  static void Describe(engine::TypeOf<DownloadManager>& type);

 private:
  engine::Routine Download(std::string server, std::string file, int request, int hint);

  std::map<int, std::function<void(std::string text)>> callbacks_;
  int latest_request_ = 0;
};

}  // namespace pelm
