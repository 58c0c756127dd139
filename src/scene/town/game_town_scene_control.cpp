/*
 * Stands in front of the town's parts and passes on what concerns several of them at once.
 * Enabling it finds the places, preloads the bubbles and begins to listen for taps; disabling it
 * ends the listening. Release takes people, marker and sounds away and gives camera, listener and
 * clicks back their usual state.
 */
#include "scene/town/game_town_scene_control.h"

#include "actor/bubbles/bubble_info.h"
#include "actor/camera/control/head_look_camera.h"
#include "render/audio_manager.h"
#include "render/shadow_projector.h"

namespace pelm {

using engine::SceneObject;

static engine::Ref<GameTownSceneControl> instance;

GameTownSceneControl::GameTownSceneControl() = default;
GameTownSceneControl* GameTownSceneControl::GetInst() { return instance.Get(); }

void GameTownSceneControl::OnCreate() { instance = this; }

void GameTownSceneControl::OnEnable() {
  // Set here as well as in OnCreate, so the control that was enabled last is the one GetInst
  // gives.
  instance = this;
  places_.FindAll(m_SceneObjsRoot.Get());
  BubbleInfo::PreLoadPrefab();
  clicks_.Begin();
}

HeadLookCamera* GameTownSceneControl::Camera() const { return object().Get<HeadLookCamera>(); }

SceneObject* GameTownSceneControl::OwnPlayerObj() const {
  PlayerMoveController* player = people_.Own();
  return player ? &player->object() : nullptr;
}

DollControl* GameTownSceneControl::OwnPlayerDC() const {
  PlayerMoveController* player = people_.Own();
  return player ? player->PlayerDoll() : nullptr;
}

void GameTownSceneControl::SyncOwnPlayerPos(engine::Vector3 destination) {
  // The table that scripts gave with their callbacks goes first, so that heading can be a method
  // of it.
  scripts_.heading(scripts_.self, destination);
}

void GameTownSceneControl::SetCanHideObjShowState(bool show, bool keepSceneParts, bool canClick) {
  for (const auto& part : m_CabHideSceneRoot) {
    // With keepSceneParts these objects stay as they are, whatever show says, while bubbles and
    // people still follow it.
    if (part && !keepSceneParts) part->SetActive(show);
  }
  SetCanClick(canClick);
  BubbleInfo::SetUICanvas3DObjShow(show);
  // ShowAll deals with those who are here; the flag is for those who come later.
  people_.are_newcomers_shown = show;
  people_.ShowAll(show);
}

// Scripts can call this, and OnDestroy calls it again, so a step added here has to bear being run
// twice.
void GameTownSceneControl::Release() {
  ShadowProjector::RemoveAllShadowCasterList();
  entry_.End();
  people_.RemoveAllPlayers();
  people_.RemoveAllNpcs();
  views_.HideMarker();
  AudioManager::SetAudioListenerPos(engine::kZero);
  AudioManager::CameraModuleMode = true;  // the listener follows the camera again
  places_.StopSounds();
  SetCanClick(true);
  if (HeadLookCamera* camera = Camera()) camera->CameraAniState(false);
  BubbleInfo::SetUICanvas3DObjShow(true);
  ReleaseAll();
}

}  // namespace pelm
