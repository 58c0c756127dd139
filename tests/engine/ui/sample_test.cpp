/*
 * Plays through one scene of a sample package with text commands, sent in order and each compared
 * with its expected answer. Later lines build on earlier ones: a press opens the list from which
 * the next line picks an item. The same run is repeated for three screen sizes.
 */
#include "engine/device/files.h"
#include "engine/register.h"
#include "engine/render/screen.h"
#include "script/panels/auto_adjust_all_screen.h"
#include "tests/support/commands.h"
#include "tests/support/places.h"
#include "tests/support/world.h"

namespace {

using engine::The;
using tests::Tell;

/// The sample's panel with every control, used as a player would.
class SamplePanel : public tests::World, public ::testing::WithParamInterface<std::pair<int, int>> {};

TEST_P(SamplePanel, CanBeUsedOnEveryScreen) {
  engine::RegisterEngine();
  // Registered before the scene is loaded, so that the type is known by then.
  engine::Type::Register<pelm::AutoAdjustAllScreen>();  // the sample's panels are made for the client
  The<engine::Folders>().package = tests::Places::Sample() + "/package";
  auto [width, height] = GetParam();
  The<engine::Screen>().Resize(width, height);
  // The canvas follows the height on screens wider than 1334 x 750 and the width otherwise.
  // Multiplying crosswise avoids fractions: 2340 x 1080 gives 1,755,000 against 1,440,720, so
  // match is 1, while 1334 x 750 itself is a tie and gets 0.
  struct {
    const char *line, *answer;
  } rows[] = {
      {"scene Harbour", ""},
      {width * 750 > height * 1334 ? "set Canvas match 1" : "set Canvas match 0", ""},
      {"frames 1", ""},

      {"type ShipName Albatros", ""},
      {"key Enter", ""},
      {"get ShipName text", "\"Albatros\""},

      {"press Berth", ""},
      {"press Berth/List/Window/Content/Item[2]", ""},
      {"get Berth value", "1"},
      {"get Berth/Caption text", "\"Fishermen's pier\""},

      {"press Pilot", ""},
      {"get Pilot isOn", "True"},
      {"press Tide/Low", ""},
      {"get Tide/High isOn", "False"},

      {"drag Sails/Track/Knob Sails/Track", ""},
      {"get Sails value", "2"},

      {"press Repair", ""},
      {"press Close", ""},
      {"get HarbourOffice/Window active", "False"},
  };
  for (const auto& row : rows) EXPECT_EQ(Tell(row.line), row.answer) << row.line;
}

INSTANTIATE_TEST_SUITE_P(, SamplePanel,
                         ::testing::Values(std::pair(1334, 750), std::pair(2340, 1080), std::pair(1024, 768)));

}  // namespace
