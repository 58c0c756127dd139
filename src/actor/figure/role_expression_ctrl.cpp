#include "actor/figure/role_expression_ctrl.h"

#include "engine/material/texture.h"
#include "engine/object/scene_object.h"
#include "engine/render/renderer.h"
#include "engine/type/type_of.h"

namespace pelm {

void RoleExpressionCtrl::SetExpression(RoleExpressionType type) {
  const auto expression = std::ranges::find(expressions, type, &ExpressionData::expType);
  auto* face = faceRoot ? faceRoot->Get<engine::Renderer>() : nullptr;
  const auto material = face ? face->OwnMaterial() : nullptr;
  if (expression == expressions.end() || !material) return;
  material->values.Edit().textures["_MainTex"] = expression->mainTex;
  material->values.Edit().textures["_BumpMap"] = expression->normalTex;
}

void Describe(engine::TypeOf<RoleExpressionType>& type) {
  type.Constant("Normal", RoleExpressionType::Normal).Constant("Smile", RoleExpressionType::Smile);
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
