/*
 * Changes a figure's face by putting the two textures of an expression into its material. OnStart
 * adds a button for each expression, and these end in SetExpression, as calls from scripts do.
 */
#include "actor/figure/role_expression_ctrl.h"

#include "engine/control/commands.h"
#include "engine/material/texture.h"
#include "engine/object/scene_object.h"
#include "engine/render/renderer.h"
#include "engine/type/type_of.h"

namespace pelm {

void RoleExpressionCtrl::SetExpression(RoleExpressionType type) {
  const auto expression = std::ranges::find(expressions, type, &ExpressionData::expType);
  auto* face = faceRoot ? faceRoot->Get<engine::Renderer>() : nullptr;
  const auto material = face ? face->OwnMaterial() : nullptr;
  // Everything is looked up before anything changes, so the face never gets one texture without
  // the other.
  if (expression == expressions.end() || !material) return;
  material->values.Edit().textures["_MainTex"] = expression->mainTex;
  material->values.Edit().textures["_BumpMap"] = expression->normalTex;
}

// The enum's value is the index here: Normal is 0, Smile is 1. A new expression before Num needs
// its name at the same place, or the loops below read past the end.
static constexpr const char* kNames[] = {"Normal", "Smile"};

void RoleExpressionCtrl::OnStart() {
  for (int i = 0; i < static_cast<int>(RoleExpressionType::Num); ++i) {
    // The lambda copies i, so each button keeps its own expression.
    engine::The<engine::Commands>().AddButton(*this, kNames[i], "is what the face of the latest figure shows then",
                                              [this, i] { SetExpression(static_cast<RoleExpressionType>(i)); });
  }
}

void Describe(engine::TypeOf<RoleExpressionType>& type) {
  for (int i = 0; i < static_cast<int>(RoleExpressionType::Num); ++i) {
    type.Constant(kNames[i], static_cast<RoleExpressionType>(i));
  }
}

void ExpressionData::Describe(engine::TypeOf<ExpressionData>& type) {
  type.Field<&ExpressionData::expType>().Field<&ExpressionData::mainTex>().Field<&ExpressionData::normalTex>();
}

void RoleExpressionCtrl::Describe(engine::TypeOf<RoleExpressionCtrl>& type) {
  type.Field<&RoleExpressionCtrl::faceRoot>()
      .Field<&RoleExpressionCtrl::expressions>()
      .Method<&RoleExpressionCtrl::SetExpression>();
}

}  // namespace pelm
