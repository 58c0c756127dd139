/*
 * Lays pooled arrows along the walking path from the player's character to a target, and keeps
 * other objects turned to somebody. SetTarget looks up the character and loads the pool of arrows;
 * Lay runs once the pool, the character and the target are all there, and again from Update when
 * the character has moved. Disabling the object takes the arrows back and forgets the character,
 * so a new SetTarget is needed after Hide.
 */
#include "battle/tutorial/tutorial_nav.h"

#include "actor/doll/doll_control.h"
#include "config/log/debug_log.h"
#include "engine/object/scenes.h"
#include "scene/town/game_town_scene_control.h"

namespace pelm {

using engine::SceneObject;
using engine::The;
using engine::Vector3;

TutorialNav* TutorialNav::Instance() {
  static engine::Ref<TutorialNav> instance;
  // The object belongs to the scene that is active at the time; when it is gone, the next call
  // makes another.
  if (!instance) instance = The<engine::Scenes>().Active().Create("__TutorialNav").Add<TutorialNav>();
  return instance.Get();
}

void TutorialNav::SetTarget(const std::string& arrow, SceneObject* target) {
  if (!target) return;
  object().SetActive(true);
  const auto* town = The<engine::Scenes>().FindFirst<GameTownSceneControl>();
  const DollControl* player = town ? town->OwnPlayerDC() : nullptr;
  engine::Agent* walker = player ? player->NavAgent() : nullptr;
  if (!walker) return;
  walker_ = walker;
  _target = target;
  // The same arrow isn't loaded twice. While it is still loading, Lay does nothing, and the
  // callback lays the trail to the latest target. After a failed load the same name is tried
  // again.
  if (arrow == arrow_ && (arrows_ || is_loading_)) return Lay();
  if (arrows_) arrows_->UnSpawnAll();  // others may hold their pool
  arrow_ = arrow;
  arrows_ = nullptr;
  // Set before the load starts: if the callback came at once, setting it afterwards would leave it
  // true for good.
  is_loading_ = true;
  load_.emplace(arrow, PoolRootType::OTHER, [this](GameObjectPool* pool) {
    arrows_ = pool;
    is_loading_ = false;
    Lay();
  });
}

void TutorialNav::Lay() {
  constexpr size_t kCorners = 32;  // of the way, and no more
  if (!arrows_ || !walker_ || !_target) return;
  arrows_->UnSpawnAll();
  // Noted before anything can fail, so that Update doesn't repeat a failure every frame while the
  // character stands still.
  seen_at_ = walker_->object().Position();
  if (Distance <= 0) return DebugLog::LogErrorFormat("arrows can't lie {0} metres apart", Distance);
  std::vector<Vector3> way = walker_->FindPath(_target->Position());
  if (way.empty()) DebugLog::LogWarningFormat("找不到寻路路径。");
  if (way.size() > kCorners) way.resize(kCorners);
  for (Vector3& corner : way) {
    if (ArrowHeight >= 0) corner.y = ArrowHeight;
  }
  for (size_t i = 1; i < way.size(); ++i) LayTo(way[i - 1], way[i]);
}

void TutorialNav::LayTo(Vector3 from, Vector3 to) {
  // A leg of 5 metres at a Distance of 1.5 gets 3 arrows, at 0, 1/3 and 2/3 of it. A shorter leg
  // still gets one. The end gets none, as the next leg begins there.
  const int count = std::max(1, static_cast<int>(glm::distance(from, to) / Distance));
  for (int i = 0; i < count; ++i) {
    const Vector3 place = engine::Lerp(from, to, static_cast<float>(i) / static_cast<float>(count));
    arrows_->Spawn(place, engine::LookRotation(to - place));
  }
}

void TutorialNav::Update() {
  // Only the character's steps count; a target that moves alone doesn't change the trail.
  if (walker_ && walker_->object().Position() != seen_at_) Lay();
}

void TutorialNav::OnDisable() {
  if (arrows_) arrows_->UnSpawnAll();
  // Without a character Lay returns early, so a pool that arrives while the object is disabled
  // lays nothing.
  walker_ = nullptr;
}

void TutorialNav::Hide() { object().SetActive(false); }

void TutorialNav::Describe(engine::TypeOf<TutorialNav>& type) {
  type.ForScripts()
      .StaticProperty("Instance", &TutorialNav::Instance)
      .Field<&TutorialNav::_target>()
      .Field<&TutorialNav::Distance>()
      .Field<&TutorialNav::ArrowHeight>()
      .Method("SetTarget",
              [](TutorialNav& self, const std::string& arrow, const std::string& name) {
                SceneObject* target = The<engine::Scenes>().FindObject(name);
                if (!target) return DebugLog::LogErrorFormat("target is null.");
                self.SetTarget(arrow, target);
              })
      .Method<&TutorialNav::SetTarget>()
      .Method<&TutorialNav::Hide>();
}

void TutorialLookAt::LookAt(const std::string& name) {
  SceneObject* target = name.empty() ? nullptr : The<engine::Scenes>().FindObject(name);
  // An empty or unknown name changes nothing: the object goes on looking at the former target, if
  // it had one.
  if (!target) return;
  Target = target;
  is_looking_ = true;
}

void TutorialLookAt::Update() {
  if (!is_looking_ || !Target) return;
  object().LookAt(Target->Position());
  // Keeps only the turn about the upright axis: (20, 90, 5) becomes (0, 90, 0).
  object().SetLocalEuler({0, object().LocalEuler().y, 0});
}

// Doesn't stop the looking, so the next Update turns the object again unless StopLookAt was
// called.
void TutorialLookAt::ResetTransform() {
  object().SetLocalPosition(engine::kZero);
  object().SetLocalRotation(engine::kNoRotation);
  object().SetLocalScale(engine::kOne);
}

void TutorialLookAt::Describe(engine::TypeOf<TutorialLookAt>& type) {
  type.ForScripts()
      .Field<&TutorialLookAt::Target>()
      .Method<&TutorialLookAt::LookAt>()
      .Method<&TutorialLookAt::StopLookAt>()
      .Method<&TutorialLookAt::ResetTransform>();
}

}  // namespace pelm
