#pragma once

#include <memory>
#include <vector>

#include "engine/object/behaviour.h"

namespace engine {
class Texture;
}

namespace pelm {

/// What a face can say.
enum class RoleExpressionType { Normal, Smile, Num };
void Describe(engine::TypeOf<RoleExpressionType>& type);

struct ExpressionData {
  RoleExpressionType expType = RoleExpressionType::Normal;
  std::shared_ptr<engine::Texture> mainTex, normalTex;

  static void Describe(engine::TypeOf<ExpressionData>& type);
};

/// Lets a figure smile: its face is a texture, and there is one for each expression.
class RoleExpressionCtrl : public engine::Behaviour {
 public:
  void SetExpression(RoleExpressionType type);  // does nothing if the face has no such expression

  static void Describe(engine::TypeOf<RoleExpressionCtrl>& type);

 private:
  void OnStart() override;

  engine::Ref<engine::SceneObject> faceRoot;  // with the face's renderer
  std::vector<ExpressionData> expressions;
};

}  // namespace pelm
