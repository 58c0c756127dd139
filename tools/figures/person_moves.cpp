/*
 * Makes a person's moves as functions from time to the places of the bones. Some are loops,
 * computed from the share of the cycle that has passed; the others are lists of moments, each a
 * time with a whole pose, between which Sequence leads smoothly. The lists draw on two common
 * poses, kRest for standing and kGuard for fighting, and state what differs from them. MovesOf
 * gives each move its name, length and wrap, and passes its poses through a Puppet.
 */
#include "tools/figures/person_moves.h"

#include <cmath>

#include "tools/figures/pose.h"

namespace figures {

namespace {

using Moment = Sequence<Pose>::Key;
using Moments = std::vector<Moment>;

// One full swing while part goes from 0 to 1. For a loop to close, the phase has to gain a whole
// number of turns in that time: part may be multiplied by 2 but not by 1.5. A constant shift, as
// in part - 0.2, does no harm.
float Wave(float part) { return std::sin(2 * static_cast<float>(M_PI) * part); }

// ---- What goes on and on.

/// Breathes, and looks about a little.
Pose Stand(float time, float seconds) {
  // Two breaths and one sway fit into the given seconds, so the end meets the beginning. At time 0
  // both are 0, which makes Stand(0, 1) a calm base for kRest and WaveHand.
  const float breath = Wave(2 * time / seconds), sway = Wave(time / seconds);
  Pose pose;
  pose.hips = {0.006f * sway, -0.0015f + 0.0012f * breath, 0};
  pose.tilt = {0, 0, -0.8f * sway};
  pose.belly = {1 + 0.5f * breath, 0, 0.6f * sway};
  pose.chest = {-1 - 1.4f * breath, 0, 0.5f * sway};
  // The head's nod comes 0.12 of a breath late and the tail 0.2, so that they trail after the
  // chest.
  pose.head = {1 + 1.2f * Wave(2 * time / seconds - 0.12f), 5 * Wave(time / seconds + 0.1f), 1.2f * sway};
  pose.right.raise = pose.left.raise = 10 + 1.6f * breath;
  pose.right.elbow = pose.left.elbow = 16 + 2 * breath;
  pose.tail = 1.5f * Wave(2 * time / seconds - 0.2f);
  return pose;
}

struct Gait {
  // Stride, lift and bounce are lengths, the others degrees. The defaults are the run of Run_01;
  // the other runs state what differs from it.
  float stride = 0.27f, lift = 0.17f, bounce = 0.028f, lean = 9;
  float arms = 46, elbow = 72, raise = 13;
};

/// One foot after the other; the arms keep the balance.
Pose Run(float part, const Gait& gait) {
  const auto foot = [&](float at) {
    // The left foot is asked for with part + 0.5, which may pass 1: at part 0.7 it gets 1.2, and
    // its phase is 0.2.
    const float phase = at - std::floor(at);  // it lands at 0 and leaves the ground at 0.5
    // In degrees: below 0 the heel is down first, above 0 the foot is on its toes. The last value
    // equals the first, so that nothing jumps when the phase wraps.
    static const Sequence<float> toes(
        {{0, -14}, {0.07f, 0}, {0.36f, 2}, {0.5f, 42}, {0.62f, 62}, {0.82f, 14}, {1, -14}});
    Pose::Foot foot;
    // Above 0 just in the second half of the phase, so the foot is on the ground in the first half
    // and swings through the air in the second.
    const float up = std::max(0.0f, -Wave(phase));
    // With the default lift the first term is 0.17 * 0.875 at phase 0.75, about 0.15; the second
    // raises the foot by up to 0.05 as the heel comes up. Along z it goes from 0.25 in front at
    // landing to 0.29 behind at phase 0.5, because the figure runs on the spot.
    foot.place = {-0.018f, gait.lift * up * (1.25f - 0.5f * phase) + 0.05f * std::max(0.0f, toes(phase)) / 62,
                  gait.stride * std::cos(2 * static_cast<float>(M_PI) * phase) - 0.02f};
    foot.toes = toes(phase);
    foot.out = 3;
    return foot;
  };
  // `swing` is 1 when the right foot is foremost. `step` goes twice as fast, for one bounce to
  // each landing.
  const float swing = std::cos(2 * static_cast<float>(M_PI) * part), step = Wave(2 * part - 0.07f);
  Pose pose;
  pose.right_foot = foot(part);
  pose.left_foot = foot(part + 0.5f);
  pose.hips = {0, -0.012f - gait.bounce * step, 0.01f};
  // Along tilt, belly, chest and head the turns about y are -8, 7, 9 and -8 times swing. They add
  // up to 0, so hips and shoulders twist against each other while the face keeps looking ahead.
  pose.tilt = {gait.lean, -8 * swing, 2.5f * Wave(part)};
  pose.belly = {1, 7 * swing, 0};
  pose.chest = {1 + 1.5f * step, 9 * swing, 0};
  pose.head = {-gait.lean - 1 - 2 * step, -8 * swing, 0};
  // Each arm goes against the foot on its side: with swing at 1 the right foot is in front, the
  // right arm at -40 and the left at 52.
  pose.right = {.swing = -gait.arms * swing + 6, .raise = gait.raise, .elbow = gait.elbow - 14 * swing, .turn = 8};
  pose.left = {.swing = gait.arms * swing + 6, .raise = gait.raise, .elbow = gait.elbow + 14 * swing, .turn = 8};
  pose.tail = 14 + 12 * Wave(2 * part - 0.3f);
  return pose;
}

/// Waves, with a small nod.
Pose WaveHand(float part) {
  Pose pose = Stand(0, 1).Head({-3, 8, 5 + 2 * Wave(part)}).Chest({-3, 4, -3});
  pose.right = {.swing = 12, .raise = 132, .elbow = 42 + 24 * Wave(part), .turn = -10, .hand = 12 * Wave(part - 0.15f)};
  pose.left = {.swing = 2, .raise = 16, .elbow = 22};
  pose.hips = {-0.012f, -0.008f + 0.004f * Wave(2 * part), 0};
  pose.tail = 3 * Wave(part - 0.2f);
  return pose;
}

/// A few steps on the spot, for a feast.
Pose Dance(float part) {
  const float side = Wave(part), beat = std::abs(Wave(part));
  Pose pose;
  pose.place = {0, 0.05f * beat, 0};
  pose.hips = {0.04f * side, -0.03f + 0.02f * beat, 0};
  pose.tilt = {0, 16 * side, -7 * side};
  pose.belly = {2, -8 * side, 5 * side};
  pose.chest = {-3, -10 * side, 6 * side};
  pose.head = {-2, 8 * side, -9 * side};
  pose.right = {.swing = 30 + 30 * side, .raise = 62, .elbow = 88};
  pose.left = {.swing = 30 - 30 * side, .raise = 62, .elbow = 88};
  // At part 0.25 side is 1: the hips are over the right foot, which stays down, and the left foot
  // lifts by 0.09. Half a cycle later it is the other way round.
  pose.right_foot = {.place = {0.03f, 0.09f * std::max(0.0f, -side), 0.02f}, .toes = 20 * std::max(0.0f, -side)};
  pose.left_foot = {.place = {0.03f, 0.09f * std::max(0.0f, side), 0.02f}, .toes = 20 * std::max(0.0f, side)};
  pose.tail = 10 * Wave(2 * part - 0.25f);
  return pose;
}

/// Picks things up from the ground.
Pose Collect(float part) {
  // One arm reaches while the other draws back: with reach at 1 the right arm has swing 78 and
  // elbow 12, the left 46 and 48.
  const float reach = Wave(part);
  Pose pose;
  pose.hips = {0, -0.23f + 0.012f * reach, -0.09f};
  pose.tilt = {34, 0, 0};
  pose.belly = {16, 0, 0};
  pose.chest = {14 + 4 * reach, 6 * reach, 0};
  pose.head = {-8, 4 * reach, 0};
  pose.right = {.swing = 62 + 16 * reach, .raise = 8, .elbow = 30 - 18 * reach, .turn = 10};
  pose.left = {.swing = 62 - 16 * reach, .raise = 8, .elbow = 30 + 18 * reach, .turn = 10};
  pose.right_foot = {.place = {0.02f, 0, 0.06f}};
  pose.left_foot = {.place = {0.02f, 0.035f, -0.1f}, .toes = 34};
  pose.tail = 20 + 4 * reach;
  return pose;
}

// ---- What has a beginning and an end.

const Pose kRest = Stand(0, 1);

/// Ready for anything: the left foot before, the fists up.
const Pose kGuard = Pose()
                        .Hips({0, -0.06f, -0.01f})
                        .Tilt({5, 26, 0})
                        .Belly({5, -8, 0})
                        .Chest({4, -8, 0})
                        .Head({-8, -12, 0})
                        .Right({.swing = 44, .raise = 20, .elbow = 100, .turn = 14})
                        .Left({.swing = 62, .raise = 14, .elbow = 84, .turn = 12})
                        .RightFoot({.place = {0.03f, 0, -0.13f}, .out = 28})
                        .LeftFoot({.place = {0.02f, 0, 0.13f}, .out = 0});

// The times must climb, since Sequence searches them in order and divides by their differences.
// After the wind-up the body whips round from 44 to -18 degrees in 0.12 seconds, and the blow
// lands at 0.32. MovesOf relies on the end, kGuard at 0.75, when it joins this list to Push.
Moments Strike() {
  return {{0, kGuard},
          {0.2f, kGuard.Hips({0, -0.05f, -0.05f})
                     .Tilt({0, 44, 0})
                     .Chest({-6, 16, 0})
                     .Right({.swing = -10, .raise = 118, .elbow = 96, .turn = -20})
                     .Left({.swing = 66, .raise = 22, .elbow = 40})},
          {0.32f, kGuard.Hips({0, -0.09f, 0.09f})
                      .Tilt({12, -18, 0})
                      .Belly({10, -12, 0})
                      .Chest({12, -22, 0})
                      .Head({-16, 20, 0})
                      .Right({.swing = 78, .raise = 12, .elbow = 8, .turn = 24, .hand = 10})
                      .Left({.swing = -24, .raise = 22, .elbow = 70})
                      .RightFoot({.place = {0.03f, 0.02f, -0.12f}, .toes = 28, .out = 10})},
          {0.46f, kGuard.Hips({0, -0.1f, 0.08f})
                      .Tilt({14, -22, 0})
                      .Belly({10, -14, 0})
                      .Chest({14, -26, 0})
                      .Head({-18, 22, 0})
                      .Right({.swing = 52, .raise = 2, .elbow = 14, .turn = 44})
                      .Left({.swing = -28, .raise = 22, .elbow = 66})
                      .RightFoot({.place = {0.03f, 0.02f, -0.12f}, .toes = 28, .out = 10})},
          {0.75f, kGuard}};
}

/// Pushes with both hands.
Moments Push() {
  // The elbows go from 122 to 6 degrees in 0.12 seconds. The moment at 0.48 is nearly the same as
  // the one before, which keeps the arms out for a while instead of letting them spring back at
  // once.
  return {{0, kGuard},
          {0.2f, kGuard.Hips({0, -0.08f, -0.07f}).Tilt({2, 10, 0}).Arms({.swing = 26, .raise = 22, .elbow = 122})},
          {0.32f, kGuard.Hips({0, -0.07f, 0.1f})
                      .Tilt({14, 0, 0})
                      .Chest({10, 0, 0})
                      .Head({-22, 0, 0})
                      .Arms({.swing = 86, .raise = 10, .elbow = 6, .hand = -60})},
          {0.48f, kGuard.Hips({0, -0.07f, 0.09f})
                      .Tilt({12, 0, 0})
                      .Chest({9, 0, 0})
                      .Head({-20, 0, 0})
                      .Arms({.swing = 84, .raise = 12, .elbow = 12, .hand = -55})},
          {0.75f, kGuard}};
}

/// Whirls about with outstretched arms, and goes on so many times.
Moments Whirl(int turns) {
  const Pose wide = kGuard.Hips({0, -0.03f, 0})
                        .Tilt({0, 0, 0})
                        .Chest({0, 0, 0})
                        .Head({0, 12, 0})
                        .Arms({.swing = 8, .raise = 86, .elbow = 8});
  const auto foot = [](float lift) { return Pose::Foot{.place = {0, lift, 0}, .toes = lift * 300}; };
  Moments moments{{0, kGuard}, {0.18f, kGuard.Tilt({4, 50, 0}).Chest({2, 24, 0}).Hips({0, -0.1f, 0})}};
  // One moment for each quarter, 0.1 seconds apart. Equal steps of angle and time give equal
  // slopes in Sequence, so the turning is steady. The angles run on past -360 because plain
  // numbers are blended; starting again at 0 would whirl the figure backwards.
  for (int i = 0; i <= 4 * turns; ++i) {
    const float lift = i % 2 ? 0.1f : 0.03f;
    moments.push_back({0.36f + 0.1f * i, wide.Turned({0, -90.0f * i, 0}).At({0, lift, 0}).Feet(foot(0.06f))});
  }
  // For one turn i goes from 0 to 4, so this is 0.36 + 0.4 = 0.76 and the list ends at 1.21; three
  // turns end at 2.01.
  const float end = moments.back().time;
  moments.push_back({end + 0.14f, wide.Turned({0, -360.0f * turns, 0}).Hips({0, -0.13f, 0}).Belly({10, 0, 0})});
  // After whole turns this looks the same as kGuard, but plain kGuard would unwind them all in the
  // last 0.31 seconds.
  moments.push_back({end + 0.45f, kGuard.Turned({0, -360.0f * turns, 0})});
  return moments;
}

/// Jumps, and comes down with both fists.
Moments Slam() {
  const Pose high = kGuard.Tilt({-12, 0, 0})
                        .Belly({-6, 0, 0})
                        .Chest({-10, 0, 0})
                        .Head({8, 0, 0})
                        .Arms({.swing = 176, .raise = 4, .elbow = 40});
  // Crouches until 0.24, is highest at 0.56 and has the fists down at 0.72: the arms fall by 114
  // degrees in 0.16 seconds. The jump carries the figure 0.3 forwards, and the stretch from 0.95
  // to 1.4 brings it back, so that the clip ends where it began.
  return {{0, kGuard},
          {0.24f, kGuard.Hips({0, -0.2f, -0.03f})
                      .Tilt({22, 0, 0})
                      .Belly({16, 0, 0})
                      .Arms({.swing = -34, .raise = 16, .elbow = 20})},
          {0.46f, high.At({0, 0.42f, 0.12f}).Feet({.place = {0.02f, 0.1f, -0.08f}, .toes = 40})},
          {0.56f, high.At({0, 0.45f, 0.2f}).Feet({.place = {0.02f, 0.14f, -0.04f}, .toes = 30})},
          {0.72f, kGuard.At({0, 0, 0.3f})
                      .Hips({0, -0.24f, -0.02f})
                      .Tilt({38, 0, 0})
                      .Belly({20, 0, 0})
                      .Chest({14, 0, 0})
                      .Head({-34, 0, 0})
                      .Arms({.swing = 62, .raise = 4, .elbow = 10})},
          {0.95f, kGuard.At({0, 0, 0.3f})
                      .Hips({0, -0.21f, -0.02f})
                      .Tilt({34, 0, 0})
                      .Belly({18, 0, 0})
                      .Chest({12, 0, 0})
                      .Head({-30, 0, 0})
                      .Arms({.swing = 60, .raise = 4, .elbow = 14})},
          {1.4f, kGuard}};
}

/// Throws something far.
Moments Throw() {
  // While the body turns away by 62 degrees, the head is turned by 64 the other way, which keeps
  // the eyes near the target. Then the right arm goes from -34 to 142 in 0.14 seconds, and the
  // left swings back against it from 74 to -10.
  return {{0, kGuard},
          {0.3f, kGuard.Hips({0, -0.05f, -0.1f})
                     .Tilt({-8, 62, 0})
                     .Chest({-12, 22, 0})
                     .Head({0, -64, 0})
                     .Right({.swing = -34, .raise = 96, .elbow = 74})
                     .Left({.swing = 74, .raise = 30, .elbow = 6})},
          {0.44f, kGuard.Hips({0, -0.04f, 0.06f})
                      .Tilt({8, -14, 0})
                      .Chest({14, -24, 0})
                      .Head({-12, 22, 0})
                      .Right({.swing = 142, .raise = 18, .elbow = 16})
                      .Left({.swing = -10, .raise = 24, .elbow = 60})
                      .RightFoot({.place = {0.03f, 0.05f, -0.1f}, .toes = 44})},
          {0.62f, kGuard.Hips({0, -0.08f, 0.1f})
                      .Tilt({18, -30, 0})
                      .Belly({8, -8, 0})
                      .Chest({16, -24, 0})
                      .Head({-24, 30, 0})
                      .Right({.swing = 56, .raise = 4, .elbow = 16, .turn = 40})
                      .Left({.swing = -26, .raise = 30, .elbow = 50})
                      .RightFoot({.place = {0.03f, 0.08f, -0.08f}, .toes = 54})},
          {1.05f, kGuard}};
}

/// Calls wind or waves: down, up, and forwards with all that came.
Moments Call(float side) {
  // `side` turns both arms. MovesOf passes 0 for Skill_04 and 40 for Skill_07; the two moments
  // that push forwards use half of it, 20. The arms take 0.4 seconds to rise and linger until
  // 1.05, while the push takes just 0.17.
  const Pose up = kGuard.Hips({0, 0.005f, 0}).Tilt({-6, 0, 0}).Chest({-12, 0, 0}).Head({-14, 0, 0});
  return {
      {0, kGuard},
      {0.35f,
       kGuard.Hips({0, -0.16f, 0}).Tilt({20, 0, 0}).Chest({12, 0, 0}).Arms({.swing = 28, .raise = 34, .elbow = 16})},
      {0.75f, up.Arms({.swing = 20, .raise = 148, .elbow = 14, .turn = side})},
      {1.05f, up.At({0, 0.02f, 0}).Arms({.swing = 16, .raise = 156, .elbow = 8, .turn = side})},
      {1.22f, kGuard.Hips({0, -0.1f, 0.08f})
                  .Tilt({16, 0, 0})
                  .Chest({12, 0, 0})
                  .Head({-24, 0, 0})
                  .Arms({.swing = 88, .raise = 12, .elbow = 4, .turn = side / 2})},
      {1.5f, kGuard.Hips({0, -0.09f, 0.07f})
                 .Tilt({14, 0, 0})
                 .Chest({11, 0, 0})
                 .Head({-22, 0, 0})
                 .Arms({.swing = 84, .raise = 16, .elbow = 10, .turn = side / 2})},
      {1.9f, kGuard}};
}

/// Kicks, with one leg or the other.
Moments Kick(bool is_right) {
  // The same two places serve either leg: first the foot is drawn 0.26 behind, then it shoots to
  // 0.4 in front at a height of 0.46.
  const Pose::Foot back{.place = {0.02f, 0.16f, -0.26f}, .toes = 60}, out{.place = {-0.04f, 0.46f, 0.4f}, .toes = -30};
  const auto with = [&](Pose pose, Pose::Foot foot) { return is_right ? pose.RightFoot(foot) : pose.LeftFoot(foot); };
  // Shifts the hips towards the leg that stays on the ground: for a right kick to -0.05, which is
  // the left. The turn of the tilt changes its sign along with it.
  const float side = is_right ? 1.0f : -1.0f;
  return {{0, kGuard},
          {0.18f, with(kGuard.Hips({-0.05f * side, -0.03f, 0}).Tilt({14, 20 * side, 0}), back)},
          {0.34f, with(kGuard.Hips({-0.06f * side, -0.01f, -0.02f})
                           .Tilt({-24, -24 * side, 0})
                           .Chest({14, 10, 0})
                           .Head({12, 0, 0})
                           .Arms({.swing = 20, .raise = 56, .elbow = 40}),
                       out)},
          {0.46f, with(kGuard.Hips({-0.06f * side, -0.01f, -0.02f})
                           .Tilt({-22, -26 * side, 0})
                           .Chest({13, 10, 0})
                           .Head({12, 0, 0})
                           .Arms({.swing = 18, .raise = 58, .elbow = 44}),
                       out)},
          {0.85f, kGuard}};
}

// Quick in and slow out: the body is thrown back within 0.08 seconds and needs until 0.5 to
// recover. The head snaps back first, to -26, and then drops forwards to 14.
Moments Hit() {
  return {{0, kRest},
          {0.08f, kRest.Hips({0, -0.05f, -0.09f})
                      .Tilt({-12, 14, 0})
                      .Belly({-8, 0, 0})
                      .Chest({16, 8, 0})
                      .Head({-26, 10, 8})
                      .Arms({.swing = 40, .raise = 40, .elbow = 62})
                      .RightFoot({.place = {0.02f, 0.01f, -0.12f}, .toes = 14})},
          {0.2f, kRest.Hips({0, -0.07f, -0.1f})
                     .Tilt({-8, 16, 0})
                     .Belly({2, 0, 0})
                     .Chest({18, 6, 0})
                     .Head({14, 6, 4})
                     .Arms({.swing = 30, .raise = 34, .elbow = 58})
                     .RightFoot({.place = {0.02f, 0, -0.14f}})},
          {0.5f, kRest}};
}

/// Has no strength left: sways, sits down and gets its breath back.
Moments Tire() {
  const Pose seat = kRest.Hips({0, -0.45f, -0.06f})
                        .Tilt({-12, 0, 0})
                        .Belly({12, 0, 0})
                        .Chest({8, 0, 0})
                        .Head({16, 0, 0})
                        .Arms({.swing = 30, .raise = 16, .elbow = 32})
                        .Feet({.place = {0.05f, 0.01f, 0.4f}, .toes = -26, .out = 18});
  const Pose breath = seat.Chest({-2, 0, 0}).Head({-4, 0, 0}).Arms({.swing = 28, .raise = 20, .elbow = 30});
  const auto sway = [](float side) {
    return kRest.Hips({0.05f * side, -0.05f, 0})
        .Tilt({0, 0, -5 * side})
        .Chest({14, 0, -6 * side})
        .Head({18, 0, -10 * side})
        .Arms({.swing = 24, .raise = 26, .elbow = 24});
  };
  // Sways to one side and the other, gives way at 0.8 and sits at 1. From there seat and breath
  // take turns. The list does not return to kRest, and MovesOf plays it with "Hold".
  return {{0, kRest},
          {0.25f, sway(1)},
          {0.55f, sway(-1)},
          {0.8f, kRest.Hips({0, -0.28f, -0.1f})
                     .Tilt({14, 0, 0})
                     .Belly({14, 0, 0})
                     .Arms({.swing = 10, .raise = 40, .elbow = 20})
                     .Feet({.place = {0.03f, 0.03f, 0.14f}, .toes = -10})},
          {1, seat.Head({26, 0, 0})},
          {1.5f, breath},
          {2, seat},
          {2.5f, breath},
          {3, seat}};
}

/// Is suddenly there: jumps up out of a crouch, and looks who is around.
Moments Born() {
  const Pose low = Pose()
                       .Hips({0, -0.3f, -0.02f})
                       .Tilt({32, 0, 0})
                       .Belly({24, 0, 0})
                       .Chest({20, 0, 0})
                       .Head({24, 0, 0})
                       .Arms({.swing = 46, .raise = 12, .elbow = 104, .turn = 20});
  // Begins in the crouch and not in kRest. The hips sink by another 0.03 before the leap. The
  // heights 0.34 and 0.35, at 0.52 and 0.64, let the figure hang at the top for a moment, and at
  // 0.84 the knees take up the landing.
  return {{0, low},
          {0.25f, low.Hips({0, -0.33f, -0.02f})},
          {0.52f, kRest.At({0, 0.34f, 0})
                      .Chest({-12, 0, 0})
                      .Head({-10, 0, 0})
                      .Arms({.swing = 30, .raise = 142, .elbow = 12})
                      .Feet({.place = {0.03f, 0.06f, -0.04f}, .toes = 44})},
          {0.64f, kRest.At({0, 0.35f, 0})
                      .Chest({-12, 0, 0})
                      .Head({-10, 0, 0})
                      .Arms({.swing = 30, .raise = 146, .elbow = 12})
                      .Feet({.place = {0.04f, 0.1f, 0}, .toes = 36})},
          {0.84f, kRest.Hips({0, -0.17f, -0.02f})
                      .Tilt({14, 0, 0})
                      .Chest({10, 0, 0})
                      .Arms({.swing = 20, .raise = 62, .elbow = 26})
                      .Feet({.place = {0.04f, 0, 0}})},
          {1.1f, kRest.Hips({0, 0.004f, 0}).Head({-4, 0, 0}).Arms({.swing = 4, .raise = 20, .elbow = 20})},
          {1.4f, kRest}};
}

/// A jump with a fist in the air, and then stands proudly.
Moments Win() {
  const Pose proud = kRest.Chest({-8, 0, 0})
                         .Head({-7, 6, 0})
                         .Right({.swing = 30, .raise = 150, .elbow = 24})
                         .Left({.swing = -24, .raise = 44, .elbow = 92, .turn = -34})
                         .Feet({.place = {0.035f, 0, 0}, .out = 12});
  // The last two moments are the same pose, so the figure stands still from 1.0 to 1.5. In the air
  // the feet get places of their own, one leg higher than the other.
  return {{0, kRest},
          {0.22f, kRest.Hips({0, -0.15f, 0}).Tilt({14, 0, 0}).Arms({.swing = -26, .raise = 18, .elbow = 60})},
          {0.46f, proud.At({0, 0.3f, 0})
                      .RightFoot({.place = {0, 0.08f, 0.04f}, .toes = 30})
                      .LeftFoot({.place = {0.02f, 0.2f, -0.12f}, .toes = 50})},
          {0.56f, proud.At({0, 0.31f, 0})
                      .RightFoot({.place = {0, 0.08f, 0.04f}, .toes = 30})
                      .LeftFoot({.place = {0.02f, 0.2f, -0.12f}, .toes = 50})},
          {0.76f, proud.Hips({0, -0.09f, 0})},
          {1.0f, proud},
          {1.5f, proud}};
}

/// Looks out to sea from under the hand.
Moments LookOut() {
  const Pose looks = kRest.Tilt({4, 0, 0})
                         .Chest({6, 0, 0})
                         .Head({-3, 0, 0})
                         .Right({.swing = 84, .raise = 52, .elbow = 128, .turn = 10, .hand = 8})
                         .Left({.swing = -16, .raise = 40, .elbow = 84, .turn = -30});
  // The small drifts, from 26 to 30 and from -28 to -32 degrees, keep the figure alive while it
  // looks. At 1.1 the head stops rising and begins to fall by 58; as the signs differ, Sequence
  // takes a slope of 0 there, and the head does not swing beyond 30.
  return {{0, kRest},
          {0.5f, looks.Head({-3, 26, 0})},
          {1.1f, looks.Head({-3, 30, 0})},
          {1.9f, looks.Head({-3, -28, 0})},
          {2.5f, looks.Head({-3, -32, 0})},
          {3.1f, kRest}};
}

/// Rocks on heels and toes, the hands behind the back, with a song.
Pose Hum(float part) {
  const float rock = Wave(part), nod = Wave(2 * part);
  Pose pose = kRest.Chest({-5, 0, 0}).Head({-3 + 2 * nod, 9 * rock, 6 * rock});
  pose.hips = {0, 0.003f + 0.012f * std::abs(rock), 0.016f * rock};
  pose.tilt = {1.5f * rock, 0, 0};
  pose.right = {.swing = -34, .raise = 20, .elbow = 42, .turn = 34};
  pose.left = {.swing = -34, .raise = 20, .elbow = 42, .turn = 34};
  // Splits the rocking into its two halves. At part 0.25 `heel` is 1 and the feet are on their
  // toes, at 13 degrees and raised by 0.022; at 0.75 `toe` is 1 and they tip back by 10 degrees.
  const float heel = std::max(0.0f, rock), toe = std::max(0.0f, -rock);
  pose.right_foot = pose.left_foot = {.place = {0, 0.022f * heel + 0.008f * toe, 0}, .toes = 13 * heel - 10 * toe};
  pose.tail = 4 * Wave(part - 0.2f);
  return pose;
}

Moments Dash(float way) {
  // `way` is 1 for forwards and -1 for back. The body has a pose of its own for each, while the
  // hips and feet below are reversed along z by the factor.
  const Pose flies = way > 0
                         ? kGuard.Tilt({28, 20, 0}).Head({-26, -16, 0}).Arms({.swing = -40, .raise = 24, .elbow = 26})
                         : kGuard.Tilt({-10, 18, 0}).Head({4, -14, 0}).Arms({.swing = 60, .raise = 40, .elbow = 40});
  // The place changes in height alone: the clip does not carry the figure over the ground.
  return {{0, kGuard},
          {0.1f, kGuard.Hips({0, -0.15f, -0.05f * way})},
          {0.22f, flies.At({0, 0.1f, 0})
                      .RightFoot({.place = {0, 0.06f, -0.3f * way}, .toes = 40})
                      .LeftFoot({.place = {0, 0.06f, 0.24f * way}})},
          {0.38f, flies.At({0, 0.06f, 0})
                      .RightFoot({.place = {0, 0.06f, -0.26f * way}, .toes = 40})
                      .LeftFoot({.place = {0, 0.02f, 0.24f * way}})},
          {0.48f, kGuard.Hips({0, -0.14f, 0.03f * way})},
          {0.65f, kGuard}};
}

/// Grows from within: crouches, rises and opens the arms.
Moments Evolve() {
  const Pose open = kRest.Hips({0, 0.005f, 0})
                        .Chest({-14, 0, 0})
                        .Head({-16, 0, 0})
                        .Arms({.swing = -6, .raise = 84, .elbow = 14, .hand = -20});
  // Two nearly equal crouches, at 0.6 and 1.1, hold the tension before the figure shoots up in 0.4
  // seconds. It ends with open arms, not in kRest. MovesOf uses the list for both Skill_10 and
  // Evo_01, with different wraps.
  return {{0, kRest},
          {0.6f, kRest.Hips({0, -0.26f, 0})
                     .Tilt({26, 0, 0})
                     .Belly({20, 0, 0})
                     .Chest({18, 0, 0})
                     .Head({24, 0, 0})
                     .Arms({.swing = 50, .raise = 14, .elbow = 116, .turn = 34})},
          {1.1f, kRest.Hips({0, -0.27f, 0})
                     .Tilt({27, 0, 0})
                     .Belly({20, 0, 0})
                     .Chest({18, 0, 0})
                     .Head({25, 0, 0})
                     .Arms({.swing = 50, .raise = 14, .elbow = 118, .turn = 36})},
          {1.5f, open.At({0, 0.16f, 0}).Feet({.place = {0.01f, 0.02f, 0}, .toes = 38})},
          {2.2f, open.At({0, 0.2f, 0}).Feet({.place = {0.01f, 0.02f, 0}, .toes = 40})},
          {2.7f, open}};
}

/// Out of a card: lands in front of the player who drew it.
Moments JumpOut() {
  const Pose flies = kRest.Tilt({16, 0, 0})
                         .Arms({.swing = -10, .raise = 104, .elbow = 16})
                         .Feet({.place = {0.03f, 0.12f, -0.12f}, .toes = 46});
  // Begins in the air, 0.9 behind its place, and comes forward to 0 by 0.56, so here the clip
  // itself carries the figure. The arc is highest, 0.5, at 0.2 seconds.
  return {{0, flies.At({0, 0.2f, -0.9f})},
          {0.2f, flies.At({0, 0.5f, -0.55f})},
          {0.42f, flies.At({0, 0.26f, -0.14f}).Feet({.place = {0.03f, 0.06f, 0.06f}})},
          {0.56f, kRest.Hips({0, -0.22f, -0.02f})
                      .Tilt({18, 0, 0})
                      .Belly({10, 0, 0})
                      .Head({-18, 0, 0})
                      .Arms({.swing = 12, .raise = 66, .elbow = 18})
                      .Feet({.place = {0.04f, 0, 0}})},
          {0.9f, kRest.Chest({-6, 0, 0})
                     .Arms({.swing = -18, .raise = 42, .elbow = 88, .turn = -32})
                     .Feet({.place = {0.03f, 0, 0}, .out = 12})},
          {1.4f, kRest.Chest({-6, 0, 0})
                     .Head({-3, 0, 5})
                     .Arms({.swing = -18, .raise = 42, .elbow = 88, .turn = -32})
                     .Feet({.place = {0.03f, 0, 0}, .out = 12})}};
}

/// From standing into a pose that is held for a moment, and back.
Moments Show(const Pose& pose) { return {{0, kRest}, {0.45f, pose}, {0.7f, pose}, {1.2f, pose}}; }

Moments Stumble() {
  const Pose low = Pose()
                       .Turned({58, 0, 0})
                       .At({0, 0.02f, -0.16f})
                       .Head({-34, 0, 0})
                       .Arms({.swing = 132, .raise = 22, .elbow = 22})
                       .Feet({.place = {0.02f, 0.06f, 0}, .toes = 30});
  // By 0.5 the figure is turned by 84 degrees and lies flat, shifted back by 0.5 to make up for
  // the length of the body in front of it. Until 0.9 the head alone moves; then it gets up through
  // a crouch.
  return {{0, kRest},
          {0.25f, kRest.Turned({24, 0, 0})
                      .Head({-18, 0, 0})
                      .Arms({.swing = 78, .raise = 46, .elbow = 10})
                      .RightFoot({.place = {0, 0.1f, -0.14f}, .toes = 50})},
          {0.5f, low.Turned({84, 0, 0}).At({0, 0.12f, -0.5f})},
          {0.9f, low.Turned({84, 0, 0}).At({0, 0.12f, -0.5f}).Head({-46, 0, 0})},
          {1.3f, kRest.At({0, 0, 0})
                     .Hips({0, -0.3f, 0})
                     .Tilt({34, 0, 0})
                     .Belly({16, 0, 0})
                     .Head({-22, 0, 0})
                     .Arms({.swing = 52, .raise = 14, .elbow = 28})},
          {1.8f, kRest}};
}

Moments Slide() {
  const Pose sits = Pose()
                        .Hips({0, -0.44f, -0.12f})
                        .Tilt({-36, 10, 0})
                        .Belly({12, 0, 0})
                        .Chest({10, 0, 0})
                        .Head({16, 0, 0})
                        .Right({.swing = -46, .raise = 26, .elbow = 8})
                        .Left({.swing = 54, .raise = 40, .elbow = 20})
                        .RightFoot({.place = {0, 0.03f, 0.38f}, .toes = -20})
                        .LeftFoot({.place = {0.04f, 0, 0.16f}});
  // Down within 0.22 seconds, and there until 0.7 with a small turn of the head. The place is left
  // alone, so the clip does not travel.
  return {{0, kRest}, {0.22f, sits}, {0.7f, sits.Head({13, 6, 0})}, {1.05f, kRest}};
}

}  // namespace

std::vector<Move> MovesOf(const Figure& person) {
  std::vector<Move> moves;
  // Captured by value in the functions below, because they are called after this one has returned.
  const Puppet puppet(person);
  const auto repeat = [&](const char* name, float seconds, auto pose) {
    // The pose gets the share of the cycle and not seconds: 0.28 of 0.56 seconds gives 0.5.
    moves.push_back({name, seconds, "Loop", [=](float time) { return puppet.Move(pose(time / seconds)); }});
  };
  const auto play = [&](const char* name, const Moments& moments, const char* wrap = "Once") {
    const Sequence<Pose> poses(moments);
    // The last moment's time is the length of the move, so the list must not be empty.
    moves.push_back({name, moments.back().time, wrap, [=](float time) { return puppet.Move(poses(time)); }});
  };
  repeat("Idle_01", 4.8f, [](float part) { return Stand(part * 4.8f, 4.8f); });
  repeat("Idle_Spe_01", 2.4f, Hum);
  play("Idle_02", LookOut());
  play("Born_01", Born());
  repeat("Run_01", 0.56f, [](float part) { return Run(part, {}); });
  repeat("Run_02", 0.46f, [](float part) {
    return Run(part, {.stride = 0.34f, .lift = 0.22f, .bounce = 0.035f, .lean = 17, .arms = 62, .elbow = 92});
  });
  repeat("Run_03", 0.6f, [](float part) {  // like a gull
    Pose pose = Run(part, {.stride = 0.24f, .lean = 13});
    // The arms are given anew after Run has set them: spread wide, and flapping twice in a cycle.
    return pose.Arms({.swing = -14, .raise = 78 + 8 * Wave(2 * part), .elbow = 6});
  });
  play("Dash_01", Dash(1));
  play("DashBack_01", Dash(-1));
  // Leads from standing into kGuard, the pose in which the attacks below begin.
  play("Prepare_01", {{0, kRest}, {0.3f, kGuard.Hips({0, -0.08f, 0})}, {0.5f, kGuard}}, "Hold");
  play("Atk_01", Strike());
  play("Atk_02", Push());
  play("Atk_Spe_01", Whirl(1));
  play("Skill_01", Slam());
  play("Skill_02", Whirl(3));
  play("Skill_03", Throw());
  play("Skill_04", Call(0));
  play("Skill_05", Kick(true));
  play("Skill_06", Kick(false));
  play("Skill_07", Call(40));
  Moments twice = Strike();
  for (const auto& [time, pose] : Push()) {
    // The first moment of Push is left out, because Strike already ends with kGuard at 0.75, and
    // two moments at one time would make Sequence divide by 0. Push's 0.2 becomes 0.95, and the
    // whole lasts 1.5 seconds. The 0.75 has to follow a change of Strike's length.
    if (time > 0) twice.push_back({time + 0.75f, pose});
  }
  play("Skill_08", twice);
  Moments combination = Kick(true);
  for (const auto& [time, pose] : Slam()) {
    // Joined in the same way: 0.85 is the length of Kick, and Slam's end at 1.4 comes to 2.25.
    if (time > 0) combination.push_back({time + 0.85f, pose});
  }
  play("Skill_09", combination);
  play("Skill_10", Evolve());
  play("Hurt_01", Hit());
  // The moves played with "Hold" end in a pose other than the one they begin with.
  play("Won_01", Win(), "Hold");
  play("Death_01", Tire(), "Hold");
  repeat("Wave_01", 0.9f, WaveHand);
  play("Evo_01", Evolve(), "Hold");
  play("DrawCard_Jump_01", JumpOut(), "Hold");
  const Pose proud =
      kRest.Chest({-7, 0, 0}).Head({-5, 0, 6}).Arms({.swing = -18, .raise = 44, .elbow = 92, .turn = -34});
  play("Show_01", Show(proud.Feet({.place = {0.03f, 0, 0}, .out = 14})), "Hold");
  play("Show_02",
       Show(kRest.Chest({-4, -8, 0}).Head({-2, 10, -4}).Right({.swing = 70, .raise = 64, .elbow = 132, .turn = 12})),
       "Hold");
  repeat("Show_03", 1.2f, Dance);
  repeat("Collect_01", 1.1f, Collect);
  play("Fall_01", Stumble());
  play("Slide_01", Slide());
  return moves;
}

}  // namespace figures
