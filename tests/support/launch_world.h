#pragma once

#include <functional>
#include <string>
#include <vector>

#include "tests/support/http_server.h"
#include "tests/support/panels.h"

namespace tests {

/// The client on the sample before its first scene, and a content server for it.
class LaunchWorld : public Panels {
 protected:
  LaunchWorld();
  ~LaunchWorld() override;

  void Start();  // the first scene
  /// Lets the client run, in its time twenty times as fast, until that is so. Throws after 30 real seconds.
  void Run(const std::function<bool()>& until);
  void RunToLogin();

  /// Changes some members of one of the operators' files.
  void Say(const std::string& file, const std::string& members);
  /// Publishes the sources, with these files changed, as a new version, and returns its number.
  std::string Publish(const std::map<std::string, std::string>& changes);

  /// What the client has asked for since the last call, without questions marks and what follows.
  std::vector<std::string> Asked();

  static std::string TextOf(const std::string& path);  // empty if there is no such object
  std::string Box() const;                             // what the message box says
  void Press(const std::string& button);

  HttpServer server;
  std::string sources, package;

 private:
  void Offer(const std::string& folder, const std::string& address);

  size_t asked_ = 0;
};

}  // namespace tests
