/*
 * Turns taps on the town into calls of its script, and slides into camera zoom. SceneTouch hands
 * the hits of a tap to Tell, which gives each hit that counts a kind and an id, calls clicked for
 * it, and closes with one click_ended. Zoom has a pan gesture of its own but asks touch_ whether a
 * drag is going on, so Begin and End switch both together.
 */
#include "scene/town/town_clicks.h"

#include "actor/camera/control/head_look_camera.h"
#include "actor/doll/doll_control.h"
#include "engine/base/number_text.h"
#include "engine/base/text.h"
#include "engine/input/gestures.h"
#include "engine/object/layers.h"
#include "engine/render/screen.h"
#include "scene/town/game_town_scene_control.h"
#include "script/behaviour/delay_lua_fun.h"

namespace pelm {

using engine::SceneObject;
using engine::The;
using Kind = SceneClickObjTypeEnum;

TownClicks::TownClicks(GameTownSceneControl& town) : town_(town) {
  touch_.open_part = {0.4f, 0.8f};
  touch_.drags_are_no_taps = true;
  touch_.on_tap = [this](const SceneTouch::Hits& hits) { Tell(hits); };
}

void TownClicks::Begin() {
  touch_.Begin();
  // A second Begin keeps the gesture it has, so one slide can't zoom twice.
  if (zoom_) return;
  zoom_ = The<engine::Gestures>().OnPan([this](const engine::PanGesture& pan) { Zoom(pan); });
  zoom_->least_cm = least_zoom_;
}

void TownClicks::End() {
  touch_.End();
  zoom_ = nullptr;
}

void TownClicks::SetLeastMoves(float drag, float zoom) {
  touch_.least_drag = drag;
  least_zoom_ = zoom;
  if (zoom_) zoom_->least_cm = zoom;
}

void TownClicks::Zoom(const engine::PanGesture& pan) {
  if (DelayLuaFun::IsInCountDown() || !town_.CanClick() || !touch_.IsDragging()) return;
  // Where the slide began decides: on a screen 1000 wide, one from x = 400 is left out and one
  // from 500 zooms, wherever the finger goes later.
  if (pan.BeganAt().x <= 0.4f * The<engine::Screen>().Size().x) return;  // the joystick's part
  if (HeadLookCamera* camera = town_.Camera()) camera->ChangeCameraDistanceByOffset(-pan.Delta().y);
}

void TownClicks::Tell(const SceneTouch::Hits& hits) {
  if (town_.Entry().IsFlightEnding()) return;
  town_.Views().HideMarker();
  for (const engine::RayHit& hit : hits) {
    // A tag with "block" anywhere in it, in capitals or not, keeps its hit from the script.
    if (hit.object && engine::Lower(hit.object->tag).find("block") == std::string::npos) Tell(hit);
  }
  const TownScripts scripts = town_.Scripts();
  scripts.click_ended(scripts.self);
}

namespace {
struct Click {
  Kind kind = Kind::None;
  int id = -1;
};
}  // namespace

static Click PlaceClick(const SceneObject& object, const HeadLookCameraConfig& view) {
  Click click;
  if (view.m_HeadLookCameraType == HeadLookCameraType::Point) click.kind = Kind::PointFunc;
  if (view.m_HeadLookCameraType == HeadLookCameraType::Area) click.kind = Kind::AreaFunc;
  // An unknown name leaves the id at -1, while the kind still stands.
  if (const auto place = TownPlaces::Named(object.name)) click.id = static_cast<int>(*place);
  return click;
}

/// "Pet_27_doll" is the pet of player 27.
static Click PersonClick(const SceneObject& object, int own_id) {
  const auto parts = engine::Split(object.name, '_');
  const auto id = parts.size() == 3 ? engine::ParseInteger(parts[1]) : std::nullopt;
  // Whatever doesn't split into three parts with a number in the middle counts as the own player,
  // whose name holds no number.
  if (!id) return {Kind::OwnPlayer, -2};
  if (parts[0] == "OtherPlayer") return {Kind::OtherPlayer, *id};
  if (parts[0] == "Pet") return {*id == own_id ? Kind::OwnPet : Kind::OtherPet, *id};
  return {Kind::None, *id};
}

void TownClicks::Tell(const engine::RayHit& hit) {
  const SceneObject& object = *hit.object;
  Click click{Kind::Walk, -3};
  if (const auto* place = object.Get<HeadLookCameraConfigObj>()) {
    click = PlaceClick(object, *place->m_Config);
    // A delay of 0 becomes 0.001, and a negative one means that act isn't called. This comes on
    // top of clicked below, which doesn't wait. The town may be gone when the time is up, hence
    // the Ref.
    if (const float delay = place->m_Config->m_ActionTimeDelay; delay >= 0) {
      town_.Timers().Wait(std::max(delay, 0.001f), [town = engine::Ref(&town_), target = hit.object, click] {
        if (!town) return;
        const TownScripts scripts = town->Scripts();
        scripts.act(scripts.self, click.kind, target, click.id);
      });
    }
  } else if (object.Get<DollControl>()) {
    click = PersonClick(object, town_.People().OwnId());
  } else if (object.layer == The<engine::Layers>().Find("Character")) {
    return;  // a figure; the doll that it belongs to has a collider of its own
  }
  const TownScripts scripts = town_.Scripts();  // a click may set others
  scripts.clicked(scripts.self, click.kind, hit.point, hit.object, click.id);
}

}  // namespace pelm
