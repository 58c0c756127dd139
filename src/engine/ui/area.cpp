/*
 * Works out where an object stands and how large its rectangle is from anchors, pivot, anchored
 * position and size delta, all relative to the parent's rectangle. The setters store their values
 * and call Arrange, which moves the object, stores the new rectangle and goes on to the children
 * if it differs. When the object is moved directly, LocalPositionWasSet does the reverse and
 * derives the anchored position. The rest projects pixels onto the rectangle's plane and collects
 * corners into boxes.
 */
#include "engine/ui/area.h"

#include "engine/object/scene_object.h"
#include "engine/render/camera.h"
#include "engine/type/type_of.h"
#include "engine/ui/canvases.h"
#include "engine/ui/graphics/graphic.h"
#include "engine/ui/layout/layout.h"

namespace engine {

Area::~Area() {
  if (is_marked_) The<Layout>().Forget(*this);
}

Area& Area::On(SceneObject& object) {
  Area* area = Of(object);
  return area ? *area : object.Add<Area>();
}

// Looks at the direct parent only. An object without an area in between cuts the chain, and the
// area below it then counts from an empty rectangle.
Area* Area::Outer() const {
  SceneObject* parent = object().Parent();
  return parent ? Of(*parent) : nullptr;
}

static Vector2 Blend(Vector2 from, Vector2 to, Vector2 part) { return from + (to - from) * part; }

// With a parent rectangle of {-400, -300, 800, 600}, anchors (0, 0) and (1, 0) and a pivot of
// (0.5, 0.5), the blend is (0.5, 0) and the point (0, -300), the middle of the lower edge.
Vector2 Area::AnchorPoint() const {
  Rect within = Outer() ? Outer()->rect_ : Rect();
  return Vector2(within.x, within.y) + Blend(anchor_min_, anchor_max_, pivot_) * Vector2(within.width, within.height);
}

void Area::Arrange() {
  // Values set before it is attached are only stored; Attached applies them.
  if (!is_attached_) return;
  Vector3 local = object().LocalPosition();
  Vector2 place = AnchorPoint() + anchored_position_;
  if (place != Vector2(local)) Move(object(), {place, local.z});

  Vector2 outer = Outer() ? Outer()->Size() : Vector2(0);
  // In a parent 800 wide, anchors 0 and 1 with a delta of -20 give 780. Where the anchors
  // coincide, the delta is the size.
  Vector2 size = (anchor_max_ - anchor_min_) * outer + size_delta_;
  // The object's origin is the pivot, so a width of 100 with a pivot of 0.5 starts at -50.
  Rect rect{-pivot_.x * size.x, -pivot_.y * size.y, size.x, size.y};
  // A mere move ends here, because the children stand relative to the object and come along.
  if (rect == rect_) return;
  // Stored before the children are arranged, since they read it through Outer().
  rect_ = rect;
  if (parts.graphic) parts.graphic->Redraw();
  if (parts.mask) The<Canvases>().ChangeAll();
  ArrangeChildren();
  The<Layout>().Mark(*this);
}

void Area::ArrangeChildren() {
  for (int i = 0; i < object().ChildCount(); ++i) {
    if (Area* inner = Of(object().Child(i))) inner->Arrange();
  }
}

void Area::Attached(bool is_copy) {
  // A second area on the object stays unattached, so its Arrange and Detached do nothing.
  if (Of(object())) return;  // one is enough
  Join(object(), this);
  is_attached_ = true;
  // Comes before Arrange, which would otherwise move the object to where the default anchored
  // position puts it. A copy already brings its own.
  if (!is_copy) LocalPositionWasSet();  // stays where it stands
  Arrange();
  // Needed besides Arrange, which returns early when the rectangle equals the default one.
  if (!is_copy) ArrangeChildren();  // which had no rectangle around them
}

void Area::Detached() {
  if (!is_attached_) return;
  Join(object(), nullptr);
  is_attached_ = false;
  // The children no longer find an outer area and count from an empty rectangle.
  ArrangeChildren();
  The<Canvases>().Change();
}

// Solves the sum in Arrange for the anchored position; the size stays.
void Area::LocalPositionWasSet() { anchored_position_ = Vector2(object().LocalPosition()) - AnchorPoint(); }

void Area::ChildrenWereChanged() {
  The<Canvases>().Change();
  The<Layout>().Mark(*this);
}

void Area::TurnedOn() { The<Layout>().Mark(*this); }

void Area::TurnedOff() {
  if (Outer()) The<Layout>().Mark(*Outer());
}

// Position and delta keep their numbers, so the rectangle may change: with a delta of 100 in a
// parent 800 wide, going from anchors 0.5 and 0.5 to 0 and 1 widens it from 100 to 900.
void Area::SetAnchors(Vector2 min, Vector2 max) {
  anchor_min_ = min;
  anchor_max_ = max;
  Arrange();
}

void Area::SetPivot(Vector2 pivot) {
  pivot_ = pivot;
  Arrange();
}

void Area::SetAnchoredPosition(Vector2 position) {
  anchored_position_ = position;
  Arrange();
}

void Area::SetSizeDelta(Vector2 delta) {
  size_delta_ = delta;
  Arrange();
}

Vector3 Area::AnchoredPosition3D() const { return {anchored_position_, object().LocalPosition().z}; }

void Area::SetAnchoredPosition3D(Vector3 position) {
  Vector3 local = object().LocalPosition();
  // Only z changes here. Arrange then reads it back from the object and keeps it while x and y
  // follow.
  Move(object(), {local.x, local.y, position.z});
  SetAnchoredPosition(position);
}

void Area::SetOffsets(Vector2 min, Vector2 max) {
  // The delta comes first, as the next line needs it. Offsets of 10 and -10 with a pivot of 0.5
  // give a delta of -20 and a position of 10 - 10 = 0.
  size_delta_ = max - min;
  anchored_position_ = min + size_delta_ * pivot_;
  Arrange();
}

void Area::SetSize(Vector2 size) {
  // The part of the size that the anchors already give; the delta makes up the rest.
  Vector2 stretched = (anchor_max_ - anchor_min_) * (Outer() ? Outer()->Size() : Vector2(0));
  SetSizeDelta(size - stretched);
}

void Area::SetInset(Edge edge, float inset, float size) {
  int axis = edge == Edge::Left || edge == Edge::Right ? kHorizontal : kVertical;
  bool is_far = edge == Edge::Right || edge == Edge::Top;
  // Both anchors lie on the edge, 0 for left or bottom and 1 for right or top, so the size no
  // longer stretches on this axis. The other axis is left alone.
  anchor_min_[axis] = anchor_max_[axis] = is_far;
  size_delta_[axis] = size;
  // To the right edge with inset 10, size 100 and pivot 0.5 this is -10 - 50 = -60, which leaves
  // the right side 10 within the parent.
  anchored_position_[axis] = is_far ? -inset - size * (1 - pivot_[axis]) : inset + size * pivot_[axis];
  Arrange();
}

std::array<Vector3, 4> Area::Corners() const {
  const Rect& r = rect_;
  return {object().ToWorld({r.x, r.y, 0}), object().ToWorld({r.x, r.Top(), 0}),
          object().ToWorld({r.Right(), r.Top(), 0}), object().ToWorld({r.Right(), r.y, 0})};
}

namespace {
struct Box {
  // Inverted at first, so that the first point sets both ends and a box without points is
  // recognized by min.x > max.x.
  Vector2 min{INFINITY, INFINITY}, max{-INFINITY, -INFINITY};
  void Add(Vector2 point) {
    min = glm::min(min, point);
    max = glm::max(max, point);
  }
  Rect ToRect() const { return min.x <= max.x ? Rect{min.x, min.y, max.x - min.x, max.y - min.y} : Rect(); }
};
}  // namespace

// The starting object counts even if it is inactive. One without an area is still searched for
// areas below it.
static void AddCorners(const SceneObject& of, const Matrix4& to_space, Box& box) {
  if (const Area* area = Area::Of(of)) {
    for (Vector3 corner : area->Corners()) box.Add(to_space * Vector4(corner, 1));
  }
  for (int i = 0; i < of.ChildCount(); ++i) {
    if (of.Child(i).IsActiveSelf()) AddCorners(of.Child(i), to_space, box);
  }
}

Rect Area::Bounds(const SceneObject& of, const Transform& space) {
  Box box;
  AddCorners(of, space.ToLocalMatrix(), box);
  return box.ToRect();
}

std::optional<Vector3> Area::WorldPoint(Vector2 pixel, const Camera* camera) const {
  Ray ray = camera ? camera->ScreenRay(pixel) : Ray{{pixel, 0}, kForward};
  Vector3 normal = object().Forward();
  float slope = glm::dot(normal, ray.direction);
  // The ray runs along the plane and meets it nowhere, or the division would blow up.
  if (std::abs(slope) < 1e-6f) return {};
  float distance = glm::dot(normal, object().Position() - ray.origin) / slope;
  // Behind the camera. Without one the plane may lie on either side of z 0, so a negative distance
  // is fine.
  if (camera && distance < 0) return {};
  return ray.At(distance);
}

std::optional<Vector2> Area::LocalPoint(Vector2 pixel, const Camera* camera) const {
  std::optional<Vector3> point = WorldPoint(pixel, camera);
  Vector3 scale = object().Scale();
  // A scale of 0 flattens the rectangle, and no local point can be told from the world one.
  if (!point || scale.x == 0 || scale.y == 0) return {};
  return Vector2(object().ToLocal(*point));
}

bool Area::Contains(Vector2 pixel, const Camera* camera) const {
  std::optional<Vector2> point = LocalPoint(pixel, camera);
  return point && rect_.Contains(*point);
}

Rect Area::OnScreen(const Camera* camera) const {
  Box box;
  for (Vector3 corner : Corners()) box.Add(camera ? camera->WorldToScreen(corner) : corner);
  return box.ToRect();
}

// The anchors share one setter, so each property passes the other's current value along. Setting
// one offset keeps the opposite corner where it is.
void Area::Describe(TypeOf<Area>& type) {
  // The pivot comes before the offsets, which depend on it.
  type.ForScripts("Engine.UI")
      .Property("anchorMin", &Area::AnchorMin, [](Area& self, Vector2 min) { self.SetAnchors(min, self.anchor_max_); })
      .Property("anchorMax", &Area::AnchorMax, [](Area& self, Vector2 max) { self.SetAnchors(self.anchor_min_, max); })
      .Property("pivot", &Area::Pivot, &Area::SetPivot)
      .Property("anchoredPosition", &Area::AnchoredPosition, &Area::SetAnchoredPosition)
      .Property("sizeDelta", &Area::SizeDelta, &Area::SetSizeDelta)
      .Computed("offsetMin", &Area::OffsetMin, [](Area& self, Vector2 min) { self.SetOffsets(min, self.OffsetMax()); })
      .Computed("offsetMax", &Area::OffsetMax, [](Area& self, Vector2 max) { self.SetOffsets(self.OffsetMin(), max); })
      .Computed("anchoredPosition3D", &Area::AnchoredPosition3D, &Area::SetAnchoredPosition3D)
      .Computed("size", &Area::Size, &Area::SetSize)
      .Computed("rect", &Area::GetRect)
      .Method<&Area::SetInset>();
}

}  // namespace engine
