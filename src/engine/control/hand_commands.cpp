/*
 * Turns command words into what a hand does, and adds commands to wait, pause, resume and quit. A
 * place is first tried as a point and otherwise looked up as an object, which then has to be on
 * the screen and, where it gets pressed, not covered. A command that succeeds answers with an
 * empty text; failures travel as exceptions.
 */
#include <cstdio>

#include "engine/base/clock.h"
#include "engine/base/frame_loop.h"
#include "engine/control/commands.h"
#include "engine/control/find_object.h"
#include "engine/control/hand.h"

namespace engine {

using Answer = RoutineOf<std::string>;

/// A point like "200,100".
static std::optional<Vector2> Point(const std::string& word) {
  Vector2 pixel;
  int length = 0;
  // %n tells how many characters were read, and they have to be the whole word: "200,100x" stops
  // after 7 of 8 and is taken for an object's name. The sum is finite only if both numbers are,
  // which turns away "nan,1".
  bool is_point = std::sscanf(word.c_str(), "%f,%f%n", &pixel.x, &pixel.y, &length) == 2;
  if (!is_point || static_cast<size_t>(length) != word.size() || !std::isfinite(pixel.x + pixel.y)) return {};
  return pixel;
}

static Vector2 PointToPress(const std::string& word) {
  std::optional<Vector2> point = Point(word);
  return point ? *point : WhereToPress(GetObject(word));
}

static Answer PressPlace(Words words) {
  Vector2 pixel = PointToPress(words[0]);
  co_await Press(pixel, words.Number(1, 0));
  co_return "";
}

static Answer PressIfThere(Words words) {
  const SceneObject* object = FindObject(words[0]);
  // Only an object that is missing or inactive is passed over; one that is covered or off the
  // screen still throws.
  if (object && object->IsActive()) co_await Press(PointToPress(words[0]));
  co_return "";
}

static Answer DragBetween(Words words) {
  Vector2 from = PointToPress(words[0]);
  std::optional<Vector2> to = Point(words[1]);
  // The end only has to be on the screen and may be covered, as the press happens at the start.
  // Both pixels are fixed before the drag begins.
  if (!to) to = WhereToTouch(GetObject(words[1]));
  co_await Drag(from, *to, words.Number(2, 0.3f));
  co_return "";
}

static Answer TypeText(Words words) {
  Ref<SceneObject> field = GetObject(words[0]);
  co_await WriteInto(field, words.From(1));
  co_return "";
}

static Answer PressNamedKey(Words words) {
  co_await PressKey(words[0]);
  co_return "";
}

static Answer Pause(Words) {
  The<FrameLoop>().SetPaused(true);
  co_return "";
}

static Answer Resume(Words) {
  The<FrameLoop>().SetPaused(false);
  co_return "";
}

static Answer Quit(Words) {
  The<FrameLoop>().Quit();
  co_return "";
}

static Answer WaitSeconds(Words words) {
  co_await UnscaledSeconds(words.Number(0));
  co_return "";
}

static Answer WaitFrames(Words words) {
  // A count of 2.5 waits for 2 frames, since the 0.5 left over is less than 1.
  for (float i = words.Number(0); i >= 1; --i) co_await NextFrame();
  co_return "";
}

static Answer Expect(Words words) {
  double end = The<Clock>().UnscaledTime() + words.Number(1, 30);
  auto is_there = [&words] {
    SceneObject* object = FindObject(words[0]);
    return object && object->IsActive();
  };
  co_await Until([=] { return is_there() || The<Clock>().UnscaledTime() >= end; });
  // The wait may have ended by time, so the object is looked up again, and GetObject throws its
  // own message if it is still missing.
  if (!GetObject(words[0]).IsActive()) throw NotFound('"' + words[0] + "\" is there, but not active");
  co_return "";
}

void AddHandCommands(Commands& commands) {
  commands.Add("press", "<place> [seconds]", "presses an object, or a point: 0,0 is the lower left", PressPlace);
  commands.Add("press?", "<object>", "the same, if the object is there and active", PressIfThere);
  commands.Add("drag", "<place> <place> [seconds]", "drags from the first to the second", DragBetween);
  commands.Add("type", "<field> <text>...", "writes into a field, in the place of what stands there", TypeText);
  commands.Add("key", "<key>", "presses a key: Back, Enter, ...", PressNamedKey);
  commands.Add("pause", "", "tells the client that it goes into the background", Pause);
  commands.Add("resume", "", "and that it is back", Resume);
  commands.Add("quit", "", "ends the client", Quit);
  commands.Add("wait", "<seconds>", "lets the client run", WaitSeconds);
  commands.Add("frames", "<count>", "lets it run for so many frames", WaitFrames);
  commands.Add("expect", "<object> [seconds]", "waits until an object is there and active, 30 seconds at most", Expect);
}

}  // namespace engine
