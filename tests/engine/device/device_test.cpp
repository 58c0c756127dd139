/*
 * Asks a real Device for language, network addresses and memory, and lets it open web pages. In
 * place of a browser stands a small script that writes its arguments into a pipe, so the test sees
 * exactly what was passed.
 */
#include "engine/device/device.h"

#include <sys/stat.h>

#include <algorithm>

#include "tests/support/world.h"

namespace engine {

class DeviceTest : public tests::World {};

TEST_F(DeviceTest, KnowsTheMachine) {
  // Has to come before the Device is made, which takes its language from the environment.
  setenv("LC_ALL", "zh_TW.UTF-8", 1);
  Device device;
  EXPECT_EQ(device.language, "ChineseTraditional");
  EXPECT_GT(device.memory, 100);
  EXPECT_NE(device.model, "");
}

TEST_F(DeviceTest, CountsTheLoopbackAsNetwork) {
  Device device;
  const auto addresses = device.Addresses();
  ASSERT_NE(std::ranges::find(addresses, "127.0.0.1"), addresses.end());
  EXPECT_EQ(device.GetNetwork(), Device::Network::Local);
  // A network set by hand goes before the one found on the machine.
  device.network = Device::Network::None;
  EXPECT_EQ(device.GetNetwork(), Device::Network::None);
}

TEST_F(DeviceTest, OpensPagesWithoutAShell) {
  const std::string folder = The<Folders>().data, page = "https://example.org/?q=$(touch x)&b='\"";
  Device device;
  device.browser = folder + "/browser";
  // Ends each argument with a bar: an address split at its space, or changed by a shell, would not
  // come out as the page and one bar.
  ASSERT_EQ(WriteFile(device.browser, "#!/bin/sh\nprintf '%s|' \"$@\" > " + folder + "/pipe"), "");
  ASSERT_EQ(chmod(device.browser.c_str(), 0700), 0);
  ASSERT_EQ(mkfifo((folder + "/pipe").c_str(), 0600), 0);

  device.OpenAddress("file:///etc/passwd");
  ExpectLogged("no web page: file:///etc/passwd");
  device.OpenAddress(page);
  EXPECT_EQ(ReadFile(folder + "/pipe").bytes, page + "|");  // waits for the browser

  device.browser = folder + "/missing";
  device.OpenAddress(page);
  // The logged address ends before the question mark, so the query isn't written to the log.
  ExpectLogged("can't open https://example.org/: No such file");
  // Both tries with the page count, also the failed one; the refused file address doesn't.
  EXPECT_EQ(device.opened.size(), 2u);
}

}  // namespace engine
