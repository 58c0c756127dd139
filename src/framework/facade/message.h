#pragma once

#include <optional>
#include <string>

#include "engine/type/value.h"

namespace engine {
template <class T>
class TypeOf;
}

namespace pelm {

/// What commands and views are told: a name that says what happened, and perhaps what it is about.
struct Message {
  std::string name;
  engine::Value body;
  std::optional<std::string> type;

  std::string BodyText() const;  // "null" without a body
  std::string ToString() const;

  static void Describe(engine::TypeOf<Message>& type);
};

/// The names of the framework's own messages.
struct NotiConst {
  static constexpr const char* START_UP = "StartUp";
  static constexpr const char* DISPATCH_MESSAGE = "DispatchMessage";
  static constexpr const char* UPDATE_MESSAGE = "UpdateMessage";
  static constexpr const char* UPDATE_EXTRACT = "UpdateExtract";
  static constexpr const char* UPDATE_DOWNLOAD = "UpdateDownload";
  static constexpr const char* UPDATE_PROGRESS = "UpdateProgress";
};

}  // namespace pelm
