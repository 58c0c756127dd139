/*
 * Describes AdventureLevelCtrl to scripts, as a table of names with small functions behind them.
 * Describe names the base class, then lets three helpers add the people, the nodes and the camera
 * with touch, and adds the plain fields last. The functions pass calls on to the player's and
 * pet's walkers, nodes_, camera_ and touch_, and many quietly do nothing while the person or doll
 * they need is absent. They are written inside static members of the class, which is why they can
 * reach its private state. The quoted names are what scripts call, so renaming one breaks its
 * callers.
 */
#include "actor/figure/ormun_actor_ctrl.h"
#include "config/log/debug_log.h"
#include "engine/navigation/agent.h"
#include "engine/render/camera.h"
#include "engine/type/type_of.h"
#include "scene/adventure/adventure_level_ctrl.h"
#include "script/transitions/ui_switch_screen_update.h"
#include "script/ui/ui_manager.h"

namespace pelm {

using engine::Quaternion;
using engine::Ref;
using engine::SceneObject;
using engine::Vector3;
using Self = AdventureLevelCtrl;
using Function = std::function<void()>;

// ---- The player and their pet.

void AdventureLevelCtrl::DescribePeople(engine::TypeOf<Self>& type) {
  // Scripts pass all eight values by position. The second string, the float and the first bool are
  // accepted and ignored, but must stay in the list so that the shadow flag is still read from the
  // last place.
  type.Method("CreateOwnPlayer",
              [](Self& self, std::string model, int scale, int id, std::string, Vector3 position, float, bool,
                 bool shadow) {
                // Fills Person in the order of its fields, so a field that is moved or inserted
                // there has to be followed here and in CreatePet.
                self.CreateOwnPlayer({model, scale, id, position, shadow});
              })
      .Method("CreatePet",
              [](Self& self, std::string model, int scale, int id, Vector3 master, bool shadow) {
                // The position is the master's; CreatePet works out the pet's own place from it.
                self.CreatePet({model, scale, id, master, shadow});
              })
      .Method("SetOwePlayerStopDistance",
              [](Self& self, float distance) {
                DollControl* doll = self.player_ ? self.player_->PlayerDoll() : nullptr;
                // Without an enabled agent the distance is neither applied nor remembered.
                // Otherwise it is also stored in the field, so that a player created later starts
                // with it.
                if (!doll || !doll->NavAgent() || !doll->NavAgent()->IsEnabled()) return;
                self.OffsetOfDesAndMaster = distance;
                self.player_->SetStopDistance(distance);
              })
      .Method("SetOwnPlayerCanRunState",
              [](Self& self, bool can) {
                if (!self.player_) return;
                // The flag is the opposite of what scripts pass: can = false sets IsJoyStickStop.
                // The animation call below is made in both cases, not just when the player is
                // stopped.
                self.player_->IsJoyStickStop = !can;
                if (OrmunActorCtrl* actor = self.ActorOf(self.player_.Get())) actor->PlayAnim(AnimType::NONE);
              })
      .Method("SetCanUseJoyStick", [](Self& self, bool can) { self.player_->IsJoyStickMode = can; })
      .Method("LetOwnPlayerAutoGoTo",
              [](Self& self, Vector3 target, PlayerMoveController::Moved arrived) {
                if (!self.player_) return;
                // Set before the walk begins, so that a walk that ends at once already finds its
                // callback.
                self.player_->StopMoveFunc = arrived;
                // GotoTarget needs somewhere to write this, but the script is not told it; it
                // learns of the arrival through the callback.
                bool is_there = false;
                self.player_->GotoTarget(target, false, is_there);
              })
      .Method("StopOwnPlayerAutoGoTo",
              [](Self& self) {
                DollControl* doll = self.player_ ? self.player_->PlayerDoll() : nullptr;
                if (!doll || !doll->NavAgent()) return;
                self.player_->StopMove();
                // The player's own position becomes the destination, so the agent has no way left
                // to go after the stop.
                doll->NavAgent()->SetDestination(self.player_->object().Position());
              })
      .Method("OwnPlayerPlayAnim",
              [](Self& self, AnimType kind, float fade) {
                if (OrmunActorCtrl* actor = self.ActorOf(self.player_.Get())) actor->PlayAnim(kind, fade);
              })
      .Method("SetOwnPlayerShowState",
              [](Self& self, bool show, bool player, bool pet) {
                if (player && self.player_) self.player_->SetShowState(show);
                if (!pet || !self.pet_) return;
                // A hidden pet loses its target, so it has nobody to follow, and gets it back when
                // shown again. While there is no player the target stays null even for a pet that
                // is shown.
                self.pet_->PetTarget = show && self.player_ ? &self.player_->object() : nullptr;
                self.pet_->SetShowState(show);
              })
      .Method("SetOwnPlayerCustomPosRot",
              [](Self& self, Vector3 position, Quaternion rotation, bool stop) {
                // Without a doll the call is dropped and not kept for later, so scripts have to
                // create the player first.
                DollControl* doll = self.player_ ? self.player_->PlayerDoll() : nullptr;
                if (doll) doll->SetPosRot(position, rotation, stop);
              })
      .Method("GetOwnActorCtrl", [](Self& self) { return self.ActorOf(self.player_.Get()); })
      .Method("GetOwnPetActorCtrl", [](Self& self) { return self.ActorOf(self.pet_.Get()); })
      .Method("SetEventRangeFunc",
              [](Self& self, std::function<void(SceneObject*)> entered, std::function<void(SceneObject*)> left,
                 std::function<void(SceneObject*, bool)> stays) {
                // All three are replaced together. An empty function switches its event off, as
                // the callers test each one before the call.
                self.entered_ = entered;
                self.left_ = left;
                self.stays_ = stays;
              })
      .Method<&Self::DelayCallLuaFunction>()
      .Method<&Self::ResetAll>();

  using Switch = UI_SwitchScreen_Update;
  // These take the level only because scripts call them on it. They work on state shared by all
  // levels, which ResetAll does not release; scripts do that with ReleaseSwitchScreen.
  type.Method("SetSwitchScreenParam",
              [](Self&, int depth_bits, int height) { Switch::Instance().SetSwitchScreenParam(depth_bits, height); })
      .Method("DoSwitchScreen", [](Self&, float delay, float hold, bool closes,
                                   Function done) { Switch::Instance().DoCaptureAndPlay(delay, hold, closes, done); })
      .Method("SetSwitchScreenBlackBGShow", [](Self&, bool show) { Switch::SetBlackBGShow(show); })
      .Method("SetSwitchScreenPrefabName",
              [](Self&, std::string screen, std::string door) { Switch::SetPrefabName(screen, door); })
      .Method("ReleaseSwitchScreen", [](Self&) { Switch::ReleaseAll(); });
}

// ---- People and monsters that wait there.

void AdventureLevelCtrl::DescribeNodes(engine::TypeOf<Self>& type) {
  using Arrival = LevelNodes::Arrival;
  using Loaded = LevelNodes::Loaded;
  // Nodes are addressed by their number throughout. LetNodeStopMove, LetNodeCanMove and
  // LetNodeStartMonsterEvent only set what a node does on arrival, whereas
  // CallNodeStartMonsterEvent makes it attack directly.
  type.Method(
          "LoadNode",
          [](Self& self, std::string model, int scale, SceneObject& anchor, int node, bool, bool walks, Loaded loaded) {
            // The first of the two bools is ignored; the second says whether the node walks.
            self.nodes_.Load({model, scale, node, walks}, anchor, loaded);
          })
      .Method("NodeChangeModel",
              [](Self& self, std::string model, int scale, int node, Loaded loaded) {
                // Unlike in LoadNode, the value for walking is left out here and so has its
                // default.
                self.nodes_.ChangeModel({model, scale, node}, loaded);
              })
      .Method("RemoveNode", [](Self& self, int node) { self.nodes_.Remove(node); })
      .Method("NodeDie", [](Self& self, int node, bool is_box,
                            std::function<void(int)> dead) { self.nodes_.Die(node, is_box, dead); })
      .Method("SetNodeShowState",
              [](Self& self, int node, bool show) {
                // An unknown number is ignored here, while NodeMonsterMoveToPlayer logs it.
                if (auto* walker = self.nodes_.Find(node)) walker->SetShowState(show);
              })
      .Method("SetAllNodeObjShowState", [](Self& self, bool show, int but) { self.nodes_.ShowAllBut(but, show); })
      .Method("LetNodeStopMove", [](Self& self, int node) { self.nodes_.SetArrival(node, Arrival::Nothing); })
      .Method("LetNodeCanMove", [](Self& self, int node) { self.nodes_.SetArrival(node, Arrival::Idle); })
      .Method("LetNodeStartMonsterEvent", [](Self& self, int node) { self.nodes_.SetArrival(node, Arrival::Attack); })
      .Method("CallNodeStartMonsterEvent", [](Self& self, int node) { self.nodes_.Attack(node); })
      .Method("NodeMonsterMoveToPlayer",
              [](Self& self, int node) {
                PlayerMoveController* walker = self.nodes_.Find(node);
                if (!walker) DebugLog::LogErrorFormat("NodeMonsterMoveToPlayer can't find {0}", node);
                bool is_there = false;
                // After a missing node has been logged, the test of walker ends this early and the
                // script gets false twice. The same happens, without a log, when there is no
                // PlayerMoveObj. GotoTargetObj writes is_there, so it has to run in a statement of
                // its own before the tuple reads it.
                const bool sets_out =
                    walker && self.PlayerMoveObj && walker->GotoTargetObj(*self.PlayerMoveObj, false, is_there);
                return std::tuple(sets_out, is_there);
              })
      .Method("LetNpcRandomWalk",
              [](Self& self, int node, Vector3 centre, float range) { self.nodes_.Wander(node, centre, range); })
      .Method("RandomPoint", [](Self&, Vector3 centre, float range) {
        const auto point = RandomPoint(centre, range);
        // The first value tells whether a place was found. If not, the second is the centre
        // itself, so scripts have to look at the first before they rely on it.
        return std::tuple(point.has_value(), point.value_or(centre));
      });

  type.Method("LetNpcFaceToPlayer",
              [](Self& self, int node) {
                DollControl *npc = self.nodes_.DollOf(node), *own = self.player_ ? self.player_->PlayerDoll() : nullptr;
                // Turns the node's doll towards the player's and leaves the player as they are;
                // LetPlayerFaceToNpc does the reverse. Both need both dolls.
                if (npc && own) npc->object().LookAt(own->object().Position());
              })
      .Method("LetPlayerFaceToNpc",
              [](Self& self, int node) {
                DollControl *npc = self.nodes_.DollOf(node), *own = self.player_ ? self.player_->PlayerDoll() : nullptr;
                if (npc && own) own->object().LookAt(npc->object().Position());
              })
      .Method("GetNodeObj",
              [](Self& self, int node) -> SceneObject* {
                // This is the object that walks, and GetNodeModelObj gives the model of its doll.
                // The first can exist while the second is still null, so scripts have to test each
                // for itself.
                PlayerMoveController* walker = self.nodes_.Find(node);
                return walker ? &walker->object() : nullptr;
              })
      .Method("GetNodeModelObj",
              [](Self& self, int node) -> SceneObject* {
                DollControl* doll = self.nodes_.DollOf(node);
                return doll ? doll->ModelObj() : nullptr;
              })
      .Method("GetNodeActorCtrl", [](Self& self, int node) { return self.ActorOf(self.nodes_.Find(node)); })
      .Method("SetNodeModelCustomPosRot", [](Self& self, int node, Vector3 position, Quaternion rotation, bool stop) {
        DollControl* doll = self.nodes_.DollOf(node);
        // Asks for the model too, which SetOwnPlayerCustomPosRot does not: for a node whose model
        // is absent the call has no effect.
        if (doll && doll->ModelObj()) doll->SetPosRot(position, rotation, stop);
      });
}

// ---- The camera, and touch.

void AdventureLevelCtrl::DescribeCamera(engine::TypeOf<Self>& type) {
  // Taps are stored in tapped_ and not in touch_.on_tap, because the constructor has put a
  // function there that turns hits into objects. Drags need no such step and go straight to
  // touch_.on_drag. The second number of SetPanCheckMoveValue is ignored.
  type.Method("InitLevel", [](Self& self) { self.camera_.Begin(); })
      .Method("SetUseSubCamera", [](Self& self, bool use) { self.camera_.UseSubCamera(use); })
      .Method("AddCameraLayerNames", [](Self& self, std::string name) { self.camera_.AddLayer(name); })
      .Method("ResetCameraPos", [](Self& self, Vector3 start) { self.camera_.Place(start); })
      .Method("SetUpdateCameraPosState", [](Self& self, bool follows) { self.camera_.follows = follows; })
      .Method("GetSubCamera", [](Self& self) { return self.camera_.Get(); })
      .Method("GetUICamera", [](Self&) { return UIManager::UICamera(); })
      .Method("SetCameraPosLimit", [](Self&, Vector3, Vector3) {})  // only the objects count
      .Method("SetCameraPosLeftLimit", [](Self&, Vector3) {})
      .Method("SetCameraPosRightLimit", [](Self&, Vector3) {})
      .Method("SetCameraPosLeftLimitObj", [](Self& self, Ref<SceneObject> end) { self.camera_.left_end = end; })
      .Method("SetCameraPosRightLimitObj", [](Self& self, Ref<SceneObject> end) { self.camera_.right_end = end; })
      .Method("ResetLastOkCameraPos", [](Self& self) { self.camera_.ForgetEnds(); })
      .Method("AddExcludeOnUGUIModuleList", [](Self& self, std::string name) { self.touch_.LetThrough(name); })
      .Method("SetPanCheckMoveValue", [](Self& self, float pixels, float) { self.touch_.least_drag = pixels; })
      .Method("SetPanLeftCallbackFunc",
              [](Self& self, std::function<void(engine::Vector2)> callback) { self.touch_.on_drag = callback; })
      .Method("SetTapCallbackFunc",
              [](Self& self, std::function<void(SceneObject*)> callback) { self.tapped_ = callback; });

  // Adds a property that reads and writes one vector of the camera. The inner functions take
  // member by value, because they are still called after this function has returned and its locals
  // are gone.
  const auto vector = [&](const char* name, auto member) {
    type.Property(
        name, [member](const Self& self) { return self.camera_.*member; },
        [member](Self& self, Vector3 value) { self.camera_.*member = value; });
  };
  // The names on the left are the scripts' spelling and are independent of the members on the
  // right; they have to stay exactly as they are.
  vector("m_MainCameraOrginPos", &LevelCamera::main_camera_start);
  vector("m_CameraAndPlayerOffset", &LevelCamera::player_offset);
  vector("m_CameraPosOffset", &LevelCamera::offset);
  vector("m_CameraRot", &LevelCamera::angles);
  vector("m_CameraOriginPos", &LevelCamera::origin);
  // Stored the other way round: setting CanClick to false sets ignores_all to true, and reading
  // turns it back.
  type.Property(
      "CanClick", [](const Self& self) { return !self.touch_.ignores_all; },
      [](Self& self, bool can) { self.touch_.ignores_all = !can; });
}

void AdventureLevelCtrl::Describe(engine::TypeOf<Self>& type) {
  // Scripts thereby get what SceneDollBase describes as well, without it being listed again here.
  type.ForScripts().Base<SceneDollBase>();
  DescribePeople(type);
  DescribeNodes(type);
  DescribeCamera(type);
  // Speeds, offsets and the like are copied into a walker when it is created, so writing them does
  // not change a player or pet that is already there. Writing PanLeftCallback does not set up
  // drags; SetPanLeftCallbackFunc does.
  type.Field<&Self::SceneObj>()
      .Field<&Self::PlayerRoot>()
      .Field<&Self::EventRoot>()
      .Field<&Self::PlayerMoveObj>()
      .Field<&Self::PlayerPetMoveObj>()
      .Field<&Self::PlayerModelObj>()
      .Field<&Self::PlayerPetModelObj>()
      .Field<&Self::PlayerMoveSpeed>()
      .Field<&Self::MoveIsUseTimeDelta>()
      .Field<&Self::MoveDisPerFrame>()
      .Field<&Self::PetMoveIsUseTimeDelta>()
      .Field<&Self::PetMoveDisPerFrame>()
      .Field<&Self::PetMoveSpeed>()
      .Field<&Self::IsPetUseJoystickMode>()
      .Field<&Self::PlayerMoveAcceleration>()
      .Field<&Self::PlayerMoveAniSpeed>()
      .Field<&Self::OffsetOfDesAndMaster>()
      .Field<&Self::OffsetOfPetAndMaster>()
      .Field<&Self::NpcForwardHalfAngle>()
      .Field<&Self::IsCanJoyStickUntilAutoGoto>()
      .Field<&Self::NodeMoveSpeed>()
      .Field<&Self::NodeMoveAcceleration>()
      .Field<&Self::PanLeftCallback>();
}

}  // namespace pelm
