/*
 * Simulated fingers tap and drag on the screen, and the tests check who hears of it: scripts that
 * registered a named click handler, or receivers of the InputManager. For scripts, a tap counts if
 * it meets the box in the scene and no interface lies in front. What was heard is gathered in a
 * string, so a missing, doubled or misplaced event changes the result.
 */
#include "engine/physics/collider.h"
#include "engine/render/camera.h"
#include "engine/render/screen.h"
#include "engine/ui/canvas.h"
#include "engine/ui/graphics/image.h"
#include "script/touch/input_manager.h"
#include "tests/support/finger.h"
#include "tests/support/script_world.h"

namespace {

using tests::Finger;

/// A camera that looks at a box, which it shows in the middle of the screen.
class Taps : public tests::ScriptWorld {
 protected:
  Taps() {
    engine::The<engine::Screen>().Resize(1000, 1000);
    Make("camera").Add<engine::Camera>();
    engine::SceneObject& box = Make("box");
    box.SetPosition({0, 0, 10});
    box.Add<engine::BoxCollider>();
    // Has to be a string from the start, because the handler appends to it.
    scripts.DoString("tapped = ''");
  }
  std::string Tapped() { return Run("return tapped").As<std::string>(); }
};

TEST_F(Taps, ReachScriptsUntilTheirNameIsRemoved) {
  scripts.DoString(R"(
    SceneTapForLua.SetMainCamera(Engine.Scenes.Find('camera'))
    SceneTapForLua.AddClick('boxes', function(object) tapped = tapped .. object.name .. ' ' end)
  )");
  // A name can be taken only once. The second handler is refused with a log line and the first
  // stays in place.
  Run("SceneTapForLua.AddClick('boxes', print)");
  ExpectLogged("already called boxes");
  Finger().Tap({500, 500});
  // Near the corner, where the box isn't, so this tap adds nothing.
  Finger().Tap({10, 10});
  EXPECT_EQ(Tapped(), "box ");

  engine::SceneObject& panel = Make("panel");  // in front of it
  panel.Add<engine::Canvas>();
  panel.Add<engine::Image>();
  Frames();
  Finger().Tap({500, 500});
  // Removed at once, so that the last tap would reach the box again; only the removal of the name
  // can then be why nothing is heard.
  panel.DestroyNow();
  EXPECT_EQ(Tapped(), "box ");
  Run("SceneTapForLua.RemoveClick('boxes')");
  Finger().Tap({500, 500});
  EXPECT_EQ(Tapped(), "box ");
}

TEST_F(Taps, NamesAreFreeAgainWhenTheScriptsHaveEnded) {
  scripts.DoString("SceneTapForLua.AddClick('boxes', print)");
  // Closing the scripts must also free the names they took, or the same registration would be
  // refused after the restart.
  scripts.Close();
  scripts.InitStart();
  scripts.DoString("SceneTapForLua.AddClick('boxes', print)");
}

TEST_F(Taps, AndPansReachEveryReceiverOnce) {
  struct Receiver : pelm::InputManager::IInputReceiver {
    std::string heard;
    void OnGestureTap(const engine::TapGesture&) override { heard += "tap "; }
    // One drag brings a varying number of pan events, so those in a row are written as a single
    // \"pan \".
    void OnGesturePan(const engine::PanGesture&) override { heard += heard.ends_with("pan ") ? "" : "pan "; }
    void OnGesturePanComplete(const engine::PanGesture&) override { heard += "end "; }
  } receiver;
  auto& input = Make("input").Add<pelm::InputManager>();
  // Added twice, yet each gesture must be heard once; a double entry would give \"tap tap \".
  for (int i = 0; i < 2; ++i) input.AddReceiver(receiver);
  Finger().Tap({500, 500});
  Finger().Drag({100, 100}, {900, 900});
  EXPECT_EQ(receiver.heard, "tap pan end ");

  input.SetEnablePan(false);
  input.ResetInputManager();  // stays as it is switched
  Finger().Drag({100, 100}, {900, 900});
  // Taps still arrive while panning is off. This is the one sound added to the string, as the drag
  // before it and the tap after the removal are not heard.
  Finger().Tap({500, 500});
  input.RemoveReceiver(receiver);
  Finger().Tap({500, 500});
  EXPECT_EQ(receiver.heard, "tap pan end tap ");
}

}  // namespace
