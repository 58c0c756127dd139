/*
 * Builds a mesh out of tubes, balls and sheets and writes it as JSON text. Each shape appends its
 * vertices, joins them through AddTriangle, which also gathers normals, and ends with Smooth over
 * its own vertices. Mirror, SwingWithLegs and Grow then change what is already there, the first
 * two from a given vertex onwards. Bones are named in the holds until Write turns the names into
 * indices.
 */
#include "tools/figures/sculpture.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <map>
#include <tuple>

namespace figures {

void Sculpture::AddTriangle(size_t a, size_t b, size_t c) {
  const Vector3 &at = vertices_[a].position, &bt = vertices_[b].position, &ct = vertices_[c].position;
  // The cross product is left unnormalized, so larger triangles weigh more in the shared normal.
  // Triangles without area, as at the tip of a ball, are dropped. The order of the corners decides
  // which side the normal faces.
  const Vector3 across = glm::cross(bt - at, ct - at);
  if (glm::length(across) < 1e-8f) return;
  for (size_t corner : {a, b, c}) {
    triangles_.push_back(corner);
    vertices_[corner].normal += across;
  }
}

/// One normal for all that stands at the same place, so that the seams of a part don't show.
void Sculpture::Smooth(size_t since) {
  std::map<std::tuple<int, int, int>, Vector3> normals;
  // Positions are rounded to 1/10000, so 0.12341 and 0.12344 share a cell. Only vertices from
  // since on take part, which keeps the edges towards earlier parts sharp.
  const auto place = [](const Vertex& vertex) {
    const glm::ivec3 cell(glm::round(vertex.position * 1e4f));
    return std::tuple(cell.x, cell.y, cell.z);
  };
  for (size_t i = since; i < vertices_.size(); ++i) normals[place(vertices_[i])] += vertices_[i].normal;
  for (size_t i = since; i < vertices_.size(); ++i) {
    vertices_[i].normal = engine::Normalized(normals[place(vertices_[i])]);
  }
}

void Sculpture::AddTube(const std::vector<Ring>& rings, int sides) {
  const size_t first = vertices_.size();
  const Vector3 whole = rings.back().center - rings.front().center;
  for (size_t i = 0; i < rings.size(); ++i) {
    Vector3 along = rings[std::min(i + 1, rings.size() - 1)].center - rings[i > 0 ? i - 1 : 0].center;
    // Without the flip, side would turn round too, and the corners of this ring would no longer
    // line up with those of the ring before.
    if (glm::dot(along, whole) < 0) along = -along;  // a hem that is turned in
    along = glm::length(along) > 1e-5f ? glm::normalize(along) : engine::kUp;
    const Vector3 hint = std::abs(along.z) > 0.9f ? engine::kUp : engine::kForward;
    const Vector3 side = glm::normalize(glm::cross(along, hint)), front = glm::cross(side, along);
    // The last corner repeats the first, so a ring takes sides + 1 vertices. With 8 sides, corner
    // 9 stands above corner 0.
    for (int j = 0; j <= sides; ++j) {
      const float angle = 2 * static_cast<float>(M_PI) * j / sides;
      const Vector3 out = side * (std::sin(angle) * rings[i].radius.x) + front * (std::cos(angle) * rings[i].radius.y);
      vertices_.push_back({rings[i].center + out, {0, 0, 0}, rings[i].color, {0, 0}, rings[i].holds});
    }
    if (i == 0) continue;
    for (int j = 0; j < sides; ++j) {
      const size_t here = first + i * (sides + 1) + j, below = here - sides - 1;
      AddTriangle(below, below + 1, here);
      AddTriangle(below + 1, here + 1, here);
    }
  }
  Smooth(first);
}

void Sculpture::AddBall(Vector3 center, Vector3 radius, Color color, const Holds& holds, int sides) {
  std::vector<Ring> rings;
  const int rows = std::max(3, sides / 2);
  for (int i = 0; i <= rows; ++i) {
    // The end rings get a width of exactly 0, since the sine of a rounded pi would leave a tiny
    // one. Rings run from the bottom up, which makes the normals face outwards.
    const float angle = static_cast<float>(M_PI) * i / rows, wide = i == 0 || i == rows ? 0 : std::sin(angle);
    rings.push_back(
        {center - Vector3(0, std::cos(angle) * radius.y, 0), {wide * radius.x, wide * radius.z}, color, holds});
  }
  AddTube(rings, sides);
}

void Sculpture::AddSheet(const std::vector<std::vector<Point>>& rows, const Holds& holds) {
  // There must be at least one row, and all rows must be as long as the first, because the indices
  // below count in steps of width. Rows that run along +x and stack towards +y face -z.
  const size_t first = vertices_.size(), width = rows[0].size();
  for (size_t i = 0; i < rows.size(); ++i) {
    for (const Point& point : rows[i]) {
      vertices_.push_back(
          {point.position, {0, 0, 0}, point.color, point.uv, point.holds.empty() ? holds : point.holds});
      // One point with a uv other than zero is enough to make Write put out uvs instead of colors
      // for the whole mesh.
      has_texture_ |= point.uv != Vector2(0, 0);
    }
    for (size_t j = 0; i > 0 && j + 1 < width; ++j) {
      const size_t here = first + i * width + j, below = here - width;
      AddTriangle(below, here, below + 1);
      AddTriangle(below + 1, here, here + 1);
    }
  }
  Smooth(first);
}

void Sculpture::Mirror(size_t since) {
  // Both sizes are taken before anything is added, so copies aren't copied again. With since 10
  // and 14 vertices, shift is 4 and triangle 10, 11, 12 gains the twin 14, 16, 15; the swapped
  // corners keep it facing outwards after the reflection.
  const size_t shift = vertices_.size() - since, count = triangles_.size();
  for (size_t i = since; i < since + shift; ++i) {
    Vertex twin = vertices_[i];
    twin.position.x = -twin.position.x;
    twin.normal.x = -twin.normal.x;
    for (auto& [bone, share] : twin.holds) {
      if (bone.ends_with('R')) bone.back() = 'L';
    }
    vertices_.push_back(std::move(twin));
  }
  for (size_t i = 0; i < count; i += 3) {
    if (triangles_[i] < since) continue;
    triangles_.insert(triangles_.end(), {triangles_[i] + shift, triangles_[i + 2] + shift, triangles_[i + 1] + shift});
  }
}

void Sculpture::SwingWithLegs(size_t since, float top, float bottom, float share) {
  // The pull of the legs grows from nothing at top to share at bottom, and the old holds shrink by
  // as much, so the sum stays the same. Halfway down with share 0.8, part is 0.4; at x 0.05 LegR
  // gets 0.3 and LegL 0.1. Call this after Mirror, which renames LegR but leaves LegL, so that a
  // twin would hang on LegL twice.
  for (size_t i = since; i < vertices_.size(); ++i) {
    Vertex& vertex = vertices_[i];
    const float part = share * std::clamp((top - vertex.position.y) / (top - bottom), 0.0f, 1.0f);
    if (part <= 0) continue;
    const float right = std::clamp(0.5f + vertex.position.x / 0.2f, 0.0f, 1.0f);
    for (auto& [bone, held] : vertex.holds) held *= 1 - part;
    vertex.holds.emplace_back("LegR", part * right);
    vertex.holds.emplace_back("LegL", part * (1 - right));
  }
}

void Sculpture::Grow(float factor) {
  // Bones scale along with the vertices, or the skin would no longer fit them. Normals don't
  // change under an even scale.
  for (Vertex& vertex : vertices_) vertex.position *= factor;
  for (engine::Mesh::Bone& bone : bones_) bone.position *= factor;
}

std::vector<Vector3> Sculpture::Corners() const {
  std::vector<Vector3> corners;
  for (size_t corner : triangles_) corners.push_back(vertices_[corner].position);
  return corners;
}

// ---- The file.

std::string Short(float value, int digits) {
  // With 3 digits, 1.5 gives "1.5", 2 gives "2", and -0.0004 gives "-0.000", then "-0" and at last
  // "0". Zeros are cut only behind a point, so a whole 10 stays 10.
  char text[32];
  const auto end = std::to_chars(text, text + sizeof(text), value, std::chars_format::fixed, digits).ptr;
  std::string number(text, end);
  if (number.find('.') != number.npos) {
    number.resize(number.find_last_not_of('0') + 1);
    if (number.back() == '.') number.pop_back();
  }
  return number == "-0" ? "0" : number;
}

static std::string Text(Vector3 v, int digits = 3) {
  return "[" + Short(v.x, digits) + ", " + Short(v.y, digits) + ", " + Short(v.z, digits) + "]";
}

static std::string Text(Color color) {
  char text[16];
  // Parts outside 0 to 1 are clamped, and 0.5 becomes 128, or 80 in hex. Alpha is written only
  // when below 1.
  const auto byte = [](float part) { return static_cast<int>(std::lround(std::clamp(part, 0.0f, 1.0f) * 255)); };
  std::snprintf(text, sizeof(text), color.a < 1 ? "\"#%02X%02X%02X%02X\"" : "\"#%02X%02X%02X\"", byte(color.r), byte(color.g),
                byte(color.b), byte(color.a));
  return text;
}

template <class Things, class Write>
static std::string List(const Things& things, Write write) {
  std::string text;
  for (const auto& thing : things) text += (text.empty() ? "" : ", ") + write(thing);
  return "[" + text + "]";
}

std::string Sculpture::Write(bool shines) const {
  const auto number = [&](const std::string& name) {
    // The index is the bone's position in bones_, the same order in which the bones are written
    // below.
    const auto bone = std::ranges::find(bones_, name, &engine::Mesh::Bone::name);
    if (bone == bones_.end()) throw std::runtime_error("there is no bone " + name);
    return std::to_string(bone - bones_.begin());
  };
  // Gives a flat list of index and share in turn, such as [3, 0.6, 5, 0.4]. Shares up to 0.005 are
  // left out, and the others aren't raised to make up for them.
  const auto hold = [&](const Holds& holds) {
    std::string text;
    for (const auto& [bone, share] : holds) {
      if (share > 0.005f) text += (text.empty() ? "" : ", ") + number(bone) + ", " + Short(share, 2);
    }
    return "[" + text + "]";
  };
  std::string text = "{\n";
  text += "\"vertices\": " + List(vertices_, [](const Vertex& vertex) { return Text(vertex.position); }) + ",\n";
  if (!shines)
    text += "\"normals\": " + List(vertices_, [](const Vertex& vertex) { return Text(vertex.normal, 2); }) + ",\n";
  if (has_texture_) {
    text += "\"uvs\": " +
            List(vertices_,
                 [](const Vertex& vertex) { return "[" + Short(vertex.uv.x) + ", " + Short(vertex.uv.y) + "]"; }) +
            ",\n";
  } else {
    text += "\"colors\": " + List(vertices_, [](const Vertex& vertex) { return Text(vertex.color); }) + ",\n";
  }
  text += "\"parts\": [" + List(triangles_, [](size_t corner) { return std::to_string(corner); }) + "]";
  if (!bones_.empty()) {
    text += ",\n\"bones\": " + List(bones_, [](const engine::Mesh::Bone& bone) {
              const std::string turn = bone.rotation == engine::kZero ? "" : ", \"rotation\": " + Text(bone.rotation);
              return "{ \"name\": \"" + bone.name + "\", \"position\": " + Text(bone.position) + turn + " }";
            });
    text += ",\n\"weights\": " + List(vertices_, [&](const Vertex& vertex) { return hold(vertex.holds); });
  }
  return text + "\n}\n";
}

}  // namespace figures
