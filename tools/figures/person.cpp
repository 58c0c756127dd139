/*
 * Builds a whole figure from the description of a person: bones, sockets, a body surface, a
 * separate face patch with two drawings, and the moves. The steps of Builder share its fields:
 * AddBones sets the head's middle and the top from which later steps measure, and AddCoat stores
 * the rings on which OnCoat lays buttons and apron. Limbs are shaped on the right and mirrored.
 * Places on the body scale with height and girth, while the head keeps one size and has its own
 * coordinates, an angle and a height.
 */
#include "tools/figures/person.h"

#include <cmath>

#include "tools/figures/face.h"
#include "tools/figures/person_moves.h"

namespace figures {

namespace {

constexpr float kArmRaise = 35;  // in which the arms are shaped

// Rises from 0 to 1 with level ends; halfway it gives 0.5. The limits must differ but may be
// swapped: with 0.2 and -0.6 the result grows as the value falls, and stays 1 below -0.6.
float Smooth(float from, float to, float value) {
  const float t = std::clamp((value - from) / (to - from), 0.0f, 1.0f);
  return t * t * (3 - 2 * t);
}

/// Builds one person: the bones first, then the surface around them.
class Builder {
 public:
  explicit Builder(const Person& person) : person_(person) {}

  // The order matters. The Sculpture is made from the bones, and AddBones also sets the head_ and
  // top_ that sockets, head and size rely on. MovesOf comes last, so that it gets the finished
  // figure. To be called once, since a second call would add the bones again.
  Figure Build() {
    figure_.name = person_.name;
    figure_.head = "Bip01 Head";
    AddBones();
    AddSockets();
    std::vector<engine::Mesh::Bone> bones;
    for (const Bone& bone : figure_.bones) bones.push_back({bone.name, bone.position, bone.turn});
    figure_.body = Sculpture(bones);
    AddLegs();
    AddCoat();
    AddArms();
    AddHead();
    if (person_.style == Person::Style::Girl)
      AddGirlsHair();
    else
      AddBeardAndCap();
    AddFace();
    figure_.size = {0.55f * person_.girth, top_ + 0.04f, 0.45f * person_.girth};
    figure_.shadow = 0.75f * person_.girth;
    figure_.moves = MovesOf(figure_);
    return figure_;
  }

 private:
  /// A place on the body as it is for somebody of usual height and girth.
  Vector3 At(float x, float y, float z = 0) const { return {x * person_.girth, y * person_.height, z * person_.girth}; }
  float Wide(float radius) const { return radius * person_.girth; }

  // Positions are measured from the figure's origin and not from the parent: the head's 0.985 is a
  // height above the ground, although its parent is Spine1. Parents are added before their
  // children.
  void AddBones() {
    const auto add = [&](std::string name, std::string parent, Vector3 position, Vector3 turn = {0, 0, 0}) {
      figure_.bones.push_back({std::move(name), std::move(parent), position, turn});
    };
    add("Bip01", "", {0, 0, 0});
    add("Bip01 Pelvis", "Bip01", At(0, 0.60f));
    add("Bip01 Spine", "Bip01 Pelvis", At(0, 0.70f));
    add("Bip01 Spine1", "Bip01 Spine", At(0, 0.82f));
    add("Bip01 Head", "Bip01 Spine1", At(0, 0.985f));
    // These offsets are not scaled, unlike the neck they start from. With a height of 1 the head's
    // middle is at 1.17 and top_ at 1.36.
    head_ = At(0, 0.985f) + Vector3(0, 0.185f, 0.012f);
    top_ = head_.y + 0.19f;
    add("Tail", "Bip01 Head", head_ + Vector3(0, 0.1f, -0.17f));
    for (const float side : {1.0f, -1.0f}) {
      const std::string which = side > 0 ? "R" : "L";
      // Right is towards +x. The arm bones are turned by the same angle at which AlongArm lays out
      // the sleeve, so bones and surface agree; the left side has x and turn reversed.
      const Vector3 turn{0, 0, side * kArmRaise}, mirrored{side, 1, 1};
      add("Arm" + which, "Bip01 Spine1", Shoulder() * mirrored, turn);
      add("Forearm" + which, "Arm" + which, AlongArm(0.165f) * mirrored, turn);
      add("Hand" + which, "Forearm" + which, AlongArm(0.30f) * mirrored, turn);
      add("Leg" + which, "Bip01 Pelvis", At(side * 0.078f, 0.575f));
      add("Shin" + which, "Leg" + which, At(side * 0.08f, 0.32f, 0.01f));
      add("Foot" + which, "Shin" + which, At(side * 0.08f, 0.075f));
    }
  }

  void AddSockets() {
    const Vector3 hand = AlongArm(0.36f), left = hand * Vector3(-1, 1, 1);
    figure_.sockets = {{"Socket_Head", "Bip01 Head", head_ + Vector3(0, 0.19f, 0)},
                       {"Socket_Cast", "Bip01 Spine1", At(0, 0.85f, 0.35f)},
                       {"Socket_001", "HandR", hand},
                       {"Socket_002", "HandL", left},
                       {"Socket_003", "Bip01 Spine1", At(0, 0.88f, -0.16f)},
                       {"Name_01", "Bip01", {0, top_ + 0.2f, 0}},
                       {"RootBuff", "", {0, top_ + 0.15f, 0}},
                       {"SAlarm", "", {0, top_ + 0.35f, 0}}};
  }

  Vector3 Shoulder() const { return At(0.12f, 0.925f, -0.005f); }
  // Follows the right arm; the left one is got by negating x. For height and girth 1, a distance
  // of 0.3 leads from (0.12, 0.925) by 0.3 * 0.574 outwards and 0.3 * 0.819 down, to about (0.292,
  // 0.679).
  Vector3 AlongArm(float distance) const {
    const float angle = kArmRaise / engine::kDegrees;
    return Shoulder() + Vector3(std::sin(angle), -std::cos(angle), 0) * distance * person_.height;
  }

  // ---- The body.

  void AddLegs() {
    // What is added after the mark lies on the right and is held by R bones. Mirror makes the left
    // leg of it at the end, so nothing that already spans both sides may come in between.
    const size_t mark = figure_.body.Mark();
    const auto ring = [&](float y, float radius, Color color, Holds holds, float z = 0) {
      return Ring{At(0.08f, y, z), {Wide(radius), Wide(radius * 1.05f)}, color, std::move(holds)};
    };
    // The shares of a ring add up to 1. The knee's halves are used at 0.32, where the shin bone
    // begins, so that the trousers bend there instead of breaking.
    const Holds thigh{{"LegR", 1}}, knee{{"LegR", 0.5f}, {"ShinR", 0.5f}}, shin{{"ShinR", 1}};
    figure_.body.AddTube(
        {ring(0.25f, 0.05f, person_.trousers, shin), ring(0.32f, 0.056f, person_.trousers, knee, 0.006f),
         ring(0.40f, 0.066f, person_.trousers, thigh),
         ring(0.56f, 0.082f, person_.trousers, {{"LegR", 0.6f}, {"Bip01 Pelvis", 0.4f}})},
        8);
    const Holds ankle{{"ShinR", 0.4f}, {"FootR", 0.6f}}, foot{{"FootR", 1}};
    const Color rim = Lighter(person_.boots, 0.18f);
    // Two rings at one height make a flat step: the first pair closes the boot from below, and the
    // pairs at 0.25 and 0.28 give the rim its edges. The trousers begin at 0.25, inside the rim,
    // so that no gap shows.
    figure_.body.AddTube({ring(0.05f, 0, person_.boots, foot), ring(0.05f, 0.052f, person_.boots, foot),
                          ring(0.10f, 0.053f, person_.boots, ankle), ring(0.20f, 0.062f, person_.boots, shin),
                          ring(0.25f, 0.068f, person_.boots, shin), ring(0.25f, 0.072f, rim, shin),
                          ring(0.28f, 0.073f, rim, shin), ring(0.28f, 0.05f, person_.trousers, shin)},
                         8);
    // The shoe, from the heel to the toes; its sole is flat.
    const auto part = [&](float z, float width, float height, float y) {
      // The half height scales like the centre's y, which keeps the sole level for tall people
      // too: 0.045 - 0.045 is 0, and 0.034 - 0.032 is 0.002.
      return Ring{At(0.082f, y, z), {Wide(width), height * person_.height}, person_.boots, foot};
    };
    figure_.body.AddTube(
        {part(-0.062f, 0, 0, 0.045f), part(-0.055f, 0.04f, 0.036f, 0.04f), part(0, 0.052f, 0.045f, 0.045f),
         part(0.06f, 0.058f, 0.04f, 0.04f), part(0.105f, 0.05f, 0.032f, 0.034f), part(0.128f, 0, 0, 0.03f)},
        8);
    figure_.body.Mirror(mark);
  }

  void AddCoat() {
    const bool is_girl = person_.style == Person::Style::Girl;
    const auto ring = [&](float y, float side, float front, Holds holds, float z = 0) {
      return Ring{At(0, y, z), {Wide(side), Wide(front)}, person_.coat, std::move(holds)};
    };
    const Holds pelvis{{"Bip01 Pelvis", 1}}, belly{{"Bip01 Spine", 1}}, chest{{"Bip01 Spine1", 1}};
    const Holds waist{{"Bip01 Pelvis", 0.5f}, {"Bip01 Spine", 0.5f}};
    const Holds ribs{{"Bip01 Spine", 0.4f}, {"Bip01 Spine1", 0.6f}};
    // In both coats the first ring is tucked up inside and the second is the hem, the lowest. From
    // the hem on the heights must climb, because OnCoat searches them from the third ring upwards.
    if (is_girl) {
      coat_ = {
          ring(0.50f, 0.13f, 0.11f, pelvis),  ring(0.435f, 0.198f, 0.168f, pelvis), ring(0.45f, 0.206f, 0.175f, pelvis),
          ring(0.56f, 0.172f, 0.15f, pelvis), ring(0.67f, 0.144f, 0.123f, waist),   ring(0.78f, 0.14f, 0.118f, belly),
          ring(0.88f, 0.147f, 0.114f, ribs),  ring(0.945f, 0.136f, 0.095f, chest),  ring(1.0f, 0.06f, 0.06f, chest)};
    } else {
      coat_ = {ring(0.56f, 0.12f, 0.11f, pelvis),
               ring(0.505f, 0.166f, 0.148f, pelvis),
               ring(0.52f, 0.172f, 0.154f, pelvis),
               ring(0.64f, 0.174f, 0.164f, pelvis, 0.01f),
               ring(0.75f, 0.168f, 0.156f, waist, 0.012f),
               ring(0.86f, 0.158f, 0.132f, ribs, 0.006f),
               ring(0.94f, 0.13f, 0.1f, chest),
               ring(1.0f, 0.06f, 0.06f, chest)};
    }
    const size_t mark = figure_.body.Mark();
    figure_.body.AddTube(coat_, 12);
    if (!is_girl) AddApron();
    // Coat and apron are in by now, so both follow the legs. Buttons and scarf are added later and
    // are not touched by this.
    SwingWithLegs(mark);
    for (const float y : {0.60f, 0.71f, 0.82f}) {
      if (!is_girl) break;
      const Sculpture::Point button = OnCoat(0, y, 1);
      figure_.body.AddBall(button.position, Vector3(0.016f, 0.016f, 0.01f), Lighter(person_.trim, 0.12f), button.holds,
                           6);
    }
    AddScarf(chest);
  }

  void SwingWithLegs(size_t mark) { figure_.body.SwingWithLegs(mark, At(0, 0.61f).y, At(0, 0.45f).y, 0.72f); }

  /// A point that moves as the coat does there, by the angle from the front. Below the hem it hangs down.
  Sculpture::Point OnCoat(float degrees, float y, float grow) const {
    const float height = At(0, y).y, angle = degrees / engine::kDegrees;
    // Begins above the hem, past the tucked ring. The height must not exceed that of the last
    // ring, 1.0, or the search runs off the end.
    size_t above = 2;
    while (coat_[above].center.y < height) ++above;
    const Ring &low = coat_[above - 1], &high = coat_[above];
    // On the smith's coat 0.70 lies between the rings at 0.64 and 0.75, which gives 0.06 / 0.11,
    // about 0.55. At 0.41, below his hem at 0.505, the part would be negative; held at 0 it keeps
    // the hem's width, and the cloth falls straight.
    const float part = std::max(0.0f, (height - low.center.y) / (high.center.y - low.center.y));
    const Vector2 radius = engine::Lerp(low.radius, high.radius, part) * grow;
    // 0 degrees point to the front, +z, and 90 degrees to the right, +x.
    Sculpture::Point point{{std::sin(angle) * radius.x, height,
                            engine::Lerp(low.center.z, high.center.z, part) + std::cos(angle) * radius.y}};
    for (const auto& [bone, share] : low.holds) point.holds.emplace_back(bone, share * (1 - part));
    for (const auto& [bone, share] : high.holds) point.holds.emplace_back(bone, share * part);
    return point;
  }

  /// Of leather, with a pocket.
  void AddApron() {
    const Color leather{0.60f, 0.42f, 0.29f, 1}, dark = Lighter(leather, -0.22f);
    struct Row {
      float y, half;  // degrees to both sides
    };
    const auto add = [&](const std::vector<Row>& rows, float grow, Color color) {
      // The belt reaches 180 degrees to both sides and needs more columns. The first row decides
      // for the whole sheet, so that its rows have equally many points.
      const int columns = rows[0].half > 90 ? 16 : 8;
      std::vector<std::vector<Sculpture::Point>> sheet;
      for (const Row& row : rows) {
        auto& points = sheet.emplace_back();
        for (int i = 0; i <= columns; ++i) {
          // From right to left: 60 degrees in 8 columns give 60, 45, 30 and so on to -60. The
          // other sheets of this builder also run this way, and from the bottom row up; new ones
          // should keep to that.
          const float degrees = row.half * (1 - 2.0f * i / columns);
          points.push_back(OnCoat(degrees, row.y, grow));
          points.back().color = color;
        }
      }
      figure_.body.AddSheet(sheet);
    };
    // The factors stack the layers: skirt 1.05, bib 1.06, pocket 1.09, belt 1.1. The belt, from
    // 0.735 to 0.765, covers the joint of skirt and bib at 0.75.
    add({{0.41f, 56}, {0.52f, 60}, {0.64f, 62}, {0.75f, 60}}, 1.05f, leather);
    add({{0.75f, 40}, {0.86f, 34}, {0.925f, 30}}, 1.06f, leather);
    add({{0.57f, 24}, {0.655f, 24}}, 1.09f, dark);
    add({{0.735f, 180}, {0.765f, 180}}, 1.1f, dark);
    // A fresh mark, so that the strap is mirrored but not the sheets, which already reach both
    // sides.
    const size_t mark = figure_.body.Mark();
    const Holds chest{{"Bip01 Spine1", 1}};
    const auto strap = [&](Vector3 place) { return Ring{place, {0.014f, 0.008f}, dark, chest}; };
    figure_.body.AddTube({strap(OnCoat(26, 0.9f, 1.05f).position), strap(OnCoat(28, 0.94f, 1.06f).position),
                          strap(At(0.062f, 0.985f, 0.05f)), strap(At(0.055f, 0.985f, -0.05f))},
                         5);
    figure_.body.Mirror(mark);
  }

  /// Around the neck, with one end hanging down where no apron is in the way.
  void AddScarf(const Holds& chest) {
    const Color wool = person_.trim, shade = Lighter(wool, -0.1f);
    const auto ring = [&](float y, float side, float front, Color color) {
      return Ring{At(0, y, 0.006f), {Wide(side), Wide(front)}, color, chest};
    };
    figure_.body.AddTube(
        {ring(0.95f, 0.07f, 0.06f, shade), ring(0.945f, 0.108f, 0.1f, wool), ring(0.975f, 0.122f, 0.115f, wool),
         ring(1.003f, 0.1f, 0.096f, wool), ring(1.0f, 0.06f, 0.06f, shade)},
        12);
    if (person_.style != Person::Style::Girl) return;
    constexpr float front = 0.118f;
    const auto cut = [&](float y, float z, float wide) {
      return Ring{At(-0.052f - 0.1f * (0.96f - y), y, z), {wide, 0.011f}, y < 0.79f ? shade : wool, chest};
    };
    figure_.body.AddTube(
        {cut(0.77f, front + 0.012f, 0), cut(0.772f, front + 0.012f, 0.036f), cut(0.79f, front + 0.012f, 0.037f),
         cut(0.795f, front + 0.012f, 0.037f), cut(0.88f, front + 0.004f, 0.034f), cut(0.965f, 0.1f, 0.026f)},
        6);
  }

  void AddArms() {
    const size_t mark = figure_.body.Mark();
    const auto ring = [&](float distance, float radius, Color color, Holds holds) {
      return Ring{AlongArm(distance), {Wide(radius), Wide(radius)}, color, std::move(holds)};
    };
    const Holds shoulder{{"ArmR", 0.55f}, {"Bip01 Spine1", 0.45f}}, arm{{"ArmR", 1}};
    const Holds elbow{{"ArmR", 0.5f}, {"ForearmR", 0.5f}}, forearm{{"ForearmR", 1}}, hand{{"HandR", 1}};
    const Color coat = person_.coat, cuff = Lighter(coat, -0.14f);
    // The sleeve begins at -0.045, inside the body, and its first two rings are partly held by the
    // chest, so that a raised arm does not part from the coat.
    std::vector<Ring> sleeve{ring(-0.045f, 0.035f, coat, shoulder), ring(-0.01f, 0.058f, coat, shoulder),
                             ring(0.07f, 0.054f, coat, arm)};
    const auto add = [&](std::initializer_list<Ring> rings) { sleeve.insert(sleeve.end(), rings); };
    if (person_.style == Person::Style::Girl) {
      add({ring(0.165f, 0.047f, coat, elbow), ring(0.262f, 0.047f, coat, forearm), ring(0.262f, 0.05f, cuff, forearm),
           ring(0.29f, 0.05f, cuff, forearm), ring(0.293f, 0.028f, cuff, forearm)});
    } else {  // rolled up
      const Color skin = person_.skin;
      add({ring(0.125f, 0.051f, coat, arm), ring(0.125f, 0.056f, cuff, arm), ring(0.155f, 0.055f, cuff, elbow),
           ring(0.157f, 0.04f, skin, elbow), ring(0.21f, 0.043f, skin, forearm), ring(0.29f, 0.034f, skin, forearm),
           ring(0.31f, 0.03f, skin, hand)});
    }
    figure_.body.AddTube(sleeve, 8);
    const Vector3 palm = AlongArm(0.33f);
    figure_.body.AddBall(palm, {0.04f, 0.054f, 0.046f}, person_.skin, hand, 8);
    figure_.body.AddBall(palm + Vector3(-0.014f, 0.008f, 0.038f), {0.017f, 0.028f, 0.02f}, person_.skin, hand, 6);
    figure_.body.Mirror(mark);
  }

  // ---- The head. Places on it go by the angle from the front, and by the height from chin (-1) to crown (1).

  static float HeadWidth(float height) {
    // A power above 2 is fuller than a ball: at -0.5 the width is 0.93 and at 0.5 it is 0.89,
    // where a ball would have 0.87. At 1 and beyond the width is 0.
    const float power = height < 0 ? 2.9f : 2.3f;  // with round cheeks
    return std::sqrt(std::max(0.0f, 1 - std::pow(std::abs(height), power)));
  }

  Vector3 OnHead(float degrees, float height, float grow = 1) const {
    // A larger `grow` moves the place outwards and, above the middle, also upwards. Below the
    // middle the height stays, so a wider shell does not sink.
    const float angle = degrees / engine::kDegrees, wide = HeadWidth(height) * grow;
    return head_ + Vector3(std::sin(angle) * 0.178f * wide, height * 0.182f * (height > 0 ? grow : 1),
                           std::cos(angle) * 0.168f * wide);
  }

  void AddHead() {
    const Holds head{{"Bip01 Head", 1}};
    std::vector<Ring> rings;
    constexpr int kRows = 9;  // the last ones lie under the hair
    // The rows go from the chin, where the width of 0 closes the tube, up to -cos(120 degrees) =
    // 0.5. Above that the skin is open, so hair and cap have to begin below 0.5 all around.
    for (int i = 0; i <= kRows - 3; ++i) {
      const float height = -std::cos(static_cast<float>(M_PI) * i / kRows), wide = HeadWidth(height);
      rings.push_back({head_ + Vector3(0, height * 0.182f, 0), {0.178f * wide, 0.168f * wide}, person_.skin, head});
    }
    figure_.body.AddTube(rings, 14);
    const float nose = person_.style == Person::Style::Girl ? 1 : 1.5f;
    figure_.body.AddBall(OnHead(0, -0.17f, 0.985f), Vector3(0.02f, 0.015f, 0.017f) * nose,
                         Lighter(person_.skin, -0.06f), head, 6);
  }

  /// A shell around the head, open where `bottom` says so, that ends on the skin.
  void AddShell(Color color, int rows, float top, const std::function<float(float degrees)>& bottom,
                const std::function<float(float degrees, float height)>& grow) {
    constexpr int kColumns = 18;
    std::vector<std::vector<Sculpture::Point>> sheet(rows + 2);
    for (int j = 0; j <= kColumns; ++j) {
      const float degrees = 180 - 360.0f * j / kColumns, start = bottom(degrees);
      // The lowest row is an edge tucked under the skin, at 0.96 of its width, so that no gap is
      // seen between head and shell. It is why the sheet has one row more than the climb needs.
      sheet[0].push_back({OnHead(degrees, start + 0.02f, 0.96f), Lighter(color, -0.1f)});
      for (int i = 0; i <= rows; ++i) {
        const float part = static_cast<float>(i) / rows;
        // The sine brings the rows closer together towards the top, where the head curves in: with
        // 4 rows from 0.36 to 1, the second step is already at 0.81.
        const float height = start + (top - start) * std::sin(part * static_cast<float>(M_PI) / 2);
        // Kept just below 1, where the width would be 0, so that the last row remains a narrow
        // ring instead of a single point.
        sheet[i + 1].push_back({OnHead(degrees, std::min(height, 0.999f), grow(degrees, height)), color});
      }
    }
    figure_.body.AddSheet(sheet, {{"Bip01 Head", 1}});
  }

  void AddGirlsHair() {
    const auto bottom = [](float degrees) {
      const float side = std::abs(degrees + 8);  // the parting is on her left
      // The hairline is 0.44 at the parting, 0.32 about 50 degrees away from it, -0.60 from 82
      // degrees on and -0.66 at the back. So it frames the forehead and then falls beside the
      // face.
      return 0.44f - 0.12f * Smooth(10, 48, side) - 0.92f * Smooth(50, 82, side) - 0.06f * Smooth(100, 180, side);
    };
    AddShell(person_.hair, 5, 1, bottom, [](float degrees, float height) {
      return 1.08f + 0.05f * Smooth(0.2f, -0.6f, height) * Smooth(40, 90, std::abs(degrees));
    });
    // The same offset as that of the Tail bone in AddBones. The two have to change together, or
    // the hair swings around a point outside its root.
    const Vector3 root = head_ + Vector3(0, 0.1f, -0.17f);
    const Holds tail{{"Tail", 1}}, head{{"Bip01 Head", 0.5f}, {"Tail", 0.5f}};
    const auto lock = [&](float y, float z, float radius, Color color, const Holds& holds) {
      return Ring{root + Vector3(0, y, z), {radius, radius}, color, holds};
    };
    figure_.body.AddTube(
        {lock(0.01f, 0.01f, 0.035f, person_.trim, head), lock(0.01f, -0.015f, 0.037f, person_.trim, head),
         lock(0.01f, -0.015f, 0.03f, person_.hair, head), lock(-0.03f, -0.065f, 0.05f, person_.hair, tail),
         lock(-0.12f, -0.085f, 0.048f, person_.hair, tail), lock(-0.2f, -0.07f, 0.025f, person_.hair, tail),
         lock(-0.225f, -0.06f, 0, person_.hair, tail)},
        8);
  }

  void AddBeardAndCap() {
    const Color wool = person_.trim, white = person_.hair;
    AddShell(
        wool, 4, 1, [](float) { return 0.36f; },
        [](float, float height) { return 1.06f + 0.05f * Smooth(0.6f, 1, height); });
    const Holds head{{"Bip01 Head", 1}};
    // The white hair narrows from 1.07 to 1.03 at its upper end, 0.45, and so slips under the cap,
    // which is 1.06 wide there and reaches down to 0.36.
    AddShell(
        white, 3, 0.45f, [](float degrees) { return 0.3f - 1.0f * Smooth(92, 112, std::abs(degrees)); },
        [](float, float height) { return 1.07f - 0.04f * Smooth(0.2f, 0.45f, height); });
    for (const float side : {94.0f, -94.0f}) {
      figure_.body.AddBall(OnHead(side, -0.06f), {0.022f, 0.036f, 0.028f}, person_.skin, head, 6);
    }
    const auto band = [&](float height, float grow) {
      const float wide = HeadWidth(height) * grow;
      return Ring{head_ + Vector3(0, height * 0.182f, 0), {0.178f * wide, 0.168f * wide}, Lighter(wool, 0.12f), head};
    };
    figure_.body.AddTube({band(0.3f, 1), band(0.3f, 1.11f), band(0.55f, 1.15f), band(0.56f, 1.04f)}, 14);
    // Held by Tail, which on the girl carries the hair, so the same moves swing this ball on the
    // cap.
    figure_.body.AddBall(head_ + Vector3(0, 0.225f, 0), {0.042f, 0.038f, 0.042f}, Lighter(wool, 0.12f), {{"Tail", 1}},
                         8);

    // The beard leaves the mouth free and ends in a point; side whiskers lead up under the cap.
    std::vector<std::vector<Sculpture::Point>> sheet(6);
    constexpr int kColumns = 12;
    for (int j = 0; j <= kColumns; ++j) {
      const float degrees = 96 - 192.0f * j / kColumns, side = std::abs(degrees);
      // The upper edge is at -0.42 in front and rises to 0.24 at 92 degrees; `middle` is 1 in
      // front and 0 from 70 degrees on, which draws the point out at the chin alone.
      const float top = -0.42f + 0.66f * Smooth(34, 92, side), middle = 1 - Smooth(0, 70, side);
      sheet[5].push_back({OnHead(degrees, top, 0.98f), white});
      sheet[4].push_back({OnHead(degrees, top - 0.04f, 1.06f), white});
      const Vector3 cheek = OnHead(degrees, std::min(top - 0.2f, -0.6f), 1.12f);
      sheet[3].push_back({cheek + Vector3(0, 0, 0.012f * middle), white});
      const Vector3 jaw = OnHead(degrees, -0.86f, 1.22f);
      sheet[2].push_back({jaw + Vector3(0, -0.03f * middle, 0.01f), white});
      sheet[1].push_back(
          {OnHead(degrees, -0.93f, 0.95f) + Vector3(0, -0.075f * middle - 0.005f, 0.012f), Lighter(white, -0.05f)});
      sheet[0].push_back({OnHead(degrees, -0.9f, 0.3f), Lighter(white, -0.12f)});
    }
    figure_.body.AddSheet(sheet, head);
    for (const float side : {1.0f, -1.0f}) {
      // Each half starts 3 degrees beyond the middle, so that the two overlap under the nose.
      const auto hair = [&](float out, float y, float radius) {
        return Ring{OnHead(side * out, y, 1.07f), {radius, radius}, white, head};
      };
      figure_.body.AddTube({hair(-3, -0.27f, 0), hair(2, -0.27f, 0.018f), hair(12, -0.3f, 0.02f),
                            hair(24, -0.36f, 0.013f), hair(32, -0.4f, 0)},
                           6);
    }
  }

  void AddFace() {
    constexpr int kColumns = 6, kRows = 5;
    constexpr float kWide = 46, kLow = -0.68f, kHigh = 0.36f;
    const Vector3 bone = figure_.Find(figure_.head).position;
    std::vector<std::vector<Sculpture::Point>> sheet(kRows + 1);
    for (int i = 0; i <= kRows; ++i) {
      for (int j = 0; j <= kColumns; ++j) {
        const float right = static_cast<float>(j) / kColumns, up = static_cast<float>(i) / kRows;
        const Vector3 point = OnHead(kWide - 2 * kWide * right, kLow + (kHigh - kLow) * up, 1.012f);
        // Measured from the head bone, unlike the points of the body. The picture's left edge, 0,
        // is at the person's right, 46 degrees, and 0 upwards is the low edge at -0.68. The factor
        // 1.012 keeps the patch just off the skin.
        sheet[i].push_back({point - bone, {}, {right, up}});
      }
    }
    figure_.face.AddSheet(sheet, {});
    FaceLook look{.brows = person_.hair, .skin = person_.skin};
    look.is_old = person_.style == Person::Style::Smith;
    figure_.normal = DrawFace(look);
    look.smiles = true;
    figure_.smile = DrawFace(look);
  }

  // Borrowed, not copied: the person has to outlive the builder, as it does in MakePerson.
  const Person& person_;
  Figure figure_;
  std::vector<Ring> coat_;
  Vector3 head_{0, 0, 0};  // its middle
  float top_ = 0;
};

}  // namespace

Figure MakePerson(const Person& person) { return Builder(person).Build(); }

}  // namespace figures
