/*
 * Builds a whole crab in code: bones, sockets, a coloured surface held by the bones, and the
 * clips. The surface is put together from rings and balls in the figure's own space. A clip is a
 * function from time to a CrabPose, which Move turns into angles by bone path, so a new movement
 * needs little more than new pose values. The steps in the constructor depend on each other:
 * bones, surface, moves, then growth. Lengths and places here, those in the poses too, are the
 * ones before that growth.
 */
#include "tools/figures/crab.h"

#include <algorithm>
#include <cmath>

namespace figures {

namespace {

constexpr Color kShell{0.95f, 0.44f, 0.36f}, kBright{0.98f, 0.6f, 0.47f}, kBelly{0.99f, 0.85f, 0.69f},
    kWhite{1, 0.99f, 0.96f}, kDark{0.2f, 0.14f, 0.2f};

/// How it stands. Angles are in degrees.
struct CrabPose {
  // Equal values give mirrored claws, since Move flips the sign of `out` for the left one. A claw
  // that a pose doesn't mention rests a little open, at 8 degrees.
  struct Claw {
    float lift = 0, out = 0;
    float open = 8;
  };
  Vector3 place{0, 0, 0}, turn{0, 0, 0};  // of all of it
  Vector3 shell{0, 0, 0};
  Claw right, left;
  Vector3 eyes{0, 0, 0};
  float legs[6] = {0, 0, 0, 0, 0, 0};  // how high each is, three on the right first
};

using Moments = std::vector<Sequence<CrabPose>::Key>;

// Counts in whole turns instead of radians: Wave(0.25f) is 1 and Wave(0.75f) is -1. Adding a whole
// turn changes nothing, so a loop whose part is multiplied by whole numbers ends where it began.
float Wave(float part) { return std::sin(2 * static_cast<float>(M_PI) * part); }

class Crab {
 public:
  // Sculpture gets the bones as they are at that moment, so AddBones has to come first. AddMoves
  // looks up paths in a copy of the figure and needs them as well.
  explicit Crab(const std::string& name) {
    figure_.name = name;
    figure_.size = {0.7f, 0.45f, 0.5f};
    figure_.shadow = 0.85f;
    AddBones();
    std::vector<engine::Mesh::Bone> bones;
    for (const Bone& bone : figure_.bones) bones.push_back({bone.name, bone.position, bone.turn});
    figure_.body = Sculpture(bones);
    AddShell();
    AddLimbs();
    AddMoves();
    // Has to stay last, because it rescales just the moves that are already there. The box becomes
    // 0.945 wide and about 0.61 high, from 0.7 and 0.45.
    figure_.Grow(1.35f);
  }
  // Call it once: the figure is moved out, not copied.
  Figure Take() { return std::move(figure_); }

 private:
  static std::string Leg(int number, char side) { return "Leg" + std::to_string(number) + side; }

  void AddBones() {
    // The position counts from the ground, not from the parent: an eye at 0.26 is 0.08 above the
    // spine at 0.18. TemplateText works out that difference when it writes the figure.
    const auto add = [&](std::string name, std::string parent, Vector3 position) {
      figure_.bones.push_back({std::move(name), std::move(parent), position});
    };
    add("Bip01", "", {0, 0, 0});
    add("Bip01 Spine1", "Bip01", {0, 0.18f, 0});
    // Right is +x. Move puts the same names together again, so a bone renamed here has to be
    // renamed there too, or PathOf throws.
    for (const float side : {1.0f, -1.0f}) {
      const char which = side > 0 ? 'R' : 'L';
      const std::string arm = std::string("Arm") + which;
      add(std::string("Eye") + which, "Bip01 Spine1", {side * 0.06f, 0.26f, 0.1f});
      add(arm, "Bip01 Spine1", {side * 0.2f, 0.19f, 0.1f});
      add(std::string("Pinch") + which, arm, {side * 0.3f, 0.235f, 0.31f});
      for (int i = 0; i < 3; ++i) add(Leg(i, which), "Bip01 Spine1", {side * 0.18f, 0.16f, 0.05f - 0.075f * i});
    }
    // The last two have no parent and stay where they are while the crab hops. Name_01 goes up and
    // down with Bip01 but doesn't tilt with the shell, and the first three do both.
    figure_.sockets = {{"Socket_Head", "Bip01 Spine1", {0, 0.42f, 0.05f}},
                       {"Socket_Cast", "Bip01 Spine1", {0, 0.28f, 0.35f}},
                       {"Socket_001", "Bip01 Spine1", {0, 0.2f, 0.2f}},
                       {"Name_01", "Bip01", {0, 0.6f, 0}},
                       {"RootBuff", "", {0, 0.55f, 0}},
                       {"SAlarm", "", {0, 0.7f, 0}}};
  }

  void AddShell() {
    const Holds shell{{"Bip01 Spine1", 1}};
    const auto cut = [&](float y, float wide, float deep, Color color) {
      return Ring{{0, y, 0.01f}, {wide, deep}, color, shell};
    };
    // The rings go from the bottom up, and the radius of 0 at both ends closes the surface. Two
    // rings share the height 0.17: there the colour changes at once, and the shell stands out over
    // the belly by 0.01.
    figure_.body.AddTube({cut(0.1f, 0, 0, kBelly), cut(0.108f, 0.13f, 0.09f, kBelly), cut(0.14f, 0.212f, 0.145f, kBelly),
                          cut(0.17f, 0.238f, 0.163f, kBelly), cut(0.17f, 0.248f, 0.172f, kShell),
                          cut(0.2f, 0.25f, 0.174f, kShell), cut(0.245f, 0.213f, 0.148f, kShell),
                          cut(0.28f, 0.13f, 0.09f, kShell), cut(0.292f, 0, 0, kShell)},
                         16);
    for (const Vector3 spot : {Vector3(0.1f, 0.262f, -0.03f), Vector3(-0.06f, 0.277f, -0.05f), Vector3(-0.15f, 0.245f, 0)})
      figure_.body.AddBall(spot, {0.03f, 0.014f, 0.024f}, kBright, shell, 7);
    // The mouth runs from left to right. Its middle is 0.008 lower than its corners, which makes
    // the smile.
    figure_.body.AddTube({{{-0.04f, 0.158f, 0.166f}, {0, 0}, kDark, shell},
                          {{-0.02f, 0.15f, 0.174f}, {0.005f, 0.005f}, kDark, shell},
                          {{0.02f, 0.15f, 0.174f}, {0.005f, 0.005f}, kDark, shell},
                          {{0.04f, 0.158f, 0.166f}, {0, 0}, kDark, shell}},
                         5);
  }

  void AddLimbs() {
    const size_t mark = figure_.body.Mark();
    const Holds eye{{"EyeR", 1}}, arm{{"ArmR", 1}}, pinch{{"PinchR", 1}};
    const auto tube = [&](const Holds& holds, Color color, std::vector<std::pair<Vector3, float>> cuts, int sides = 6) {
      std::vector<Ring> rings;
      for (const auto& [center, radius] : cuts) rings.push_back({center, {radius, radius}, color, holds});
      figure_.body.AddTube(rings, sides);
    };
    // The eye is layered towards the front: the white reaches z = 0.152, the dark ball 0.155 and
    // the gleam 0.157, so each shows through the one before. Whoever moves one should move all
    // three.
    tube(eye, kShell, {{{0.06f, 0.25f, 0.1f}, 0.016f}, {{0.068f, 0.35f, 0.115f}, 0.012f}});
    figure_.body.AddBall({0.07f, 0.378f, 0.118f}, {0.036f, 0.038f, 0.034f}, kWhite, eye, 10);
    figure_.body.AddBall({0.072f, 0.378f, 0.142f}, {0.017f, 0.021f, 0.013f}, kDark, eye, 7);
    figure_.body.AddBall({0.079f, 0.388f, 0.152f}, {0.006f, 0.007f, 0.005f}, kWhite, eye, 5);

    tube(arm, kShell, {{{0.19f, 0.18f, 0.09f}, 0.024f}, {{0.27f, 0.18f, 0.14f}, 0.026f}, {{0.3f, 0.2f, 0.22f}, 0.028f}});
    // The palm and the lower finger are held by the arm, and just the upper finger by the pinch
    // bone, which lies near its root. So opening a claw moves the upper finger alone.
    figure_.body.AddBall({0.3f, 0.212f, 0.275f}, {0.06f, 0.062f, 0.08f}, kShell, arm, 10);
    tube(arm, kBright, {{{0.312f, 0.19f, 0.32f}, 0.034f}, {{0.306f, 0.184f, 0.385f}, 0.024f}, {{0.286f, 0.196f, 0.432f}, 0}});
    tube(pinch, kBright, {{{0.3f, 0.24f, 0.3f}, 0.034f}, {{0.296f, 0.252f, 0.375f}, 0.026f}, {{0.286f, 0.226f, 0.436f}, 0}});

    for (int i = 0; i < 3; ++i) {
      // The legs fan out backwards: the hips are 0.075 apart but the feet 0.111. For the last leg
      // the spread is 2.8, so its hip is at z = -0.1 and its foot at -0.212.
      const float hip = 0.05f - 0.075f * i, spread = 1 + 0.9f * i;
      tube({{Leg(i, 'R'), 1}}, kShell,
           {{{0.17f, 0.155f, hip}, 0.022f},
            {{0.29f, 0.2f, hip - 0.02f * spread}, 0.018f},
            {{0.36f, 0.1f, hip - 0.035f * spread}, 0.013f},
            {{0.375f, 0.005f, hip - 0.04f * spread}, 0.003f}});
    }
    // Only right limbs were shaped, held by the bones ending in R. The mark was taken after the
    // shell, so it covers the limbs and leaves the shell out.
    figure_.body.Mirror(mark);
  }

  // ---- What it can do.

  static Bones Move(const Figure& crab, const CrabPose& pose) {
    Bones bones;
    const auto turn = [&](const std::string& bone, Vector3 degrees) { bones.turns[crab.PathOf(bone)] = degrees; };
    // Bip01 has no parent, so its path is its bare name. The other bones need PathOf.
    bones.places["Bip01"] = pose.place;
    turn("Bip01", pose.turn);
    turn("Bip01 Spine1", pose.shell);
    for (const char which : {'R', 'L'}) {
      const float side = which == 'R' ? 1 : -1;
      const CrabPose::Claw& claw = which == 'R' ? pose.right : pose.left;
      turn(std::string("Eye") + which, pose.eyes);
      // Lifting and opening turn about the x axis and have the same sign on both sides. Turns
      // about y and z are multiplied by the side, so that one positive value takes both claws
      // outwards or both rows of legs upwards.
      turn(std::string("Arm") + which, {-claw.lift, side * claw.out, 0});
      turn(std::string("Pinch") + which, {-claw.open, 0, 0});
      for (int i = 0; i < 3; ++i) turn(Leg(i, which), {0, 0, side * pose.legs[which == 'R' ? i : i + 3]});
    }
    return bones;
  }

  // One round of standing still, with part from 0 to 1. Every wave fits a whole number of times
  // into it, so the loop has no jump.
  static CrabPose Stand(float part) {
    CrabPose pose;
    pose.place.y = 0.006f * Wave(2 * part);
    pose.shell = {1.5f * Wave(2 * part), 0, 1.5f * Wave(part)};
    // Doubling and clamping the wave makes the eyes rest at each side instead of swinging: they
    // stay at 16 degrees from part 1/12 to 5/12, a third of the loop.
    pose.eyes = {5 * Wave(2 * part + 0.2f), 16 * std::clamp(2 * Wave(part), -1.0f, 1.0f), 0};
    // The claws snap in turns: half a wave lies between them, and max keeps one at 12 degrees
    // while the other opens up to 22.
    pose.right = {4 + 5 * Wave(part), 0, 12 + 10 * std::max(0.0f, Wave(4 * part))};
    pose.left = {4 - 5 * Wave(part), 0, 12 + 10 * std::max(0.0f, Wave(4 * part + 0.5f))};
    return pose;
  }

  // The body is turned by 78 degrees and the eyes back by 62, so they look within about 16 degrees
  // of straight ahead. Change both together.
  static CrabPose Scuttle(float part) {
    CrabPose pose;
    pose.turn.y = 78;
    pose.place.y = 0.018f * std::abs(Wave(part));
    pose.shell = {0, 0, 5 * Wave(2 * part)};
    pose.eyes = {0, -62, 0};  // where it runs to
    // The three legs of a side are a third of a step apart and the two sides half a step, so the
    // six are spread evenly, a sixth apart. Each swings between -14 and 20 degrees.
    for (int i = 0; i < 6; ++i) pose.legs[i] = 3 + 17 * Wave(part + (i % 3) / 3.0f + (i < 3 ? 0 : 0.5f));
    pose.right = pose.left = {24 + 6 * Wave(2 * part), 0, 26 + 12 * Wave(part)};
    return pose;
  }

  // Starts from the resting pose, not from the key before. What a key leaves out is therefore back
  // at rest by then, and a value that should last has to be repeated in the next key.
  static CrabPose With(const std::function<void(CrabPose&)>& change) {
    CrabPose pose;
    change(pose);
    return pose;
  }
  static void Claws(CrabPose& pose, float lift, float out, float open) { pose.right = pose.left = {lift, out, open}; }
  static void Legs(CrabPose& pose, float height) { std::ranges::fill(pose.legs, height); }

  /// Hops so many times from side to side and snaps in the air.
  static Moments Dance(int hops) {
    Moments moments{{0, {}}};
    for (int i = 0; i < hops; ++i) {
      // Each hop takes 0.36 seconds: it crouches, is in the air 0.16 later and crouches for the
      // next one 0.2 after that. Three hops crouch last at 0.82 and end at 1.18 seconds.
      const float side = i % 2 ? -1 : 1, time = 0.1f + 0.36f * i;
      moments.push_back({time, With([](CrabPose& pose) { pose.place.y = -0.03f, Legs(pose, 9), Claws(pose, 20, 10, 30); })});
      moments.push_back({time + 0.16f, With([&](CrabPose& pose) {
                           pose.place = {0.05f * side, 0.12f, 0}, pose.shell.z = -9 * side;
                           Legs(pose, -16), Claws(pose, 74, 22, 2);
                         })});
    }
    moments.push_back({moments.back().time + 0.2f, {}});
    return moments;
  }

  void AddMoves() {
    // The clips outlive this object, so they capture a copy of the figure rather than `this`. It
    // is taken before the first move is added and so holds none.
    const Figure crab = figure_;
    // The pose gets its time as a part of the loop, from 0 to 1, whatever the length in seconds.
    const auto repeat = [&](const char* name, float seconds, auto pose) {
      figure_.moves.push_back({name, seconds, "Loop", [=](float time) { return Move(crab, pose(time / seconds)); }});
    };
    // The last key sets the length of the clip, so there has to be at least one.
    const auto play = [&](const char* name, const Moments& moments, const char* wrap = "Once") {
      const Sequence<CrabPose> poses(moments);
      figure_.moves.push_back({name, moments.back().time, wrap, [=](float time) { return Move(crab, poses(time)); }});
    };

    repeat("Idle_01", 3.4f, Stand);
    repeat("Run_01", 0.36f, Scuttle);
    repeat("Wave_01", 0.9f, [](float part) {
      CrabPose pose = Stand(0);
      pose.right = {66, 16 * Wave(part), 20 + 18 * Wave(2 * part)};
      return pose;
    });
    play("DashBack_01", {{0, {}},
                         {0.12f, With([](CrabPose& pose) { pose.place.y = 0.08f, pose.shell.x = -14, Legs(pose, -14); })},
                         {0.3f, With([](CrabPose& pose) { pose.place.y = -0.02f, Legs(pose, 8); })},
                         {0.45f, {}}});
    // Draws back, lunges with the right claw still open at 44 degrees, and shuts it within 0.05
    // seconds at the farthest point. The shell swings from 24 to -28 degrees for it.
    play("Atk_01",  // pinches
         {{0, {}},
          {0.16f, With([](CrabPose& pose) {
             pose.place = {0, -0.02f, -0.06f}, pose.shell = {-10, 24, 0}, Legs(pose, 6);
             pose.right = {34, 26, 44}, pose.left = {10, 0, 10};
           })},
          {0.28f, With([](CrabPose& pose) {
             pose.place = {0, 0.04f, 0.16f}, pose.shell = {10, -26, 0}, Legs(pose, -6);
             pose.right = {10, -16, 44}, pose.left = {26, 0, 20};
           })},
          {0.33f, With([](CrabPose& pose) {
             pose.place = {0, 0.03f, 0.17f}, pose.shell = {10, -28, 0};
             pose.right = {8, -18, -6}, pose.left = {26, 0, 20};
           })},
          {0.7f, {}}});
    play("Skill_01", Dance(3));
    play("Won_01", Dance(5), "Hold");
    play("Hurt_01", {{0, {}},
                     {0.08f, With([](CrabPose& pose) {
                        pose.place = {0, 0.05f, -0.07f}, pose.shell = {-18, 0, 8}, pose.eyes.x = -46;
                        Legs(pose, -10), Claws(pose, 40, 20, 34);
                      })},
                     {0.24f, With([](CrabPose& pose) { pose.place.z = -0.07f, pose.shell.x = 6, pose.eyes.x = 12; })},
                     {0.45f, {}}});
    // The belly's lowest point is at 0.1, so going down by 0.1 lays it on the ground. The legs
    // have to be raised by as much as 38 degrees to go with it.
    const auto sits = [](float eyes) {  // flat on its belly, the claws on the ground and the eyes hanging
      return With([&](CrabPose& pose) {
        pose.place.y = -0.1f, pose.shell = {4, 0, 0}, pose.eyes = {eyes, 0, 0};
        Legs(pose, 38), Claws(pose, -13, 30, 0);
      });
    };
    // Unlike the other clips played from keys, it doesn't end in the resting pose. With "Hold" the
    // crab stays down, after its eyes have dropped to 96 degrees, bounced to 78 and settled at 92.
    play("Death_01",  // is tired, and sits down
         {{0, {}},
          {0.25f, With([](CrabPose& pose) { pose.shell.z = 10, pose.eyes = {20, 0, 20}, pose.right.lift = 30; })},
          {0.5f, With([](CrabPose& pose) { pose.shell.z = -10, pose.eyes = {20, 0, -20}, pose.left.lift = 30; })},
          {0.72f, sits(-20)},
          {1.1f, sits(96)},
          {1.6f, sits(78)},
          {2.1f, sits(92)}},
         "Hold");
  }

  Figure figure_;
};

}  // namespace

Figure MakeCrab(const std::string& name) { return Crab(name).Take(); }

}  // namespace figures
