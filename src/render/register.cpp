/*
 * Makes the render types known to the engine's type register and describes two of them for
 * scripts.
 */
#include "render/register.h"

#include "engine/type/type_of.h"
#include "render/add_gui_overlay_shader.h"
#include "render/animation_curve_helper.h"
#include "render/audio_manager.h"
#include "render/blur_shot_manager.h"
#include "render/game_town_shader_control.h"
#include "render/geometry/bezier_curve.h"
#include "render/gradient.h"
#include "render/shadow_projector.h"
#include "render/sorting_layer_controller.h"

namespace pelm {

void AnimationCurveHelper::Describe(engine::TypeOf<AnimationCurveHelper>& type) {
  type.ForScripts().Field<&AnimationCurveHelper::curve>().Method<&AnimationCurveHelper::Evaluate>();
}

void GameTownShaderControl::Describe(engine::TypeOf<GameTownShaderControl>& type) {
  // Scripts are given the static GetInst here and no fields, so they reach the object through it.
  type.ForScripts().Static<&GameTownShaderControl::GetInst>();
}

void RegisterRender() {
  // A new type of this folder has to be added to one of these calls as well; a Describe alone does
  // not register it.
  engine::Type::Register<GameTownShaderControl, SortingLayerController, AnimationCurveHelper, Gradient>();
  engine::Type::Register<AudioManager, SoundType, BlurShotManager, ShadowProjector, AddGUIOverlayShader>();
  engine::Type::Register<BezierPoint, BezierCurve>();  // for scenes
}

}  // namespace pelm
