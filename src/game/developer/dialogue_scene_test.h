#pragma once

#include <string>

#include "engine/math/math.h"
#include "engine/object/behaviour.h"
#include "game/developer/id_picker.h"

namespace pelm {

/// For developers: shows one character after the other as a dialogue would. The commands Reload, Pre and Next lead on.
class DialogueSceneTest : public engine::Behaviour {
 public:
  int DialogueID = 0;
  bool TamerMode = false;                    // players' characters instead of creatures
  int ActorID = 0, TamerID = 0;              // the one that was shown last; the other is 0
  int ActorIDMin = 101, ActorIDMax = 10000;  // others are left out

  // How the script module GL_DialogueCtrl shows them.
  engine::Vector2 ActorPos{0, 0};
  int ActorScale = 100;
  engine::Vector2 RawImageSize{1200, 1200}, RawImageAnchoredPosition{0, 200};
  float RenderTextureSizeRatio = 1;
  engine::Vector3 ModelPosToCamera{0, -0.86f, 2.65f};
  float ModelRotate = 160;
  int antiAliasing = 1;

  std::string Config_Type = "main", language_Type = "cn";  // stand in scenes; nothing depends on them

  static void Describe(engine::TypeOf<DialogueSceneTest>& type);

 private:
  void OnStart() override;
  void Update() override;
  void Reload();
  void Step(int by);

  IdPicker ids_;
  bool is_started_ = false;
};

}  // namespace pelm
