/*
 * Plays the game at random: each act picks two places and a mood, presses or drags, types if the
 * selected object takes typing, and lets 1 to 20 frames pass. The numbers come from one generator
 * seeded with the test's parameter, so a seed repeats the same draws as long as the client offers
 * the same places. After the acts PlayToTheEnd must still get through, which shows that they
 * haven't left the game stuck.
 */
#include <random>

#include "engine/control/hand.h"
#include "engine/input/input.h"
#include "engine/input/pointers.h"
#include "engine/input/send.h"
#include "engine/physics/collider.h"
#include "engine/render/screen.h"
#include "tests/game/evening.h"

namespace {

using engine::SceneObject;
using engine::The;
using engine::Vector2;

/// Presses, drags and types into whatever there is, without a thought.
class Monkey : public tests::Evening, public testing::WithParamInterface<int> {
 protected:
  void Act() {
    const Vector2 from = Anywhere(), to = Anywhere();
    const int mood = Any(20);
    // Moods 2 to 4 drag, which is 3 acts in 20, and the 15 from 5 on are plain presses of a found
    // place.
    if (mood == 0)
      Do(engine::Press(Pixel()));
    else if (mood == 1)
      Do(engine::Press(from, 1));
    else if (mood <= 4)
      Do(engine::Drag(from, to, 0.2f));
    else
      Do(engine::Press(from));
    if (SceneObject* field = The<engine::Pointers>().Selected()) {
      if (engine::Handles<engine::TypingHandler>(*field)) The<engine::Input>().Type(Words());
    }
    Frames(1 + Any(20), frame_time);
  }

 private:
  int Any(int count) { return static_cast<int>(chance_() % count); }
  Vector2 Pixel() { return The<engine::Screen>().Size() * Vector2(Any(1000), Any(1000)) / 1000.0f; }
  std::string Words() {
    static const char* const kWords[] = {"Ada", "", " ", "海燕号", "'); drop", "99999999999", "😀", "a\nb"};
    return kWords[Any(std::size(kWords))];
  }

  /// Mostly the middle of something that waits for a touch, also where something else covers it.
  Vector2 Anywhere() {
    std::vector<Vector2> places;
    for (SceneObject* root : The<engine::Scenes>().Roots()) AddPlaces(*root, places);
    // Any divides by its count, so an empty list must not reach it.
    return places.empty() ? Pixel() : places[Any(places.size())];
  }
  static void AddPlaces(const SceneObject& object, std::vector<Vector2>& places) {
    using namespace engine;
    // Returning here leaves out the children too, even those that are active themselves.
    if (!object.IsActive()) return;
    if (Handles<PointerClickHandler>(object) || Handles<PointerDownHandler>(object) || object.Get<Collider>()) {
      const std::optional<Vector2> middle = MiddleOnScreen(object);
      const Vector2 screen = The<Screen>().Size();
      if (middle && Rect{0, 0, screen.x, screen.y}.Contains(*middle)) places.push_back(*middle);
    }
    for (const SceneObject* child : object.Children()) AddPlaces(*child, places);
  }

  void Do(engine::Routine deed) {
    const engine::RoutineHandle done = The<engine::Routines>().Start(std::move(deed));
    while (!done.IsDone()) Frames(1, frame_time);
  }

  std::mt19937 chance_{static_cast<unsigned>(GetParam())};
};

TEST_P(Monkey, FindsNoDeadEnd) {
  for (int i = 0; i < tests::Setting("ACTS", 300); ++i) Act();
  PlayToTheEnd();
}
INSTANTIATE_TEST_SUITE_P(Seeds, Monkey, tests::Seeds());

}  // namespace
