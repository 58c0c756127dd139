#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/type/value.h"
#include "framework/facade/manager.h"

namespace pelm {

/// Something to be done beside the game.
struct ThreadEvent {
  std::string Key;                      // "UpdateDownload"; or "UpdateExtract", which only reports an end
  std::vector<engine::Value> evParams;  // of a download: the address, and the path of the file

  static void Describe(engine::TypeOf<ThreadEvent>& type);
};

/// How it goes.
struct NotiData {
  std::string evName;
  engine::Value evParam;

  static void Describe(engine::TypeOf<NotiData>& type);
};

/// Downloads files for the scripts while the game goes on. Every report reaches the callback of the latest event, also
/// when it is about an earlier one, and then, as a message of that name, the views.
class ThreadManager : public Manager {
 public:
  using Callback = std::function<void(const NotiData&)>;

  void AddEvent(const ThreadEvent& ev, Callback callback);

  static void Describe(engine::TypeOf<ThreadManager>& type);

 private:
  engine::Routine Handle(ThreadEvent ev);
  engine::Routine Download(std::string url, std::string path);
  void Report(const NotiData& data) const;

  Callback callback_;
};

}  // namespace pelm
