/*
 * Builds a Voronoi diagram by Fortune's method: a line sweeps down over the nodes and leaves a
 * front of arcs behind it. CreateDiagram drops the former result and runs a Sweep, whose
 * constructor does all the work. Its queue gives out events from top to bottom: a site goes to
 * Split, which adds an arc, and a circle goes to Squeeze, which removes one. Both record borders
 * and call Expect to queue later circles. CreateDiagram then turns the finished borders into
 * linked half-edges while the Sweep, which owns the sites, is still alive.
 */
#include "render/geometry/voronoi_generator.h"

#include <algorithm>
#include <list>
#include <map>
#include <set>

#include "render/geometry/voronoi_event.h"

namespace pelm {

namespace {

struct Point {
  double x, y;
};

struct SiteEvent : IEvent {
  SiteEvent(Point place, VectorNode* node) : place(place), node(node) {}
  float X() const override { return static_cast<float>(place.x); }
  float GetDistanceToLine() const override { return static_cast<float>(place.y); }

  Point place;
  VectorNode* node;  // null for the guards around all others
};

/// The line between two sites, with the ends that are known so far.
struct Border {
  // Both point to events kept in the Sweep's sites_, so a border must not outlive its Sweep. At
  // most two ends are ever added.
  const SiteEvent *a, *b;
  std::vector<Point> ends;
};

struct CircleEvent;

/// The part of the front that one site holds. The front follows the line: up to it everything is decided.
struct Arc {
  const SiteEvent* site;
  Border* right = nullptr;  // to the next arc
  CircleEvent* end = nullptr;
};

/// Where an arc is squeezed out by its neighbours, and three cells meet.
struct CircleEvent : IEvent {
  CircleEvent(std::list<Arc>::iterator arc, Point center, double radius) : arc(arc), center(center), radius(radius) {}
  float X() const override { return static_cast<float>(center.x); }
  float GetDistanceToLine() const override { return static_cast<float>(center.y - radius); }

  // May point to an erased arc once is_off is set, so is_off must be tested before this is used.
  std::list<Arc>::iterator arc;
  Point center;
  double radius;
  bool is_off = false;  // the arc has got another neighbour meanwhile
};

class Sweep {
 public:
  explicit Sweep(const std::vector<std::shared_ptr<VectorNode>>& nodes) {
    AddGuards(nodes);
    std::set<std::pair<float, float>> taken;
    for (const auto& node : nodes) {
      // A second node at the same place gets no site, so no border between two equal points has to
      // be computed and its halfEdge stays null.
      if (taken.emplace(node->x, node->y).second) AddSite({node->x, node->y}, node.get());
    }
    while (!queue_.empty()) {
      // Taken out of the queue first, because Squeeze and Split add new events to it.
      std::unique_ptr<IEvent> event = std::move(queue_.extract(queue_.begin()).mapped());
      if (auto* circle = dynamic_cast<CircleEvent*>(event.get())) {
        if (!circle->is_off) Squeeze(*circle);
      } else {
        Split(*static_cast<SiteEvent*>(event.get()));
        // Arcs and borders keep pointers to the site, so it has to live on; a circle event is
        // destroyed at the end of the turn.
        sites_.emplace_back(static_cast<SiteEvent*>(event.release()));
      }
    }
  }

  std::list<Border> borders;

 private:
  using Place = std::list<Arc>::iterator;

  void AddSite(Point place, VectorNode* node) { Add(std::make_unique<SiteEvent>(place, node)); }
  void Add(std::unique_ptr<IEvent> event) {
    // Made before the event is moved away.
    const FloatPair key(*event);
    queue_.emplace(key, std::move(event));
  }

  /// Four sites far outside close the cells of all others.
  void AddGuards(const std::vector<std::shared_ptr<VectorNode>>& nodes) {
    // Needs at least one node. For nodes at (0, 0) and (4, 2), far is 40 and the guards are at (2,
    // 41), (-38, 1), (42, 1) and (2, -39). The top guard comes first in the queue and starts the
    // front alone.
    float left = nodes[0]->x, right = left, bottom = nodes[0]->y, top = bottom;
    for (const auto& node : nodes) {
      left = std::min(left, node->x), right = std::max(right, node->x);
      bottom = std::min(bottom, node->y), top = std::max(top, node->y);
    }
    const double far = 10 * std::max({1.0f, right - left, top - bottom});
    const double x = (left + right) / 2.0, y = (bottom + top) / 2.0;
    for (Point guard : {Point{x, y + far}, {x - far, y}, {x + far, y}, {x, y - far}}) AddSite(guard, nullptr);
  }

  /// Where two neighbouring arcs meet when the line is at `line`.
  static double Meeting(const Point& left, const Point& right, double line) {
    // At equal heights the quadratic term below would be 0 and could not be divided by.
    if (left.y == right.y) return (left.x + right.x) / 2;
    if (left.y == line) return left.x;
    if (right.y == line) return right.x;
    // An arc is the parabola of places as far from its site as from the line; this solves for
    // where two are equally high. For left (0, 4), right (2, 2) and the line at 0 they cross at 0
    // and 8, and the root taken is 0, where the front passes from left to right.
    const double l = 1 / (2 * (left.y - line)), r = 1 / (2 * (right.y - line));
    const double a = l - r, b = 2 * (right.x * r - left.x * l);
    const double c = (left.x * left.x + left.y * left.y - line * line) * l -
                     (right.x * right.x + right.y * right.y - line * line) * r;
    return (-b + std::sqrt(std::max(b * b - 4 * a * c, 0.0))) / (2 * a);
  }

  void Split(const SiteEvent& site) {
    if (front_.empty()) {
      front_.push_back({&site});
      return;
    }
    Place hit = front_.begin();
    while (std::next(hit) != front_.end() &&
           Meeting(hit->site->place, std::next(hit)->site->place, site.place.y) < site.place.x) {
      ++hit;
    }
    // The arc is about to get a new right neighbour, so its expected end no longer holds.
    SwitchOff(*hit);
    Border& border = borders.emplace_back(hit->site, &site);
    // The order becomes hit, the new arc, other_half. The old border goes to the right half, and
    // both sides of the new arc share one new border, which thus gets an end from each side. The
    // new arc itself expects no end yet, as both its neighbours belong to the same site.
    const Place other_half = front_.insert(std::next(hit), Arc{hit->site, hit->right});
    front_.insert(other_half, Arc{&site, &border});
    hit->right = &border;
    Expect(hit, site.place.y);
    Expect(other_half, site.place.y);
  }

  void Squeeze(const CircleEvent& circle) {
    // Both neighbours exist: Expect refuses the outermost arcs, and new arcs are put in only
    // between halves of an old one.
    const Place gone = circle.arc, left = std::prev(gone), right = std::next(gone);
    SwitchOff(*left);
    SwitchOff(*right);
    left->right->ends.push_back(circle.center);
    gone->right->ends.push_back(circle.center);
    // The borders on both sides of the lost arc end at the centre, and the one between the new
    // neighbours begins there.
    left->right = &borders.emplace_back(left->site, right->site, std::vector{circle.center});
    front_.erase(gone);
    const double line = circle.center.y - circle.radius;
    Expect(left, line);
    Expect(right, line);
  }

  static void SwitchOff(Arc& arc) {
    if (arc.end) arc.end->is_off = true;
    arc.end = nullptr;
  }

  /// Queues the end of an arc, if its neighbours come together.
  void Expect(Place arc, double line) {
    if (arc == front_.begin() || std::next(arc) == front_.end()) return;
    const Point a = std::prev(arc)->site->place, b = arc->site->place, c = std::next(arc)->site->place;
    const double bx = b.x - a.x, by = b.y - a.y, cx = c.x - a.x, cy = c.y - a.y;
    const double turn = 2 * (bx * cy - by * cx);
    // Only a turn to the right from a over b to c closes in on b. For a (0, 0), b (1, 1) and c (2,
    // 0) turn is -4, the centre is (1, 0) and the radius 1, so the event is due at y = -1.
    if (turn >= 0) return;
    const double bb = bx * bx + by * by, cc = cx * cx + cy * cy;
    const Point offset{(cy * bb - by * cc) / turn, (bx * cc - cx * bb) / turn};
    const double radius = std::hypot(offset.x, offset.y);
    const Point center{a.x + offset.x, a.y + offset.y};
    // A circle whose lowest point the line has already passed is no event any more. The tolerance
    // grows with the radius, so that rounding does not lose one that is due right now.
    if (center.y - radius > line + 1e-6 * (1 + radius)) return;
    auto event = std::make_unique<CircleEvent>(arc, center, radius);
    arc->end = event.get();
    Add(std::move(event));
  }

  std::multimap<FloatPair, std::unique_ptr<IEvent>, FloatComparer> queue_;
  std::vector<std::unique_ptr<SiteEvent>> sites_;
  std::list<Arc> front_;
};

}  // namespace

void VoronoiGenerator::CreateDiagram() {
  edges_.clear();
  // These pointed into the edges just destroyed.
  for (const auto& node : nodes_) node->halfEdge = nullptr;
  if (nodes_.empty()) return;
  const Sweep sweep(nodes_);

  // A cell is convex and its node within, so its sides lie in order of their direction from there.
  std::map<VectorNode*, std::map<double, HalfEdge*>> cells;
  auto add_side = [&](const SiteEvent& site, Point from, Point to) {
    HalfEdge* side = edges_.emplace_back(std::make_unique<HalfEdge>()).get();
    const Point& center = site.place;
    // Swaps the ends where needed so that the side runs counterclockwise round its site. Seen from
    // (0, 0), a side from (1, 1) to (1, -1) is turned round and its target becomes (1, 1).
    if ((from.x - center.x) * (to.y - center.y) < (from.y - center.y) * (to.x - center.x)) std::swap(from, to);
    side->target = {static_cast<float>(to.x), static_cast<float>(to.y)};
    const double direction = std::atan2((from.y + to.y) / 2 - center.y, (from.x + to.x) / 2 - center.x);
    // A guard's side is still made, so that Twin is set on the real cell's side, but its own Next
    // stays null.
    if (site.node) cells[site.node][direction] = side;
    return side;
  };
  for (const Border& border : sweep.borders) {
    if (border.ends.size() < 2 || (!border.a->node && !border.b->node)) continue;
    const Point from = border.ends[0], to = border.ends[1];
    // Sites at the corners of a square would otherwise give a side without length.
    if (std::hypot(from.x - to.x, from.y - to.y) < 1e-6) continue;  // four cells meet there
    HalfEdge *one = add_side(*border.a, from, to), *other = add_side(*border.b, from, to);
    one->Twin = other;
    other->Twin = one;
  }
  for (auto& [node, sides] : cells) {
    node->halfEdge = sides.begin()->second;
    // Starting from the last side closes the ring: with sides A, B and C, C is linked to A, then A
    // to B and B to C.
    HalfEdge* last = sides.rbegin()->second;
    for (auto& [direction, side] : sides) last = last->Next = side;
  }
}

}  // namespace pelm
