/*
 * Sets preferences, lets time or frames pass, and reads them through a new Preferences object,
 * which knows no more than the file tells it. This shows when changes reach the disk: after a
 * short delay, at the end of the program, or later if the disk refuses. The last test starts from
 * a broken file.
 */
#include "engine/device/preferences.h"

#include "engine/device/files.h"
#include "engine/object/behaviour.h"
#include "tests/support/world.h"

namespace engine {

class PreferencesTest : public tests::World {
 protected:
  const std::string file = The<Folders>().data + "/preferences.json";
};

TEST_F(PreferencesTest, AreKeptFromRunToRun) {
  {
    Replaced<Preferences> first;
    first->SetText("Account", "jürgen");
    first->SetInt("LastServer", 12);
    first->SetInt("gone", 1);
    first->Delete("gone");
    // Changes are gathered for a while: after half a second there is still no file.
    Seconds(0.5f);
    EXPECT_FALSE(IsFile(file));
    Seconds(0.7f);
  }
  Replaced<Preferences> second;
  EXPECT_EQ(second->GetText("Account"), "jürgen");
  EXPECT_EQ(second->GetInt("LastServer", 3), 12);
  // A value of another kind counts as missing: the number asked for falls back to the given 3, the
  // text to an empty one.
  EXPECT_EQ(second->GetInt("Account", 3), 3);
  EXPECT_EQ(second->GetText("LastServer"), "");
  EXPECT_FALSE(second->Has("gone"));
}

TEST_F(PreferencesTest, AreSavedWhenTheProgramQuits) {
  struct LastWords : Behaviour {
    void OnQuit() override { The<Preferences>().SetInt("quits", 1); }
    // Runs in the frame that ends the program. Its value is expected in the file too, so saving
    // has to come after the last LateUpdate.
    void LateUpdate() override {
      if (The<FrameLoop>().HasQuit()) The<Preferences>().SetInt("late", 2);
    }
  };
  Make("object").Add<LastWords>();
  Frames();
  The<FrameLoop>().Quit();
  Frames();
  EXPECT_EQ(Preferences().GetInt("quits"), 1);
  EXPECT_EQ(Preferences().GetInt("late"), 2);
}

TEST_F(PreferencesTest, AreSavedAsSoonAsTheDiskHasRoom) {
  const std::string fresh = file + std::string(kUnfinished);
  ASSERT_EQ(MakeFolder(fresh), "");  // nothing can be written there
  The<Preferences>().SetInt("Volume", 3);
  Seconds(2);
  ExpectLogged("can't write");
  ASSERT_EQ(DeleteFolder(fresh), "");
  // The failed change isn't forgotten; with the way free, it is on the disk within this minute.
  Seconds(61);
  EXPECT_EQ(Preferences().GetInt("Volume"), 3);
}

TEST_F(PreferencesTest, StartAnewWhenDamaged) {
  ASSERT_EQ(WriteFile(file, "{\"Account\": \"jür"), "");
  Preferences preferences;
  ExpectLogged("The preferences are damaged and start anew");
  EXPECT_FALSE(preferences.Has("Account"));
  // The broken text is moved aside, not overwritten, so that it can still be looked at.
  EXPECT_EQ(ReadFile(file + ".damaged").bytes, "{\"Account\": \"jür");
  EXPECT_FALSE(IsFile(file));
}

}  // namespace engine
