#pragma once

#include <chrono>
#include <functional>
#include <memory>
#include <string>

#include "tests/support/game_server.h"
#include "tests/support/panels.h"

namespace tests {

/// The whole client and its servers, from the logo to the login panel. What is pressed here can be pressed by a player.
class PlayedClient : public Panels {
 protected:
  PlayedClient();

  /// Lets it run until that is so. Throws after 30 seconds of work, and says what there is instead.
  void Until(const std::function<bool()>& condition);
  float frame_time = 1 / 60.0f;  // of the frames that pass meanwhile
  void Expect(const std::string& object) {
    Until([&] { return Find(object) != nullptr; });
  }
  void Press(const std::string& button);  // when it is there, and nothing covers it
  static std::string TextOf(const std::string& path);
  /// Reads the message box, and closes it with that button.
  std::string Answer(const std::string& button = "Ok");

  static constexpr const char* kEnter = "ui_login_panel/Node_SwitchServer/Button_GameEnter";
  void ExpectLoginPanel() { Expect(kEnter); }
  void Choose(int server);
  void EnterAs(const std::string& name);  // a new player
  void TakeRole(const std::string& name);

  /// The real time, and what the test has skipped.
  class SkippingClock : public engine::Clock {
   public:
    Moment Now() const override { return Clock::Now() + skipped; }
    double RealTime() const override { return Clock::RealTime() + static_cast<double>(skipped.count()); }
    std::chrono::seconds skipped{0};
  };
  engine::Replaced<engine::Clock, SkippingClock> clock;
  std::unique_ptr<GameServer> server;

 private:
  std::string Situation() const;

  std::string refusal_;  // why the last press didn't work
};

}  // namespace tests
