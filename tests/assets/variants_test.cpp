/*
 * Checks ChooseVariant against a table of cases, each with a wanted name, the active variants, the
 * expected bundle and whether it fits.
 */
#include "assets/bundles/variants.h"

#include <gtest/gtest.h>

namespace {

TEST(Variants, AreChosenByWhatIsActive) {
  // The entry ui_main_menu is there to show that a shared beginning isn't a match.
  const std::vector<std::string> bundles{"ui_main.ormun3d.hd", "ui_main.ormun3d.en", "ui_main_menu.ormun3d.en",
                                         "words.ormun3d.cn"};
  struct {
    const char* name;
    // Earlier entries win: "en" before "hd" gives the en bundle. With none active, the first
    // listed variant is taken and marked as not fitting.
    std::array<std::string, 4> active;
    const char* bundle;
    bool is_fitting;
  } rows[] = {
      {"ui_main.ormun3d", {"", "en"}, "ui_main.ormun3d.en", true},
      {"ui_main.ormun3d", {"", "en", "hd"}, "ui_main.ormun3d.en", true},
      {"ui_main.ormun3d", {"hd", "en"}, "ui_main.ormun3d.hd", true},
      {"ui_main.ormun3d", {}, "ui_main.ormun3d.hd", false},
      {"Ui_Main.ormun3d.en", {"hd"}, "ui_main.ormun3d.hd", true},  // the wanted variant doesn't count
      {"Other.ormun3d", {"hd"}, "other.ormun3d", true},
      {"", {"hd"}, "", true},
  };
  for (const auto& row : rows) {
    const auto choice = pelm::ChooseVariant(row.name, bundles, row.active);
    EXPECT_EQ(choice.bundle, row.bundle) << row.name;
    EXPECT_EQ(choice.is_fitting, row.is_fitting) << row.name;
  }
}

}  // namespace
