#pragma once

#include <string>
#include <vector>

#include "engine/base/service.h"
#include "engine/data/json_forward.h"

namespace pelm {

/// A service outside of the client that is only told things: analytics, push messages, crash reports.
///
/// There is none on this machine. This one keeps the names of the calls, not what they say about the player, and tells
/// the log that nothing was sent. A platform that has the service puts its own class in the place: Replaced<Analytics>.
class OutsideService {
 public:
  explicit OutsideService(std::string name) : name_(std::move(name)) {}
  virtual ~OutsideService() = default;

  virtual void Send(const std::string& call, const engine::Json& data);

  const std::vector<std::string>& Calls() const { return calls_; }  // the latest hundred

 private:
  std::string name_;
  std::vector<std::string> calls_;
};

struct GameAnalytics : OutsideService {
  GameAnalytics() : OutsideService("game analytics") {}
};
struct EventAnalytics : OutsideService {
  EventAnalytics() : OutsideService("event analytics") {}
};
struct CrashReports : OutsideService {
  CrashReports() : OutsideService("crash report") {}
};
struct PaymentRecord : OutsideService {
  PaymentRecord() : OutsideService("account and payment") {}
};

}  // namespace pelm
