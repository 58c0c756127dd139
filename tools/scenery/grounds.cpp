/*
 * Describes the grounds as functions that turn a place into a height and a colour, and lists them
 * with their bounds and what grows on them. Heights and colours come from the place alone, through
 * Noise and distances, so asking twice gives the same answer. The functions that add plants and
 * stones decide by the ground's colour, so repainting a ground can also change what grows there.
 * NormalAt gets slopes by asking for heights around a place.
 */
#include "tools/scenery/grounds.h"

#include <cmath>

namespace scenery {

namespace {

using Spot = Ground::Spot;

/// A number between 0 and 1 for each stone or board.
float Tint(float row, float column) { return Noise({std::floor(row) * 3 + 100, std::floor(column) * 5 + 50}); }

/// How near a place is to the line between two others.
float Away(Vector2 place, Vector2 from, Vector2 to) {
  const Vector2 way = to - from;
  // Clamping keeps to the stretch between the ends: from (0, 0) to (2, 0), the place (5, 4) is
  // measured from (2, 0) and is 5 away. The ends must differ, or this divides by zero.
  const float along = std::clamp(glm::dot(place - from, way) / glm::dot(way, way), 0.0f, 1.0f);
  return glm::length(place - from - way * along);
}

Color Meadow(Vector2 place) {
  const Color grass = Mix(kGrass, Hex(0xA9C46C), 0.75f * Noise(place * 0.35f));
  // The offset of 30 takes this noise from elsewhere, so its patches don't follow those above.
  return Mix(grass, kLeaves, 0.35f * Noise(place * 1.1f + 30.0f));
}

Color Sand(Vector2 place) {
  // Waves across y, bent by one noise and faded out in places by another.
  const float ripples = std::sin(place.y * 4 + 3 * Noise(place * 0.4f)) * Noise(place * 0.25f + 9.0f);
  return Mix(Mix(kSand, Hex(0xE9CC9C), 0.6f * Noise(place * 0.5f)), kWall, 0.12f + 0.1f * ripples);
}

/// Where land meets the sea: wet sand, foam, and then nothing. `out` counts metres from where it gets wet.
Color Shore(Color land, Vector2 place, float out) {
  // Moves the water's edge by up to 0.45 m either way, so it doesn't run straight.
  const float edge = out + 0.9f * Noise(place * 0.45f) - 0.45f;
  Color color = Mix(land, Hex(0xCDB08A), Over(edge, 0, 0.9f));
  // A band is a rise times one minus a later rise: at 1.13 both factors are 1, and by 1.55 the
  // second has gone to 0.
  const float foam = Over(edge, 1, 1.1f) * (1 - Over(edge, 1.16f + 0.3f * Noise(place * 1.7f), 1.55f));
  const float second = Over(edge, 2.1f, 2.2f) * (1 - Over(edge, 2.22f, 2.5f)) * Noise(place * 0.9f + 5.0f);
  const Color water = Mix(kShallows, kWall, 0.35f);
  color = Mix(color, water, Over(edge, 1.1f, 1.5f));
  // Foam comes after the water, which would otherwise cover it.
  color = Mix(color, Hex(0xFFFDF6), std::max(0.92f * foam, 0.7f * second));
  color.a = 1 - Over(edge, 1.6f, 3.4f);
  return color;
}

/// Stones in rings, with a compass in the middle.
Color Square(Vector2 place) {
  constexpr float kTurn = 6.2831853f;
  const float out = glm::length(place), angle = std::atan2(place.x, place.y) / kTurn + 0.5f;
  // Rounding to whole stones lets a ring close. Ring 3 is 18.7 m around at its middle, which makes
  // 14.95 and so 15 stones.
  const float ring = std::floor(out / 0.85f),
              stones = std::max(1.0f, std::round((ring + 0.5f) * 0.85f * kTurn / 1.25f));
  const float across = angle * stones + 0.5f * std::fmod(ring, 2.0f), joint = 0.03f;
  // Both distances are turned back into metres, so joints are equally wide in small and large
  // rings.
  const float to_side = std::abs(across - std::round(across)) * out * kTurn / stones,
              to_ring = std::abs(out / 0.85f - std::round(out / 0.85f)) * 0.85f;
  Color stone = Mix(Hex(0xEAD9BC), Mix(Hex(0xD9C2A6), kStone, 0.4f), Tint(ring, across));
  if (std::min(to_side, to_ring) < joint) stone = Dark(stone, 0.88f);
  if (out > 4.25f) return stone;
  if (out < 0.5f) return Hex(0xF0CE84);
  for (const int arms : {0, 1}) {  // four long ones over four short ones
    // `turn` is the angle from the nearest arm's middle line, with a sign that picks its dark or
    // light half. The short arms are shifted by an eighth of a turn; the long ones are tried first
    // and so lie on top.
    const float at = angle * 4 + 0.5f * arms, turn = (at - std::round(at)) * kTurn / 4;
    const float along = out * std::cos(turn), across = out * std::abs(std::sin(turn)), length = arms == 0 ? 3.7f : 2.5f;
    // The arm widens from the middle and then narrows to its point. A long one is widest where
    // both limits meet, about 0.72 m out.
    const float inside = std::min(along, (length - along) * 0.24f) - across;
    if (inside < -0.05f) continue;
    const Color dark = arms == 0 ? kSea : Hex(0xDD7F69), light = arms == 0 ? Hex(0x86ABCC) : Hex(0xF3B9A4);
    return Mix(Mix(stone, kWall, 0.35f), turn < 0 ? dark : light, 0.78f * Over(inside, -0.05f, 0.05f));
  }
  // A broad circle at 4.05, 0.1 to each side, and a thin one at 2.7.
  const float ring_away = std::min(std::abs(out - 4.05f) - 0.1f, std::abs(out - 2.7f));
  return Mix(Mix(stone, kWall, 0.35f), kSea, 0.55f * (1 - Over(ring_away, 0, 0.1f)));
}

Spot Town(Vector2 place) {
  constexpr Vector2 kMiddle(0, -3.5f);
  const float wobble = 0.7f * (Noise(place * 0.8f) - 0.5f);
  // Shrinking x makes an oval: the edge at 9.4 lies about 11.5 m away along x.
  const float out = glm::length((place - kMiddle) * Vector2(0.82f, 1));
  if (place.y > 8.2f) {  // the quay
    const float row = (place.y - 8.2f) / 1.3f, column = place.x / 1.9f + 0.5f * std::fmod(std::floor(row), 2.0f);
    const Color slab = Mix(Hex(0xDDCDB4), kStone, 0.2f + 0.45f * Tint(row, column));
    const bool is_joint =
        std::abs(row - std::round(row)) * 1.3f < 0.035f || std::abs(column - std::round(column)) * 1.9f < 0.035f;
    return {0, is_joint ? Dark(slab, 0.86f) : slab};
  }
  if (out < 9.4f) return {0, std::abs(out - 9.2f) < 0.2f ? Mix(kStone, kWall, 0.25f) : Square(place - kMiddle)};
  // What is taken off a distance widens that path. Gravel ends where `path` is about 1, so the way
  // to the quay is 1.7 m to each side, and 2.9 m where it arrives.
  float path = std::min(Away(place, {-5, 0}, {-12, -3.6f}),
                        Away(place, {-3, 3}, {-3, 9}) - 0.7f - 1.2f * Over(place.y, 6, 8.2f));
  path = std::min(
      {path, Away(place, {6, 0}, {11, 2}), Away(place, {5, -6}, {14, -7}), Away(place, {0, -10}, {1, -32}) - 0.3f});
  const Color gravel = Mix(Hex(0xE7D0A8), Hex(0xD8BC92), Noise(place * 2.5f));
  return {0, Mix(gravel, Meadow(place), Over(path + wobble, 0.85f, 1.15f))};
}

/// The dunes begin so many metres up the beach.
Spot Beach(Vector2 place, float dunes) {
  // `wet` is above 0 beyond y = -4.2: at y = -5 it is 0.8. The dunes rise the other way, over 4.5
  // m.
  const float grass = Over(place.y + 0.8f * Noise(place * 0.5f), dunes, dunes + 4.5f), wet = -4.2f - place.y;
  const Color land = Mix(Sand(place), Meadow(place), Over(grass + 0.3f * (Noise(place * 1.6f) - 0.5f), 0.12f, 0.34f));
  const float down = -0.36f * Over(wet, 0, 1.6f);
  return {1.7f * grass + 0.25f * grass * Noise(place * 0.3f) + down, Shore(land, place, wet)};
}

/// Round, `size` metres across, with a hill.
Spot Isle(Vector2 place, float size, Vector2 hill, float height) {
  // Scales the isle so that its rim is near 15 whatever its size, and the limits below fit them
  // all. Adding the size to the noise gives isles of different sizes different outlines.
  const float out = glm::length(place) / (size / 2) * 15 + 2.4f * (Noise(place * 0.22f + size) - 0.5f);
  const float up = 1 - Over(glm::length(place - hill), 0.5f, 7.5f);
  const Color land = Mix(Meadow(place), Sand(place), Over(out + 1.2f * Noise(place * 0.9f), 11.6f, 12.4f));
  // The ground starts to sink at 12.5, before it gets wet at 14.3, so the shore slopes into the
  // water.
  return {height * up - 0.86f * Over(out, 12.5f, 15.5f), Shore(land, place, out - 14.3f)};
}

Spot Boards(Vector2 place) {
  // Boards run along y, and each row is shifted by 0.37 of a board, so ends in neighbouring rows
  // don't line up.
  const float row = place.x / 0.62f, column = place.y / 3.4f + 0.37f * std::floor(row);
  const Color wood = Mix(Hex(0xD9A273), Hex(0xBF8659), Tint(row, column));
  // The noise changes fast across a board and slowly along it, which draws it out into streaks.
  const float grain = 0.08f * Noise({place.x * 14, place.y * 0.8f});
  const bool is_joint =
      std::abs(row - std::round(row)) * 0.62f < 0.022f || std::abs(column - std::round(column)) * 3.4f < 0.025f;
  return {0, Mix(Dark(wood, is_joint ? 0.72f : 1), kDark, grain)};
}

// ---- What lies and grows there.

bool IsGreen(Color color) { return color.g > color.r * 1.02f && color.g > color.b * 1.35f; }

void Tuft(Builder& build, Vector3 place, Color ground, Chance& chance) {
  for (int i = 0; i < 4; ++i) {
    const Vector3 foot = place + Vector3(chance.Between(-0.14f, 0.14f), 0, chance.Between(-0.08f, 0.08f));
    const Vector3 wide(0.035f, 0, 0), up(chance.Between(-0.05f, 0.12f), chance.Between(0.12f, 0.3f), 0);
    const Color tip = Mix(ground, Hex(0xE6E79A), 0.35f);
    build.Blade(foot, wide, up, Dark(ground, 0.86f), tip);
  }
}

void Flower(Builder& build, Vector3 place, Color ground, Chance& chance) {
  const Color colors[] = {Hex(0xFFF6E6), Hex(0xF6C7B8), Hex(0xC9AEDF), Hex(0xFFE08A)};
  // The upper limit stays below 4, so the cast gives an index from 0 to 3.
  const Color color = colors[static_cast<int>(chance.Between(0, 3.99f))];
  // Flowers take their brightness from the ground: a green of 0.5 gives 0.75, so they don't shine
  // out of dark places.
  const float light = std::min(1.0f, ground.g * 1.5f);
  build.Blade(place, {0.02f, 0, 0}, {0, 0.14f, 0}, Dark(ground, 0.85f), ground);
  build.Ball(place + Vector3(0.01f, 0.16f, 0), {0.055f, 0.045f, 0.055f}, Dark(color, light), 5);
}

void Pebble(Builder& build, Vector3 place, Color ground, Chance& chance) {
  const float size = chance.Between(0.04f, 0.13f);
  const Color stone = Mix(ground, chance.Between(0, 1) < 0.6f ? kStone : kRoof, 0.4f);
  // The ball's middle is on the ground, so its lower half is hidden.
  build.Puff(place, {size, size * 0.6f, size * 0.8f}, Dark(stone, 0.72f), Mix(stone, kWall, 0.25f), 6);
}

void Starfish(Builder& build, Vector3 place, Color ground, Chance& chance) {
  const float turn = chance.Between(0, 6);
  for (int i = 0; i < 5; ++i) {
    const float angle = turn + 1.2566f * i;
    // `wide` is at right angles to the arm and both are level, so the blades lie flat, a fifth of
    // a turn apart and 2 cm above the ground.
    const Vector3 arm(std::sin(angle) * 0.2f, 0, std::cos(angle) * 0.2f),
        wide(std::cos(angle) * 0.11f, 0, -std::sin(angle) * 0.11f);
    build.Blade(place + Vector3(0, 0.02f, 0), wide, arm, Mix(ground, Hex(0xFFB08C), 0.8f),
                Mix(ground, Hex(0xEE7B60), 0.8f));
  }
}

// On ground that isn't green this adds nothing, which keeps paths and paving bare.
void Green(Builder& build, Vector3 place, Color ground, Chance& chance) {
  if (IsGreen(ground))
    return chance.Between(0, 1) < 0.14f ? Flower(build, place, ground, chance) : Tuft(build, place, ground, chance);
}

void Shores(Builder& build, Vector3 place, Color ground, Chance& chance) {
  if (IsGreen(ground)) return Green(build, place, ground, chance);
  // One draw decides for both: below 0.3 a pebble, above 0.985 a starfish, and nothing in between.
  // The height limits keep them out of deeper water.
  const float what = chance.Between(0, 1);
  if (place.y > -0.12f && what < 0.3f) Pebble(build, place, ground, chance);
  if (what > 0.985f && place.y > -0.1f) Starfish(build, place, ground, chance);
}

}  // namespace

Vector3 Ground::NormalAt(Vector2 place) const {
  constexpr float kStep = 0.25f;
  const auto slope = [&](Vector2 way) {
    // Compares heights 0.25 m to both sides: a rise of 0.1 over that half metre is a slope of 0.2.
    // At the rim this asks beyond the bounds, so `look` must answer there too.
    return (look(place + way * kStep).height - look(place - way * kStep).height) / (2 * kStep);
  };
  return glm::normalize(Vector3(-slope({1, 0}), 1, -slope({0, 1})));
}

std::vector<Ground> MakeGrounds() {
  const auto isle = [](float size, Vector2 hill, float height) {
    // Captured by value, because the function is kept in the list after these parameters are gone.
    return [=](Vector2 place) { return Isle(place, size, hill, height); };
  };
  const auto beach = [](float dunes) { return [=](Vector2 place) { return Beach(place, dunes); }; };
  // The floors must fit the rooms in furniture.cpp: Home spans -7 to 7 and -9 to 5, like the walls
  // of Room, and Guild is as wide as Hall.
  return {
      {"Town", "town_ground", {-24, -32}, {24, 12}, 18, Town, Green, 700},
      {"Beach", "beach_ground", {-34, -10}, {34, 15}, 16, beach(5), Shores, 1000},
      {"Beach_Battle", "battle_ground", {-26, -9}, {26, 15}, 14, beach(9), Shores, 450},
      {"Isle", "isle_ground", {-20, -20}, {20, 20}, 16, isle(30, {5, 6}, 2.4f), Shores, 750},
      {"Coast", "coast_harbour", {-20, -20}, {20, 20}, 9, isle(30, {-8, 5}, 1.6f), Green, 0},
      {"Coast", "coast_beach", {-20, -20}, {20, 20}, 9, isle(27, {-3, 5}, 1.5f), Green, 0},
      {"Coast", "coast_isle", {-20, -20}, {20, 20}, 9, isle(29, {5, 4}, 3.2f), Green, 0},
      {"Home", "home_floor", {-7, -9}, {7, 5}, 26, Boards, nullptr, 0},
      {"Guild", "guild_floor", {-10, -11}, {10, 5}, 22, Boards, nullptr, 0},
  };
}

}  // namespace scenery
