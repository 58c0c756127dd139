/*
 * Builds a bird from a few colours and measures: bones, a sculpted body bound to them, and moves.
 * The maker works in a fixed order, because the sculpture needs the bones and the moves copy the
 * figure as it is before it grows. A move is a function from time to bones: a pose comes either
 * from waves over a loop or from keys in time, and Move translates it into turns and places.
 * Whatever has a left and a right side is sculpted once, on the right, and mirrored.
 */
#include "tools/figures/bird.h"

#include <algorithm>
#include <cmath>

namespace figures {

namespace {

/// How it stands. Angles are in degrees.
struct BirdPose {
  struct Wing {
    float raise = 8;  // from the body
    float sweep = 0;  // forwards
  };
  struct Foot {
    float up = 0, forward = 0, toes = 0;
  };
  // A pose without changes is the bird at rest, with its wings 8 degrees from the body. Moves that
  // begin and end with an empty pose rely on this.
  Vector3 place{0, 0, 0}, turn{0, 0, 0};  // of all of it
  Vector3 body{0, 0, 0}, head{0, 0, 0};
  Wing right, left;
  Foot right_foot, left_foot;
  float tail = 0;
};

using Moments = std::vector<Sequence<BirdPose>::Key>;

// Takes parts of a full turn, so 0.25 gives 1 and whole numbers give 0. A loop closes without a
// jump if its waves run a whole number of times.
float Wave(float part) { return std::sin(2 * static_cast<float>(M_PI) * part); }

class BirdMaker {
 public:
  explicit BirdMaker(const Bird& bird) : bird_(bird) {
    figure_.name = bird.name;
    figure_.size = {0.3f, 0.45f, 0.34f};
    figure_.shadow = 0.42f;
    AddBones();
    std::vector<engine::Mesh::Bone> bones;
    for (const Bone& bone : figure_.bones) bones.push_back({bone.name, bone.position, bone.turn});
    // The sculpture takes its own list of the bones, so they all have to be there before the first
    // shape is added.
    figure_.body = Sculpture(bones);
    AddBody();
    AddHead();
    AddWingsAndFeet();
    AddMoves();
    // Comes last, so that the numbers of bones, shapes and moves above are all written for a bird
    // of size 1.
    figure_.Grow(bird.size);
  }
  // Empties the maker, so it can be called once.
  Figure Take() { return std::move(figure_); }

 private:
  void AddBones() {
    // Positions are measured from the figure's origin, not from the parent: a wing's 0.235 lies
    // within its shape, which reaches from 0.085 to 0.255. Parents are added before their
    // children.
    const auto add = [&](std::string name, std::string parent, Vector3 position) {
      figure_.bones.push_back({std::move(name), std::move(parent), position});
    };
    add("Bip01", "", {0, 0, 0});
    add("Bip01 Spine1", "Bip01", {0, 0.1f, 0});
    add("Bip01 Head", "Bip01 Spine1", {0, 0.27f, 0.01f});
    add("Tail", "Bip01 Spine1", {0, 0.12f, -0.1f});
    // Right is the side of positive x. The shapes and poses below use the names made here, so they
    // have to change together.
    for (const float side : {1.0f, -1.0f}) {
      const std::string which = side > 0 ? "R" : "L";
      add("Wing" + which, "Bip01 Spine1", {side * 0.095f, 0.235f, -0.01f});
      add("Foot" + which, "Bip01", {side * 0.05f, 0.07f, 0});
    }
    figure_.sockets = {{"Socket_Head", "Bip01 Head", {0, 0.43f, 0.02f}},
                       {"Socket_Cast", "Bip01 Spine1", {0, 0.3f, 0.25f}},
                       {"Socket_001", "Bip01 Head", {0, 0.32f, 0.18f}},
                       {"Name_01", "Bip01", {0, 0.6f, 0}},
                       {"RootBuff", "", {0, 0.55f, 0}},
                       {"SAlarm", "", {0, 0.7f, 0}}};
  }

  // Half the width for a height from -1 to 1: 1 in the middle, about 0.88 at 0.5 and 0 at both
  // ends. The maximum keeps the root from a negative number.
  static float BodyWidth(float height) { return std::pow(std::max(0.0f, 1 - std::pow(std::abs(height), 2.2f)), 0.5f); }

  /// An egg whose bright front is cut into the back, so that the edge is sharp.
  void AddBody() {
    const Holds body{{"Bip01 Spine1", 1}};
    constexpr int kRows = 8;
    std::vector<std::vector<Sculpture::Point>> egg(kRows + 1);
    for (int i = 0; i <= kRows; ++i) {
      // The cosine sets the rows closer together towards both ends, where the egg curves most.
      // Rows 0, 4 and 8 are at -1, 0 and 1.
      const float height = -std::cos(static_cast<float>(M_PI) * i / kRows), wide = BodyWidth(height);
      // Half the angle of the bright front, in degrees. It is widest, 66, a little below the
      // middle at -0.12, and shrinks to 0 from 0.72 upwards and from -0.96 downwards.
      const float belly = 66 * std::sqrt(std::max(0.0f, 1 - std::pow(std::abs(height + 0.12f) / 0.84f, 3.0f)));
      const auto add = [&](float from, float to, int steps, Color color) {
        for (int j = 0; j <= steps; ++j) {
          const float angle = (from + (to - from) * j / steps) / engine::kDegrees;
          // Angle 0 looks forwards along z, and 180 is the middle of the back.
          const Vector3 out(std::sin(angle) * 0.108f * wide, 0, std::cos(angle) * 0.112f * wide);
          egg[i].push_back({Vector3(0, 0.165f + 0.13f * height, 0.01f * height) + out, color});
        }
      };
      // Where two colours meet, the point is there twice, once in each, so they don't blend. A row
      // has 5 + 7 + 5 points even where the front has shrunk to nothing, so that neighbouring rows
      // match.
      add(180, belly, 4, bird_.back);
      add(belly, -belly, 6, bird_.front);
      add(-belly, -180, 4, bird_.back);
    }
    figure_.body.AddSheet(egg, body);
    // The last ring has no size and closes the tail to an edge. The whole tail hangs on its own
    // bone and can wag apart from the body.
    figure_.body.AddTube({{{0, 0.13f, -0.085f}, {0.045f, 0.02f}, bird_.back, {{"Tail", 1}}},
                          {{0, 0.115f, -0.13f}, {0.04f, 0.012f}, bird_.wing_tip, {{"Tail", 1}}},
                          {{0, 0.11f, -0.155f}, {0, 0}, bird_.wing_tip, {{"Tail", 1}}}},
                         6);
  }

  void AddHead() {
    const Holds head{{"Bip01 Head", 1}};
    figure_.body.AddBall({0, 0.335f, 0.012f}, {0.084f, 0.088f, 0.086f}, bird_.head, head, 12);
    // What follows, up to Mirror, gets a twin on the left. The ball of the head is added before
    // and the beak after, as both lie in the middle.
    const size_t mark = figure_.body.Mark();
    // Patch, eye and gleam sit further out and further forward one after the other, so that the
    // smaller ball comes out of the larger one.
    figure_.body.AddBall({0.038f, 0.333f, 0.038f}, {0.052f, 0.055f, 0.058f}, bird_.front, head, 10);
    figure_.body.AddBall({0.074f, 0.345f, 0.064f}, {0.011f, 0.019f, 0.016f}, {0.1f, 0.08f, 0.12f}, head, 6);
    figure_.body.AddBall({0.081f, 0.352f, 0.072f}, {0.005f, 0.007f, 0.006f}, {1, 1, 1}, head, 5);
    if (bird_.is_grumpy) {
      constexpr Color brow{0.2f, 0.2f, 0.27f};
      // The brow climbs from 0.357 near the beak to 0.39 outside, which makes the frown. The rings
      // without size close its ends.
      figure_.body.AddTube({{{0.026f, 0.357f, 0.098f}, {0, 0}, brow, head},
                            {{0.03f, 0.359f, 0.099f}, {0.011f, 0.01f}, brow, head},
                            {{0.078f, 0.386f, 0.068f}, {0.011f, 0.009f}, brow, head},
                            {{0.086f, 0.39f, 0.058f}, {0, 0}, brow, head}},
                           6);
    }
    figure_.body.Mirror(mark);
    const auto cut = [&](float along, float wide, float high, Color color, float drop = 0) {
      // The beak's length stretches only the way forward and its height only the rings, not their
      // width. The drop bends the end down: with a length of 1 the tip is at z 0.168 and 0.018
      // below the root.
      const Vector3 center(0, 0.328f - drop, 0.075f + along * bird_.beak_length);
      return Ring{center, {wide, high * bird_.beak_height}, color, head};
    };
    // Rings at 0.03 and 0.04 come twice, with the colours of both sides, so the band has sharp
    // edges.
    figure_.body.AddTube(
        {cut(0, 0.024f, 0.048f, bird_.beak), cut(0.03f, 0.021f, 0.046f, bird_.beak),
         cut(0.03f, 0.021f, 0.046f, bird_.band), cut(0.04f, 0.02f, 0.043f, bird_.band),
         cut(0.04f, 0.02f, 0.043f, bird_.beak_tip), cut(0.07f, 0.014f, 0.028f, bird_.beak_tip, 0.006f),
         cut(0.093f, 0, 0, bird_.beak_tip, 0.018f)},
        8);
  }

  void AddWingsAndFeet() {
    const size_t mark = figure_.body.Mark();
    const Holds wing{{"WingR", 1}}, foot{{"FootR", 1}};
    const auto cut = [&](float y, float thick, float wide, float z, Color color) {
      // The wing stands off a little more towards its tip: x is 0.1 at height 0.24 and about 0.108
      // at 0.085.
      return Ring{{0.1f + 0.05f * (0.24f - y), y, z}, {thick, wide}, color, wing};
    };
    figure_.body.AddTube(
        {cut(0.255f, 0, 0, 0, bird_.back), cut(0.24f, 0.013f, 0.032f, 0, bird_.back),
         cut(0.18f, 0.014f, 0.044f, -0.012f, bird_.back), cut(0.14f, 0.012f, 0.036f, -0.028f, bird_.back),
         cut(0.14f, 0.012f, 0.036f, -0.028f, bird_.wing_tip), cut(0.12f, 0.01f, 0.03f, -0.035f, bird_.wing_tip),
         cut(0.085f, 0, 0, -0.055f, bird_.wing_tip)},
        6);
    figure_.body.AddTube(
        {{{0.05f, 0.09f, 0}, {0.014f, 0.014f}, bird_.feet, foot}, {{0.05f, 0.02f, 0}, {0.011f, 0.011f}, bird_.feet, foot}},
        5);
    // A flat foot that widens towards the toes, from 0.014 behind to 0.038 in front, and closes at
    // both ends.
    const auto web = [&](float z, float wide) { return Ring{{0.052f, 0.011f, z}, {wide, 0.01f}, bird_.feet, foot}; };
    figure_.body.AddTube({web(-0.022f, 0), web(-0.012f, 0.014f), web(0.05f, 0.038f), web(0.062f, 0)}, 6);
    figure_.body.Mirror(mark);
  }

  // ---- What it can do.

  static Bones Move(const Figure& bird, const BirdPose& pose) {
    Bones bones;
    // Turns are kept by the path through the parents, while shapes hold on to bones by their plain
    // names.
    const auto turn = [&](const std::string& bone, Vector3 degrees) { bones.turns[bird.PathOf(bone)] = degrees; };
    bones.places["Bip01"] = pose.place;
    turn("Bip01", pose.turn);
    turn("Bip01 Spine1", pose.body);
    turn("Bip01 Head", pose.head);
    turn("Tail", {pose.tail, 0, 0});
    // A wing hangs down at 0 and is level at 90. The left one turns the other way round, so that
    // the same raise lifts both.
    turn("WingR", {-pose.right.sweep, 0, pose.right.raise});
    turn("WingL", {-pose.left.sweep, 0, -pose.left.raise});
    for (const auto& [which, foot] : {std::pair("FootR", pose.right_foot), std::pair("FootL", pose.left_foot)}) {
      turn(which, {foot.toes, 0, 0});
      // A place replaces the bone's own, so the resting position has to be added. Feet hang on the
      // root and not on the body, so they stay where they are when the body leans.
      bones.places[bird.PathOf(which)] = bird.Find(which).position + Vector3(0, foot.up, foot.forward);
    }
    return bones;
  }

  static BirdPose Stand(float part) {
    BirdPose pose;
    pose.body = {1.2f * Wave(2 * part), 0, 0.8f * Wave(part)};
    // The wave is cut off at 0.4 of its height. The head therefore rests at 14 degrees on one side
    // for most of the time and crosses to the other in about an eighth of the loop.
    pose.head = {-1.5f * Wave(2 * part - 0.1f), 14 * std::clamp(2.5f * Wave(part), -1.0f, 1.0f),
                 0};  // quick, as birds look
    pose.right.raise = pose.left.raise = 7 + 1.5f * Wave(2 * part);
    pose.tail = 3 * Wave(4 * part);
    return pose;
  }

  static BirdPose Waddle(float part) {
    const float side = Wave(part);
    BirdPose pose;
    // In the first half of its turn the foot is on the ground and slides from front to back. In
    // the second it is lifted and swings forwards again, with its toes turned.
    const auto foot = [](float at) {
      const float swing = std::cos(2 * static_cast<float>(M_PI) * at);
      return BirdPose::Foot{0.045f * std::max(0.0f, -Wave(at)), 0.055f * swing, 24 * std::max(0.0f, -Wave(at))};
    };
    pose.right_foot = foot(part);
    // Half a turn later, so one foot stands while the other swings.
    pose.left_foot = foot(part + 0.5f);
    pose.place = {0, 0.014f * std::abs(side), 0};
    // Leans over the foot that stands: at 0.25 the right one is down, the left is at its highest,
    // and the bird tilts 9 degrees to the right. The head turns against it and stays nearly
    // upright.
    pose.turn = {0, 0, -9 * side};
    pose.body = {13, 7 * std::cos(2 * static_cast<float>(M_PI) * part), -3 * side};
    pose.head = {-15 + 5 * Wave(2 * part), 0, 9 * side};
    pose.right = {30 + 9 * side, -14};
    pose.left = {30 - 9 * side, -14};
    pose.tail = 12 * Wave(2 * part);
    return pose;
  }

  static BirdPose With(const std::function<void(BirdPose&)>& change) {
    BirdPose pose;
    change(pose);
    return pose;
  }
  static void Wings(BirdPose& pose, float raise, float sweep = 0) { pose.right = pose.left = {raise, sweep}; }
  static void Feet(BirdPose& pose, float up, float toes) { pose.right_foot = pose.left_foot = {up, 0, toes}; }

  /// Beats its wings so many times while it rises and comes down again.
  static Moments Flutter(float height, int beats, float pitch) {
    // From rest it crouches for 0.15 seconds before the first beat. Keys have to be added in the
    // order of their times.
    Moments moments{{0, {}},
                    {0.15f, With([](BirdPose& pose) { pose.place.y = -0.02f, pose.body.x = 14, Wings(pose, 30); })}};
    for (int i = 0; i < 2 * beats; ++i) {
      // The rise is half a wave over the beats: the top comes in the middle, and at the last key
      // the bird is on the ground again. With 4 beats there are 8 keys, from 0.23 to 0.79 seconds.
      const float part = (i + 1.0f) / (2 * beats), rise = height * std::sin(part * static_cast<float>(M_PI));
      // With calls the change at once, so it may hold the loop's variables by reference.
      moments.push_back({0.15f + 0.08f * (i + 1), With([&](BirdPose& pose) {
                           pose.place.y = rise;
                           pose.body.x = -pitch * (1 - part), pose.head.x = pitch / 2;
                           // Two keys make a beat, wings high at even ones and low at odd ones.
                           // The last key is odd, so the bird lands with its wings down.
                           Wings(pose, i % 2 ? 20 : 118, i % 2 ? 24 : -6);
                           Feet(pose, 0.02f, 44);
                         })});
    }
    const float end = moments.back().time;
    moments.push_back(
        {end + 0.1f, With([](BirdPose& pose) { pose.place.y = -0.015f, pose.body.x = 12, Wings(pose, 40); })});
    // Back at rest, 0.35 seconds after the last beat. Four beats thus take 1.14 seconds in all.
    moments.push_back({end + 0.35f, {}});
    return moments;
  }

  void AddMoves() {
    // The moves keep copies of this one and not the maker's figure, which is moved away by Take.
    // The copy still has the bones at their size before growing.
    const Figure bird = figure_;
    const auto repeat = [&](const char* name, float seconds, auto pose) {
      // The pose gets the part of the loop that has passed, so a new length changes the speed and
      // nothing else.
      figure_.moves.push_back({name, seconds, "Loop", [=](float time) { return Move(bird, pose(time / seconds)); }});
    };
    const auto play = [&](const char* name, const Moments& moments, const char* wrap = "Once") {
      const Sequence<BirdPose> poses(moments);
      // The last key's time is the length of the move, so there has to be at least one key, and
      // the latest must be last.
      figure_.moves.push_back({name, moments.back().time, wrap, [=](float time) { return Move(bird, poses(time)); }});
    };
    const auto with = [](auto change) { return With(change); };

    repeat("Idle_01", 3.6f, Stand);
    repeat("Idle_Spe_01", 2.0f, [](float part) {  // dances from foot to foot
      BirdPose pose = Waddle(part);
      // Without the way forwards and back the feet only rise and fall, so the waddle stays on the
      // spot.
      pose.right_foot.forward = pose.left_foot.forward = 0;
      pose.head.x = 6 * Wave(2 * part);
      return pose;
    });
    // The head turns far to the right, to the raised right wing, and dips twice between 34 and 46
    // degrees before the bird shakes itself and rests.
    play("Idle_02", {{0, {}},  // tidies its feathers
                     {0.4f, with([](BirdPose& pose) {
                        pose.head = {34, 62, 10}, pose.body.x = 6, pose.right.raise = 34;
                      })},
                     {0.6f, with([](BirdPose& pose) {
                        pose.head = {46, 66, 10}, pose.body.x = 8, pose.right.raise = 36;
                      })},
                     {0.8f, with([](BirdPose& pose) {
                        pose.head = {34, 62, 10}, pose.body.x = 6, pose.right.raise = 34;
                      })},
                     {1.0f, with([](BirdPose& pose) {
                        pose.head = {46, 66, 10}, pose.body.x = 8, pose.right.raise = 36;
                      })},
                     {1.4f, with([](BirdPose& pose) {
                        pose.head = {-6, 0, 0}, Wings(pose, 24);
                      })},
                     {1.8f, {}}});
    repeat("Run_01", 0.42f, Waddle);
    play("Born_01", Flutter(0.35f, 4, 20));
    // Leans back for 0.16 seconds, strikes within 0.11 and stays down shortly, which gives the
    // blow its weight. The return takes longest.
    play("Atk_01", {{0, {}},  // pecks
                    {0.16f, with([](BirdPose& pose) { pose.body.x = -20, pose.head.x = -16, Wings(pose, 44); })},
                    {0.27f, with([](BirdPose& pose) {
                       pose.place.z = 0.1f, pose.body.x = 52, pose.head.x = -22, Wings(pose, 62, -30);
                     })},
                    {0.36f, with([](BirdPose& pose) {
                       pose.place.z = 0.09f, pose.body.x = 46, pose.head.x = -16, Wings(pose, 58, -30);
                     })},
                    {0.65f, {}}});
    play("Skill_01", Flutter(0.6f, 6, 30));
    play("Hurt_01",
         {{0, {}},
          {0.08f, with([](BirdPose& pose) {
             pose.place = {0, 0.03f, -0.05f}, pose.body = {-24, 0, 10}, pose.head.x = 24, Wings(pose, 70, 20);
           })},
          {0.22f, with([](BirdPose& pose) {
             pose.place.z = -0.06f, pose.body = {10, 0, -6}, pose.head.x = 8, Wings(pose, 30);
           })},
          {0.45f, {}}});
    // The whole bird sinks by 0.055, and its feet are lifted by 0.05 against that, so they stay
    // about on the ground while the body comes down to them.
    const auto sits = [&](float nod) {
      return With([&](BirdPose& pose) {
        pose.place.y = -0.055f, pose.body.x = -6, pose.head = {20 + nod, 0, 6}, Wings(pose, 26, 6);
        pose.right_foot = pose.left_foot = {0.05f, 0.07f, -38};
      });
    };
    // Its last key is the seated bird and not the empty pose, so it has to be held at the end. The
    // head nods at different depths before it comes to rest.
    play("Death_01",  // is tired, and sits down
         {{0, {}},
          {0.3f, with([](BirdPose& pose) {
             pose.body.z = 12, pose.head = {20, 0, 14}, pose.left.raise = 40;
           })},
          {0.6f, with([](BirdPose& pose) {
             pose.body.z = -10, pose.head = {16, 0, -12}, pose.right.raise = 44, pose.place.y = 0.01f;
           })},
          {0.8f, sits(-30)},
          {1.2f, sits(14)},
          {1.7f, sits(4)},
          {2.2f, sits(14)}},
         "Hold");
    // The negative pitch makes it lean forwards at first instead of back. The pose itself only
    // goes up and down, and no way backwards is part of it.
    play("DashBack_01", Flutter(0.1f, 2, -12));
    play("Won_01", Flutter(0.22f, 5, 12), "Hold");
    repeat("Wave_01", 0.8f, [](float part) {
      // One moment of standing is frozen, so only the head and the right wing move. The wing
      // swings between 94 and 142 degrees, above level throughout.
      BirdPose pose = Stand(0);
      pose.body = {-4, 0, 6}, pose.head = {-4, 10, 4 * Wave(part)};
      pose.right = {118 + 24 * Wave(part), 10};
      return pose;
    });
  }

  // Only referred to, so the description has to outlive the maker. The finished moves don't use
  // it.
  const Bird& bird_;
  Figure figure_;
};

}  // namespace

Figure MakeBird(const Bird& bird) { return BirdMaker(bird).Take(); }

}  // namespace figures
