#pragma once

#include <gtest/gtest.h>

#include <functional>
#include <map>
#include <string>
#include <vector>

#include "engine/asset/resources.h"
#include "engine/base/clock.h"
#include "engine/base/frame_loop.h"
#include "engine/base/log.h"
#include "engine/device/files.h"
#include "engine/object/scenes.h"

namespace tests {

/// A small world for a test: its time moves when the test says so, and an error line that nobody expected fails it.
/// The data folder is empty at first and gone at the end.
class World : public ::testing::Test {
 protected:
  World();
  ~World() override;

  /// One frame after the other, each of so many seconds.
  void Frames(int count = 1, float seconds = 1 / 60.0f);
  /// Frames of 1/60 s until so much time has passed.
  void Seconds(float seconds);

  /// Frames in which no game time passes, until what other threads work on is there. Fails after 10 seconds of work.
  void WaitUntil(const std::function<bool()>& condition);

  engine::SceneObject& Make(std::string name, engine::SceneObject* parent = nullptr);

  /// Takes the first error or warning line that contains the text out of the log; fails if there is none.
  void ExpectLogged(const std::string& text);

  std::vector<std::string> info;  // lines of the engine's log
  std::vector<std::string> warnings;
  std::vector<std::string> errors;  // what is left here at the end fails the test

  /// Resources of the package that exist in this test only: files["ui/login.template.json"] = "{...}".
  std::map<std::string, std::string> files;

 private:
  engine::Replaced<engine::Resources> resources_;
};

}  // namespace tests
