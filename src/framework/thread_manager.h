#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/type/value.h"
#include "framework/facade/manager.h"

namespace pelm {

/// Something to be done beside the game.
struct ThreadEvent {
  std::string Key;  // "UpdateDownload", from evParams[0], an address, to evParams[1], a path; or "UpdateExtract"
  std::vector<engine::Value> evParams;

  static void Describe(engine::TypeOf<ThreadEvent>& type);
};

/// How it goes.
struct NotiData {
  std::string evName;
  engine::Value evParam;

  static void Describe(engine::TypeOf<NotiData>& type);
};

/// Downloads files for the scripts while the game goes on. Every report reaches who asked, and then, as a message of
/// that name, the views.
class ThreadManager : public Manager {
 public:
  using Callback = std::function<void(const NotiData&)>;

  void AddEvent(const ThreadEvent& ev, Callback callback);

  static void Describe(engine::TypeOf<ThreadManager>& type);

 private:
  static engine::Routine Handle(ThreadEvent ev, Callback callback);
  static engine::Routine Download(std::string url, std::string path, Callback callback);
};

}  // namespace pelm
