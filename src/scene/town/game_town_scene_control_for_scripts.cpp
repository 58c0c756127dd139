/*
 * Describes the town's control to scripts: places, people, their ways, and touch with the views,
 * and then the fields. Most entries are thin: they look a person or a place up by id and hand the
 * work to the part of the town that does it. What isn't there is mostly answered with false, null
 * or zero, or the call is passed over, so scripts may ask before things have been loaded. Describe
 * ties the four groups together.
 */
#include <algorithm>
#include <string>

#include "actor/bubbles/bubble_info.h"
#include "actor/camera/control/head_look_camera.h"
#include "engine/animation/state_machine.h"
#include "engine/material/material.h"
#include "engine/render/camera.h"
#include "engine/render/renderer.h"
#include "engine/type/type_of.h"
#include "scene/people/random_ground.h"
#include "scene/town/game_town_scene_control.h"

namespace pelm {

using engine::Callable;
using engine::SceneObject;
using engine::Vector3;
using Self = GameTownSceneControl;
using Person = TownPeople::Person;

/// Whether there is one, and it.
template <class T>
static std::tuple<bool, T> Found(bool found, T thing) {
  return {found, std::move(thing)};
}

// The flag is what tells a missing walker from one that stands at the origin, as the position is
// zero in both cases.
static std::tuple<bool, Vector3> PositionOf(const PlayerMoveController* walker) {
  return Found(walker != nullptr, walker ? walker->object().Position() : engine::kZero);
}

// ---- Places.

void GameTownSceneControl::DescribePlaces(engine::TypeOf<Self>& type) {
  type.Method("LoadSceneNode", [](Self&) {})
      .Method("GetSceneObj",
              [](Self& self, SceneObjEnum place) {
                // The lookups answer from what OnEnable found below m_SceneObjsRoot. The flag says
                // whether the place is there.
                SceneObject* object = self.places_.Get(place);
                return Found(object != nullptr, object);
              })
      .Method("GetSceneObjPos",
              [](Self& self, SceneObjEnum place) {
                const SceneObject* object = self.places_.Get(place);
                return Found(object != nullptr, object ? object->Position() : engine::kZero);
              })
      .Method("GetSceneBubbleInfo",
              [](Self& self, SceneObjEnum place) {
                // False has two reasons here: the place is missing, or its object carries no
                // BubbleInfo.
                const SceneObject* object = self.places_.Get(place);
                BubbleInfo* bubble = object ? object->Get<BubbleInfo>() : nullptr;
                return Found(bubble != nullptr, bubble);
              })
      .Method("ChangeGameObjectNameToSceneObjEnum",
              [](Self&, std::string name) {
                // An unknown name gives false together with the number of SceneObjEnum::None. The
                // place goes out as a plain int.
                const auto place = TownPlaces::Named(name);
                return Found(place.has_value(), static_cast<int>(place.value_or(SceneObjEnum::None)));
              })
      .Static("RandomPoint", [](Vector3 centre) { return RandomPoint(centre); })
      .Static<&RandomPoint>()
      .Method("WorldToScreenPoint", [](Self&, Vector3 position) {
        // Without a main camera the answer is zero, and no flag tells it from a real point.
        const engine::Camera* camera = engine::Camera::Main();
        return camera ? camera->WorldToScreen(position) : engine::kZero;
      });
}

// ---- People.

void GameTownSceneControl::DescribePeople(engine::TypeOf<Self>& type) {
  type.Method(
          "CreateOwnPlayer",
          [](Self& self, std::string model, int scale, int id, std::string name, Vector3 position, bool in_place,
             bool shadow, std::optional<int> offset) {
            // The values fill Person in the order of its fields, so a field that is added or moved
            // there shifts them here. A head offset that scripts leave out becomes 100.
            self.people_.CreateOwnPlayer({model, scale, id, name, position, offset.value_or(100)}, in_place, shadow);
          })
      .Method("ReCreateOwnPlayer",
              [](Self& self, std::string model, int scale, int id, std::string name, bool hidden, bool shadow,
                 std::optional<int> offset) {
                const PlayerMoveController* former = self.people_.Player(self.people_.OwnId());
                // The new figure takes the place of the former one, so without a former one there
                // is nowhere to put it and nothing happens.
                if (!former) return;
                // Read before the new player is created, since the former one may be gone after
                // that. If it stood at (3, 0, 5), the new one is created at (3, 0, 5).
                const Vector3 position = former->object().Position();
                self.people_.CreateOwnPlayer({model, scale, id, name, position, offset.value_or(100)}, true, shadow);
                self.people_.LetPetFollow(id);
                // Asked for anew, because former points to the player from before the change.
                if (auto* player = self.people_.Own()) player->SetShowState(!hidden);
              })
      .Method(
          "CreateOtherPlayer",
          [](Self& self, std::string model, int scale, int id, std::string name, Vector3 position, bool in_place,
             bool wanders, std::optional<int> offset) {
            self.people_.CreateOtherPlayer({model, scale, id, name, position, offset.value_or(100)}, in_place, wanders);
          })
      .Method("CreatePet",
              [](Self& self, std::string model, int scale, int id, Vector3 position, bool shadow) {
                // The fields are named here since a pet is given neither a name nor a head offset;
                // those keep the defaults of Person.
                self.people_.CreatePet({.model = model, .scale = scale, .id = id, .position = position}, shadow);
              })
      .Method("ReCreatePet",
              [](Self& self, std::string model, int scale, int id, bool shadow) {
                // A pet is looked up by the id of its owner, which is why the player's own id
                // finds it.
                const PlayerMoveController* former = self.people_.Pet(self.people_.OwnId());
                if (!former) return;
                const Vector3 position = former->object().Position();
                self.people_.CreatePet({.model = model, .scale = scale, .id = id, .position = position}, shadow);
                // Comes after the creation, so that it is the new pet that is told to follow.
                self.people_.LetPetFollow(id);
              })
      .Method("CreateNPC",
              [](Self& self, std::string model, int scale, int id, std::string name, std::optional<int> offset) {
                // Scripts give no position for an NPC, so that field stays at its default.
                self.people_.CreateNPC(
                    {.model = model, .scale = scale, .id = id, .name = name, .head_offset = offset.value_or(100)});
              })
      .Method("RemoveOnePlayer", [](Self& self, int id, bool with_pet) { self.people_.RemovePlayer(id, with_pet); })
      .Method("RemoveOnePet", [](Self& self, int id) { self.people_.RemovePet(id); })
      .Method("RemoveAllPlayer", [](Self& self) { self.people_.RemoveAllPlayers(); })
      .Method("RemoveOneNpc", [](Self& self, int id) { self.people_.RemoveNpc(id); })
      .Method("RemoveAllNpc", [](Self& self) { self.people_.RemoveAllNpcs(); })
      .Method("SetAllDollShowState", [](Self& self, bool show) { self.people_.ShowAll(show); })
      .Method("SetNpcShowState",
              [](Self& self, int id, bool show) {
                // Switches what ModelOf gives for the NPC, not the NPC's own object, and does
                // nothing if there is no model.
                if (SceneObject* model = ModelOf(self.people_.Npc(id))) model->SetActive(show);
              })
      .Method("ResetModelShadowCaster", [](Self& self) { self.people_.RenewShadows(); })
      .Method("SetLoadModelOkFunc",
              [](Self& self, std::function<void(int, LoadModelType)> loaded) { self.people_.on_loaded = loaded; });

  const auto say = [](Self& self, PlayerMoveController* who, const std::string& text, float seconds, bool faces_camera,
                      bool is_npc) {
    // An id that nobody has leads to null here, and the words are dropped. The limits for the
    // camera's view are read at the moment of speaking, so a change by scripts counts from the
    // next words on.
    if (who) {
      who->SetPlayerHeadWord(text, seconds, faces_camera, is_npc, self.CheckCameraCanViewLength,
                             self.CheckCameraCanViewBound);
    }
  };
  // A static can be used in the lambdas below without a capture, which a local variable couldn't.
  // They are called long after this function has returned.
  static const auto kSay = say;
  type.Method("SetOnePlayerHeadWord",
              [](Self& self, int id, std::string text, float seconds, bool faces_camera) {
                kSay(self, self.people_.Player(id), text, seconds, faces_camera, false);
              })
      .Method("SetOwnHeadWord",
              [](Self& self, std::string text, float seconds, bool faces_camera) {
                kSay(self, self.people_.Player(self.people_.OwnId()), text, seconds, faces_camera, false);
              })
      .Method("SetOneNPCHeadWord",
              [](Self& self, int id, std::string text, float seconds, bool faces_camera) {
                kSay(self, self.people_.Npc(id), text, seconds, faces_camera, true);
              })
      .Method("ModifyPlayerNickName",
              [](Self& self, int id, std::string name) {
                if (auto* player = self.people_.Player(id)) {
                  // Like the words above the head, the name gets the limits that are set at this
                  // moment; setting them later doesn't reach it through this call.
                  player->SetPlayerName(name, true, self.CheckCameraCanViewLength, self.CheckCameraCanViewBound);
                }
              })
      .Method("LetNPCPlayAni", [](Self& self, int id, AnimType kind) { self.people_.PlayNpc(id, kind); });
}

// ---- Ways.

void GameTownSceneControl::DescribeWays(engine::TypeOf<Self>& type) {
  // The Goto methods hand the answer of the walk back to scripts. Mind the two forms of
  // SetPetFollow further down: the longer one takes whether the pet is to stop, so true there
  // means that it doesn't follow.
  type.Method("OnePlayerGoto", [](Self& self, int id, Vector3 target) { return self.people_.SendPlayer(id, target); })
      .Method("OwnPlayerGoto",
              [](Self& self, Vector3 target) { return self.people_.SendPlayer(self.people_.OwnId(), target); })
      .Method("OwnPlayerGotoObj",
              [](Self& self, SceneObject& target) {
                PlayerMoveController* player = self.people_.Player(self.people_.OwnId());
                // GotoTargetObj needs a place for this second answer, but scripts get only the
                // returned one. Without a player the result is false.
                bool is_there = false;
                return player && player->GotoTargetObj(target, true, is_there);
              })
      .Method("SetOwnPlayerTargetObj",
              [](Self& self, engine::Ref<SceneObject> target) {
                // An empty reference is allowed and passes null on, the same value with which
                // StopOwnPlayerWalk drops the target.
                if (auto* player = self.people_.Player(self.people_.OwnId())) player->SetTagetObj(target.Get());
              })
      .Method("StopOwnPlayerWalk",
              [](Self& self) {
                PlayerMoveController* player = self.people_.Own();
                if (!player) return;
                // The target is dropped along with the walk, and the marker on the ground goes
                // too, so nothing is left that points to the old destination.
                player->SetTagetObj(nullptr);
                player->StopWalk();
                self.views_.HideMarker();
              })
      .Method("SetCanUseJoyStick",
              [](Self& self, bool can) {
                if (auto* player = self.people_.Own()) player->IsJoyStickMode = can;
              })
      .Method("SetOwnPlayerCanRunState",
              [](Self& self, bool can) {
                // The sense is turned round: scripts say whether the player can run, the field
                // says whether the joystick is stopped. True from scripts therefore stores false.
                if (auto* player = self.people_.Own()) player->IsJoyStickStop = !can;
              })
      .Method("SetOwnPlayerShowState",
              [](Self& self, bool show) {
                if (auto* player = self.people_.Own()) player->SetShowState(show);
              })
      .Method("GetOnePlayerPos", [](Self& self, int id) { return PositionOf(self.people_.Player(id)); })
      .Method("GetOwnPlayerPos", [](Self& self) { return PositionOf(self.people_.Player(self.people_.OwnId())); })
      .Method("GetPetPos", [](Self& self, int id) { return PositionOf(self.people_.Pet(id)); })
      .Method("GetOwnPetPos", [](Self& self) { return PositionOf(self.people_.Pet(self.people_.OwnId())); })
      .Method("GetPetObj",
              [](Self& self, int id) -> SceneObject* {
                // This gives the object that carries the pet's controller. For the player there
                // are both: GetOwnPlayerObj gives what ModelOf finds, and the property
                // OwnPlayerObj gives the controller's object.
                PlayerMoveController* pet = self.people_.Pet(id);
                return pet ? &pet->object() : nullptr;
              })
      .Method("GetOwnPlayerObj", [](Self& self) { return ModelOf(self.people_.Own()); })
      .Computed("OwnPlayerObj", &Self::OwnPlayerObj)
      .Computed("OwnPetObj", &Self::OwnPlayerObj)  // scripts know that it is the player
      .Method("SetPetFollow", [](Self& self, int id) { self.people_.LetPetFollow(id); })
      .Method("SetPetFollow", [](Self& self, int id, bool stop) { self.people_.LetPetFollow(id, !stop); });

  // The ways into the town differ in what is played. LeaveHome is reached by two names, with a
  // function to call when it is done and without one.
  type.Method("EnterTownWithFirstEnterTownAni",
              [](Self& self, std::function<void()> done) { self.entry_.FlyInFirst(done); })
      .Method("EnterTownWithLeaveHomeAni", [](Self& self, std::function<void()> done) { self.entry_.LeaveHome(done); })
      .Method("EnterTownWithNoAni", [](Self& self) { self.entry_.ComeInAtOnce(); })
      .Method("TryPlayLeaveHome", [](Self& self) { self.entry_.LeaveHome(); })
      .Method("TryPlayGoHome",
              [](Self& self, float seconds, std::function<void()> done) { self.entry_.GoHome(seconds, done); })
      .Method("SetHomeDoorObstacleState", [](Self& self, bool blocked) { self.entry_.BlockDoorway(blocked); })
      .Method("CameraAniState", [](Self& self, bool animating) {
        // A scene may have no such camera, and then the call is passed over.
        if (HeadLookCamera* camera = self.Camera()) camera->CameraAniState(animating);
      });
}

// ---- Touch, views and looks.

static std::vector<engine::Renderer*> BodiesOf(const SceneObject& model) {
  auto renderers = model.AllBelow<engine::Renderer>();
  // Tells a body by the name of its object, with case: "Hero_Body" stays in the list, "Hero_body"
  // and "Hair" are taken out.
  std::erase_if(renderers, [](auto* renderer) { return renderer->object().name.find("Body") == std::string::npos; });
  return renderers;
}

static void AddHologram(Self& self, engine::Ref<SceneObject> model) {
  // Both are needed: an empty material would otherwise be added to the lists as a null entry.
  if (!model || !self.hologramMat) return;
  for (engine::Renderer* body : BodiesOf(*model)) {
    auto materials = body->SharedMaterials();
    // The list is a copy, so it takes effect only when it is set again below. Nothing checks
    // whether the hologram is on already: adding it twice takes two removals.
    materials.push_back(self.hologramMat);
    body->SetSharedMaterials(std::move(materials));
  }
}

static void RemoveHologram(Self&, engine::Ref<SceneObject> model) {
  if (!model) return;
  for (engine::Renderer* body : BodiesOf(*model)) {
    auto materials = body->SharedMaterials();
    // Goes by the name and not by hologramMat, so the material set in the scene has to bear
    // exactly this name, or it stays on. Null entries are skipped.
    const auto is_hologram = [](const auto& material) { return material && material->name == "S_GT_Town_01"; };
    const auto latest = std::find_if(materials.rbegin(), materials.rend(), is_hologram);
    // This body has no hologram; the others are still looked at.
    if (latest == materials.rend()) continue;
    // A reverse iterator's base() lies one element further on, hence the step first. In {skin,
    // hologram, cloth}, latest stands for index 1 and its base() for index 2, so
    // next(latest).base() is index 1, the one to erase.
    materials.erase(std::next(latest).base());
    body->SetSharedMaterials(std::move(materials));
  }
}

void GameTownSceneControl::DescribeTouch(engine::TypeOf<Self>& type) {
  // Replaces the table and the callbacks together, in the order of the fields of TownScripts;
  // there is no way here to change a single one. SyncOwnPlayerPos relies on the table and on
  // heading.
  type.Method("SetClickObjCallbackLuaFunc",
              [](Self& self, engine::Table table, Callable clicked, Callable ended, Callable stopped, Callable heading,
                 Callable act) { self.scripts_ = {table, clicked, ended, stopped, heading, act}; })
      .Method("SetOwnPlayerCanClick", &Self::SetCanClick)
      .Method("AddExcludeOnUGUIModuleList", [](Self& self, std::string name) { self.clicks_.Touch().LetThrough(name); })
      .Method("SetPanCheckMoveValue",
              [](Self& self, float drag, float zoom) { self.clicks_.SetLeastMoves(drag, zoom); })
      .Method("SetJoyStickUIPenetrateArea",
              [](Self& self, float width, float height) {
                // Both are shares of the screen and not pixels, since SceneTouch multiplies them
                // by its size: {0.3, 0.5} opens the left 30 percent of the lower half.
                self.clicks_.Touch().open_part = {width, height};
              })
      .Method(
          "SetPanLeftCallbackFunc",
          [](Self& self, std::function<void(engine::Vector2)> callback) { self.clicks_.Touch().on_drag = callback; })
      .Method("ResetCameraTarget", [](Self& self) { self.views_.ResetTarget(); })
      .Method("SetSceneObjHeadLookCameraTarget",
              [](Self& self, SceneObjEnum place, bool is_looked_at) {
                const SceneObject* object = self.places_.Get(place);
                auto* view = object ? object->Get<HeadLookCameraConfigObj>() : nullptr;
                // Changes the setting on the place itself and leaves the camera alone here. A
                // place that is missing or has no such setting is passed over.
                if (view) view->m_IsSetConfigToTarget = is_looked_at;
              })
      .Method("GetHeadLookCameraYawAngle",
              [](Self& self) {
                const HeadLookCamera* camera = self.Camera();
                // Gives 0 if there is no camera or it has no present setting, which scripts can't
                // tell from a real angle of 0.
                return camera && camera->NowConfig() ? camera->NowConfig()->m_YawAngle : 0;
              })
      .Method("CreateGroundEffect", [](Self& self, Vector3 position) { self.views_.ShowMarker(position); })
      .Method("DeleteGroundEffect", [](Self& self) { self.views_.HideMarker(); })
      .Method("AddHologramMaterial", &AddHologram)
      .Method("RemoveHologramMaterial", &RemoveHologram);
}

void GameTownSceneControl::Describe(engine::TypeOf<Self>& type) {
  // The base comes first, and then the groups add their methods to the same description.
  type.ForScripts().Base<SceneDollBase>().Static<&Self::GetInst>();
  DescribePlaces(type);
  DescribePeople(type);
  DescribeWays(type);
  DescribeTouch(type);
  type.Method<&Self::SyncOwnPlayerPos>().Method<&Self::SetCanHideObjShowState>().Method<&Self::Release>();

  // These can be changed while the town runs. CanClick is a property and not a field because its
  // value is kept the other way round, as ignores_all of the touch.
  type.Field<&Self::PlayerMoveSpeed>()
      .Field<&Self::MoveIsUseTimeDelta>()
      .Field<&Self::MoveDisPerFrame>()
      .Field<&Self::PlayerMoveAcceleration>()
      .Field<&Self::PlayerMoveAniSpeed>()
      .Field<&Self::m_fSyncPosTime>()
      .Field<&Self::IsCanJoyStickUntilAutoGoto>()
      .Field<&Self::CheckCameraCanViewLength>()
      .Field<&Self::CheckCameraCanViewBound>()
      .Field<&Self::OwnPlayerLeaveHomeDoorOpenTime>()
      .Field<&Self::OwnPlayerLeaveHomeAniTime>()
      .Property("CanClick", &Self::CanClick, &Self::SetCanClick)
      .Field<&Self::ClickObjFunc>()
      .Field<&Self::PanLeftCallback>();
  // Mostly references that the scene fills in. The last two are distances, and like the speeds
  // above they count for people who are created afterwards.
  type.Field<&Self::m_OwnHeroRoot>()
      .Field<&Self::m_OtherHeroRoot>()
      .Field<&Self::m_SceneObjsRoot>()
      .Field<&Self::m_CabHideSceneRoot>()
      .Field<&Self::m_CameraMoveAnimator>()
      .Field<&Self::m_HomeDoorAnimator>()
      .Field<&Self::m_RuntimeAnimatorController>()
      .Field<&Self::hologramMat>()
      .Field<&Self::OffsetOfDesAndMaster>()
      .Field<&Self::OffsetOfPetAndMaster>();
}

}  // namespace pelm
