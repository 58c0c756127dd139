/*
 * Runs the home scene around a single player doll. CreateHomePlayer replaces the former one,
 * OnPlayerLoaded completes it once its model is there, and ReleaseObj takes it away with its
 * shadow. Taps go from touch_ through TellTapped to the script's callback, and scripts can hide
 * the player, the bubbles and the colliders of the scene for a while.
 */
#include "scene/home/game_home_scene_control.h"

#include "actor/bubbles/bubble_info.h"
#include "config/visit.h"
#include "engine/physics/collider.h"
#include "engine/type/type_of.h"
#include "render/shadow_projector.h"
#include "scene/people/crowd.h"

namespace pelm {

using engine::SceneObject;

static constexpr const char* kPlayer = "OwnPlayer";
static engine::Ref<GameHomeSceneControl> instance;

// Kept by OfVisit and not in the scene control, so the flag isn't tied to one scene object.
struct HomeVisits {
  bool is_first = true;
};

GameHomeSceneControl* GameHomeSceneControl::GetInst() { return instance.Get(); }
// Gives a reference, so the script property can read and write through the same function.
bool& GameHomeSceneControl::IsFirstEnterHome() { return OfVisit<HomeVisits>().is_first; }

void GameHomeSceneControl::OnCreate() {
  instance = this;
  touch_.on_tap = [this](const SceneTouch::Hits& hits) { TellTapped(hits); };
}

void GameHomeSceneControl::OnDisable() {
  touch_.End();
  // Undoes a SetCanHideObjShowState(false) that was still in force, since bubbles are switched for
  // all scenes.
  BubbleInfo::SetUICanvas3DObjShow(true);
}

void GameHomeSceneControl::TellTapped(const SceneTouch::Hits& hits) {
  // Takes the first hit, where the guild takes the last. With no hit the former name stays and is
  // reported again.
  if (!hits.empty() && hits.front().object) ClickObjParam = hits.front().object->name;
  if (GetClickObjFun) GetClickObjFun(ClickObjParam);
}

// ---- The player.

void GameHomeSceneControl::CreateHomePlayer(const std::string& model, int scale, int id) {
  // The old player has to go first: both bear the name kPlayer, by which the doll is removed, and
  // player_ holds only one.
  ReleaseObj();
  // The callback checks its reference to the scene, which may be gone by the time the model is
  // loaded.
  player_ = CreateWalker(
      *this, {.model = model, .scale = scale, .name = kPlayer, .parent = m_OwnHeroRoot, .type = DollTypeEnum::Player},
      [self = engine::Ref(this)](DollControl& loaded) {
        if (self) self->OnPlayerLoaded(loaded);
      });
  player_->PlayerID = id;
  player_->SetIsOwePlayer(true);
}

void GameHomeSceneControl::OnPlayerLoaded(DollControl& doll) {
  SceneObject* model = doll.ModelObj();
  if (!model) return;
  // player_ is still null if the model is loaded before CreateWalker has returned.
  if (player_) player_->UpdateCapsuleCollider();
  // Switches off the whole object that carries the box, not just the collider.
  if (auto* box = model->GetBelow<engine::BoxCollider>()) box->object().SetActive(false);  // the capsule stands for it
  ShadowProjector::AddShadowCasterList(*model, true, true);
}

void GameHomeSceneControl::ReleaseObj() {
  if (!player_) return;
  ShadowProjector::RemoveAllShadowCasterList();
  player_->Release(false);
  RemoveSceneDoll(kPlayer);
  // Cleared last, so a second ReleaseObj returns at once and leaves the shadow list alone.
  player_ = nullptr;
}

void GameHomeSceneControl::ResetModelShadowCaster() {
  // Emptied first, so the model isn't listed twice; without a model the list stays empty.
  ShadowProjector::RemoveAllShadowCasterList();
  if (SceneObject* model = ModelOf(player_.Get())) ShadowProjector::AddShadowCasterList(*model, true, true);
}

void GameHomeSceneControl::SetCanHideObjShowState(bool show, bool withPlayer) {
  SceneObject* model = ModelOf(player_.Get());
  // Without withPlayer the model keeps its present state, whatever show says.
  if (withPlayer && model) model->SetActive(show);
  if (m_SceneObjsRoot && m_SceneObjsRoot->ChildCount() > 0) {
    // Only colliders under the first child are switched, so the things there stay visible but
    // can't be hit. The count is checked before, as Child(0) needs a child.
    for (auto* collider : m_SceneObjsRoot->Child(0).AllBelow<engine::Collider>()) collider->SetEnabled(show);
  }
  BubbleInfo::SetUICanvas3DObjShow(show);
}

void GameHomeSceneControl::Describe(engine::TypeOf<GameHomeSceneControl>& type) {
  using Self = GameHomeSceneControl;
  // OnClickObjFunc takes hits from scripts down the same path as a real tap, so it changes
  // ClickObjParam too.
  type.ForScripts()
      .Base<SceneDollBase>()
      .Static<&Self::GetInst>()
      .Method("CreateHomePlayer", [](Self& self, std::string model, int scale, int id, std::string,
                                     engine::Vector3) { self.CreateHomePlayer(model, scale, id); })
      .Method<&Self::ResetModelShadowCaster>()
      .Method("OnClickObjFunc", [](Self& self, SceneTouch::Hits hits) { self.TellTapped(hits); })
      .Method<&Self::ReleaseObj>()
      .Method<&Self::SetCanHideObjShowState>()
      .Method("AddExcludeOnUGUIModuleList", [](Self& self, std::string name) { self.touch_.LetThrough(name); })
      .Field<&Self::GetClickObjFun>()
      .Field<&Self::ClickObjParam>()
      .StaticProperty(
          "isFirstEnterHome", [] { return IsFirstEnterHome(); }, [](bool is) { IsFirstEnterHome() = is; })
      .Field<&Self::m_OwnHeroRoot>()
      .Field<&Self::m_SceneObjsRoot>();
}

}  // namespace pelm
