/*
 * Runs the guild hall: scripts create, send and remove members by id, and members_ holds their
 * walkers. Places that scripts register are the goals among which wandering members choose. Taps
 * and drags come in through touch_, which runs while the object is enabled, and a tap ends in the
 * script's GetClickObjFun. The speeds and the joystick setting are read when a member is created,
 * so they have to be set before that.
 */
#include "scene/guild/game_guild_scene_control.h"

#include "actor/bubbles/bubble_info.h"
#include "engine/base/random.h"
#include "engine/type/type_of.h"
#include "render/shadow_projector.h"
#include "scene/people/random_ground.h"

namespace pelm {

using engine::The;
using engine::Vector3;

// Set on creation and again on enabling, so with two halls GetInst gives the one that was enabled
// last.
static engine::Ref<GameGuildSceneControl> instance;

GameGuildSceneControl* GameGuildSceneControl::GetInst() { return instance.Get(); }

void GameGuildSceneControl::OnCreate() {
  instance = this;
  // A starting value, which scripts replace through SetJoyStickUIPenetrateArea.
  touch_.open_part = {0.4f, 0.8f};
  touch_.on_tap = [this](const SceneTouch::Hits& hits) { TellTapped(hits); };
}

void GameGuildSceneControl::OnEnable() {
  instance = this;
  BubbleInfo::SetUICanvas3DObjShow(true);
  touch_.Begin();
}

void GameGuildSceneControl::TellTapped(const SceneTouch::Hits& hits) {
  // Takes the last hit of the list. A tap that hits nothing leaves the old name and still calls
  // the script: after "Door", a tap into the void reports "Door" again.
  if (!hits.empty() && hits.back().object) ClickObjParam = hits.back().object->name;
  if (GetClickObjFun) GetClickObjFun(ClickObjParam);
}

// ---- Its members.

void GameGuildSceneControl::CreateOtherPlayer(const Member& member) {
  // Whoever has this id goes first, so creating id 5 twice leaves one member 5 with the newer
  // data.
  RemoveOnePlayer(member.id);
  PlayerMoveController& walker = members_.Add(member.id, {.model = member.model,
                                                          .scale = member.scale,
                                                          .name = "OtherPlayer_" + std::to_string(member.id),
                                                          .parent = m_OtherHeroRoot,
                                                          .position = member.position,
                                                          .type = DollTypeEnum::OtherPlayer,
                                                          .walks = true,
                                                          .can_be_tapped = true});
  // The doll has to exist as soon as Add returns; there is no check for null here.
  DollControl& doll = *walker.PlayerDoll();
  // The own player starts at a yaw of 0, while the others get a random one so that they don't all
  // face the same way.
  const int yaw = member.is_own ? 0 : The<engine::Random>().Whole(0, 360);
  doll.SetBornPos(member.position, static_cast<float>(yaw));
  doll.HPOffsetY = member.head_offset;
  if (member.is_own) {
    walker.SetIsOwePlayer(true);
    // Copied now: a later change of the hall's setting doesn't reach a player who is already
    // there.
    walker.IsCanJoyStickUntilAutoGoto = IsCanJoyStickUntilAutoGoto;
    walker.IsJoyStickMode = true;
  }
  walker.SetPlayerSpeed(PlayerMoveSpeed, PlayerMoveAcceleration);
  walker.SetPlayerName(member.name, true, 0, 0.1f);
  // The own player stops here even if wanders is set, as the user steers it.
  if (!member.wanders || member.is_own) return;
  // Each member draws its own number from 1 to 10, so they don't move in step. The function looks
  // at places_ whenever it is called, so places registered after the member count too.
  members_.LetWander(member.id, The<engine::Random>().Real(1, 10), [this]() -> std::optional<Vector3> {
    // No place yet, or one whose object is gone, gives no goal rather than the zero point.
    if (places_.empty()) return {};
    // A map has no index, so the iterator is stepped forward. The draw must stay below the size:
    // with 3 places it is 0, 1 or 2, and 3 steps would reach end().
    const auto place = std::next(places_.begin(), The<engine::Random>().Whole(0, static_cast<int>(places_.size())));
    return place->second ? RandomGroundNear(place->second->Position()) : std::nullopt;
  });
}

bool GameGuildSceneControl::OnePlayerGotoObj(int id, engine::SceneObject& target) {
  PlayerMoveController* member = members_.Find(id);
  bool is_there = false;
  // False if there is no such member; whether it already stood at the target isn't passed on.
  return member && member->GotoTargetObj(target, true, is_there);
}

// Scripts can call this and OnDestroy does so again, so every step has to bear a second run. The
// shadow list is emptied before the members it may refer to are removed.
void GameGuildSceneControl::Release() {
  ShadowProjector::RemoveAllShadowCasterList();
  RemoveAllPlayer();
  BubbleInfo::SetUICanvas3DObjShow(true);
  ReleaseAll();
}

void GameGuildSceneControl::Describe(engine::TypeOf<GameGuildSceneControl>& type) {
  using Self = GameGuildSceneControl;
  type.ForScripts()
      .Base<SceneDollBase>()
      .Static<&Self::GetInst>()
      .Method("AddExcludeOnUGUIModuleList", [](Self& self, std::string name) { self.touch_.LetThrough(name); })
      .Method("OnClickObjFunc", [](Self& self, SceneTouch::Hits hits) { self.TellTapped(hits); })
      .Method("CreateOtherPlayer",
              [](Self& self, std::string model, int scale, int id, std::string name, Vector3 position, bool wanders,
                 int head_offset, bool is_own) {
                // Filled by position, so the order of the fields in Member has to match this list;
                // swapping scale and id there would compile and mix them up.
                self.CreateOtherPlayer({model, scale, id, name, position, wanders, head_offset, is_own});
              })
      .Method<&Self::OnePlayerGoto>()
      .Method<&Self::RemoveOnePlayer>()
      .Method("SetSceneObjPos",
              [](Self& self, int id, engine::Ref<engine::SceneObject> place) { self.places_.emplace(id, place); })
      .Method("GetSceneObjPos",
              [](Self& self, int id) {
                // Scripts get two values, whether the place is known and where it is. A place
                // whose object is gone counts as unknown and gives zero, so the first value has to
                // be looked at before the second.
                const auto place = self.places_.find(id);
                const bool is_known = place != self.places_.end() && place->second;
                return std::tuple(is_known, is_known ? place->second->Position() : engine::kZero);
              })
      .Static("RandomPoint", [](Vector3 centre) { return RandomPoint(centre); })
      .Static<&RandomPoint>()
      .Method<&Self::RemoveAllPlayer>()
      .Method("ModifyPlayerNickName",
              [](Self& self, int id, std::string name) {
                // An unknown id is ignored; the other arguments are those used at creation, so a
                // renamed member looks as before.
                if (auto* member = self.members_.Find(id)) member->SetPlayerName(name, true, 0, 0.1f);
              })
      .Method("SetOnePlayerHeadWord",
              [](Self& self, int id, std::string word, float seconds, bool faces_camera) {
                if (auto* member = self.members_.Find(id)) {
                  member->SetPlayerHeadWord(word, seconds, faces_camera, false, 0, 0.1f);
                }
              })
      .Method<&Self::Release>()
      .Method("SetPanLeftCallbackFunc",
              [](Self& self, std::function<void(engine::Vector2)> callback) { self.touch_.on_drag = callback; })
      .Method("SetJoyStickUIPenetrateArea", [](Self& self, float width, float height) {
        self.touch_.open_part = {width, height};
      });

  type.Field<&Self::GetClickObjFun>()
      .Field<&Self::ClickObjParam>()
      .Field<&Self::PlayerMoveSpeed>()
      .Field<&Self::PlayerMoveAcceleration>()
      .Field<&Self::PlayerMoveAniSpeed>()
      .Field<&Self::IsCanJoyStickUntilAutoGoto>()
      .Field<&Self::m_OtherHeroRoot>();
}

}  // namespace pelm
