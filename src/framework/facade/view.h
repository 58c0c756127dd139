#pragma once

#include <string>
#include <vector>

#include "framework/facade/base.h"
#include "framework/facade/message.h"

namespace pelm {

/// A component that can watch for messages.
class View : public Base {
 public:
  /// Called with every message of a name that it watches.
  virtual void OnMessage(const Message& /*message*/) {}

  static void Describe(engine::TypeOf<View>& type);

 protected:
  void RegisterViewMessages(const std::vector<std::string>& names);  // until they are removed, or this is destroyed
  void RemoveViewMessages(const std::vector<std::string>& names);
};

}  // namespace pelm
