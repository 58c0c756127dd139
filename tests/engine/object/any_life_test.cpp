/*
 * Stress test in which components change the scene at random from inside their own callbacks, to
 * show that the engine gets through it and destroys each of them in the end. Callbacks lead to
 * Meddle, which draws a change from a table and applies it to random objects; that may set off
 * further callbacks and so nested changes. One global holds the random numbers, the known objects
 * and the budget that keeps this finite. The test builds 300 worlds one after the other, taps on
 * each and clears it.
 */
#include <random>

#include "engine/register.h"
#include "engine/render/screen.h"
#include "engine/scene/scene_files.h"
#include "engine/ui/canvas.h"
#include "engine/ui/canvases.h"
#include "engine/ui/graphics/image.h"
#include "engine/ui/layout/layout.h"
#include "tests/support/finger.h"
#include "tests/support/world.h"

namespace {

using engine::Component;
using engine::Ref;
using engine::SceneObject;
using engine::The;

void Meddle(SceneObject& own);

/// Changes the world from within every call that it gets.
struct Meddler : engine::Behaviour, engine::HitFilter, engine::PointerEnterHandler, engine::PointerDownHandler {
  // Living instances, counted by constructor and destructor. The test expects 0 after each world,
  // so a leaked component shows here.
  static inline int count = 0;
  Meddler() { ++count; }
  ~Meddler() override { --count; }

  void OnCreate() override { Meddle(object()); }
  void OnEnable() override { Meddle(object()); }
  void OnStart() override { Meddle(object()); }
  void FixedUpdate() override { Meddle(object()); }
  void Update() override { Meddle(object()); }
  void LateUpdate() override { Meddle(object()); }
  void OnDisable() override { Meddle(object()); }
  void OnDestroy() override { Meddle(object()); }
  void OnPointerEnter(engine::PointerEvent&) override { Meddle(object()); }
  void OnPointerDown(engine::PointerEvent&) override { Meddle(object()); }
  // Reports a hit wherever the point is, so the filter never keeps a tap from its object.
  bool IsHit(engine::Vector2, const engine::Camera*) const override { return Meddle(object()), true; }

  // The condition holds the first time it is asked, but asking already meddles, so the component
  // may be destroyed while its own routine is waiting. The second call does the same from the
  // resumed body.
  engine::Routine Wait() {
    co_await engine::Until([this] { return Meddle(object()), true; });
    Meddle(object());
  }
  static void Describe(engine::TypeOf<Meddler>&) {}
};

struct Mischief {
  // Has its default seed and is never seeded again, so a run draws the same numbers each time
  // while the worlds differ from each other.
  std::mt19937 random;
  std::vector<Ref<SceneObject>> objects;
  std::vector<const engine::Type*> types;  // of all components
  int left = 0, depth = 0;                 // of changes, which lead to others

  // Returns 0 to count - 1. The count must be at least 1, as the range would otherwise be empty.
  int Pick(size_t count) { return std::uniform_int_distribution(0, static_cast<int>(count) - 1)(random); }
  // May return null, since the references stay in the list after their objects are gone.
  SceneObject* Any() { return objects[Pick(objects.size())].Get(); }
  Component& AnyPart(SceneObject& object) {
    std::vector<Component*> all = object.Components();
    return all.empty() ? object.Add<Meddler>() : *all[Pick(all.size())];
  }
} mischief;

using Change = void (*)(SceneObject& one, SceneObject* other);
// Each entry is equally likely, so kinds of change that appear in several forms come up more
// often.
constexpr Change kChanges[] = {
    [](SceneObject& one, SceneObject*) { mischief.objects.emplace_back(one.AddChild("child")); },
    [](SceneObject& one, SceneObject* other) { mischief.objects.emplace_back(one.Copy(other)); },
    [](SceneObject& one, SceneObject*) { one.Add<Meddler>(); },
    [](SceneObject& one, SceneObject*) { one.AddChild("meddler").Add<Meddler>(); },
    [](SceneObject& one, SceneObject*) { one.Add<engine::Image>().object().Add<Meddler>(); },
    [](SceneObject& one, SceneObject*) { one.Add(*mischief.types[mischief.Pick(mischief.types.size())]); },
    [](SceneObject& one, SceneObject*) { one.Destroy(); },
    [](SceneObject& one, SceneObject*) { one.DestroyNow(); },
    [](SceneObject& one, SceneObject*) { mischief.AnyPart(one).DestroyNow(); },
    [](SceneObject& one, SceneObject*) { mischief.AnyPart(one).SetEnabled(mischief.Pick(2)); },
    [](SceneObject& one, SceneObject*) { one.SetActive(!one.IsActiveSelf()); },
    [](SceneObject& one, SceneObject*) { one.SetActive(true); },
    [](SceneObject& one, SceneObject* other) { one.SetParent(other && other->IsBelow(one) ? nullptr : other); },
    [](SceneObject& one, SceneObject*) { one.SetParent(nullptr); },
    [](SceneObject& one, SceneObject*) { one.SetSiblingIndex(mischief.Pick(3)); },
    [](SceneObject& one, SceneObject*) { one.SurviveSceneChanges(); },
    [](SceneObject& one, SceneObject*) {
      if (auto* meddler = one.Get<Meddler>()) meddler->StartRoutine(meddler->Wait());
    },
    [](SceneObject&, SceneObject*) { The<engine::Layout>().Run(); },
    [](SceneObject&, SceneObject*) { The<engine::Canvases>().BackToFront(); },
    [](SceneObject&, SceneObject*) {
      if (mischief.Pick(10) == 0) The<engine::SceneFiles>().Load("Next");
    },
};

void Meddle(SceneObject& own) {
  // Half of the calls do nothing, and a change can't start below six others that are still
  // running, which bounds the recursion. The budget bounds the total.
  if (mischief.left == 0 || mischief.depth > 5 || mischief.Pick(2) > 0) return;
  --mischief.left;
  ++mischief.depth;
  SceneObject *one = mischief.Pick(2) ? &own : mischief.Any(), *other = mischief.Any();
  // A vanished target is replaced by the caller's own object. The depth is lowered only after
  // Guard has returned, so a change that fails must not leave it by an exception.
  engine::Guard("A change", [&] { kChanges[mischief.Pick(std::size(kChanges))](one ? *one : own, other); });
  --mischief.depth;
}

class AnyLife : public tests::World {};

TEST_F(AnyLife, EndsWhateverItsComponentsDoMeanwhile) {
  engine::RegisterEngine();
  for (const engine::Type* type : engine::Type::Registered()) {
    if (type->CanMake()) mischief.types.push_back(type);
  }
  files["scenes/Next.scene.json"] = "[]";
  The<engine::Screen>().Resize(200, 100);
  for (int world = 0; world < 300; ++world) {
    // The canvas comes first so that the list is never empty when Any picks from it. The
    // assignment also drops the references to the previous world.
    mischief.objects = {Make("canvas").Add<engine::Canvas>().object()};
    mischief.left = 500;
    for (int i = 0; i < 12; ++i) {
      SceneObject& object = Make("object", mischief.Any());
      mischief.objects.emplace_back(object);
      object.Add<Meddler>();
    }
    // The middle of the 200 by 100 screen.
    for (int i = 0; i < 8; ++i) tests::Finger().Tap({100, 50});
    // The first Clear runs with a few changes left, so objects may still be made while the scene
    // is torn down. The second runs with none left and removes those.
    mischief.left = 20;
    The<engine::Scenes>().Clear();
    mischief.left = 0;
    The<engine::Scenes>().Clear();
    Frames();
    ASSERT_EQ(Meddler::count, 0) << "in world " << world;
    errors.clear();  // what can't be done is said
  }
}

}  // namespace
