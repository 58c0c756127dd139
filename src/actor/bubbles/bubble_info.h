#pragma once

#include <functional>
#include <optional>
#include <string>

#include "actor/bubbles/bubble_kinds.h"
#include "assets/held_template.h"
#include "engine/math/math.h"
#include "engine/object/behaviour.h"
#include "text/language_service.h"

namespace engine {
class Camera;
class Image;
class Outline;
class Shadow;
class Text;
}  // namespace engine

namespace pelm {

class CameraModule;

/// A bubble over somebody's head: a name, a word, a title. It stands on one canvas with all others and follows the
/// object that this component is on.
class BubbleInfo : public engine::Behaviour {
 public:
  BubbbleTypeEnum EBubbleType = BubbbleTypeEnum::BUBBLE_INFO;

  // ---- What it says. A number from 1 on stands for a text of the tables.
  void SetText(std::string title, std::string message);
  void SetTextID(int title, int message);
  TextType TitleType = TextType::INTERFACE;  // the table of the title's number
  void SetTitleGray(bool gray);

  // ---- Where it is.
  engine::Vector3 UIOffset{0, 0, 0};    // from what it follows
  bool RotateSameCamera = false;        // it faces the camera; else it turns with what it follows
  engine::Vector3 UIRotation{0, 0, 0};  // degrees that it is turned by besides, unless it faces the camera
  engine::Vector3 UIScale{1, 1, 1};
  bool IsAutoSize = false;                          // looks equally large from everywhere, if it faces the camera
  void SetCustomTrans(engine::SceneObject* point);  // follows that instead of its own object
  void SetTransToHeadMarkPos(bool follow);          // the place for it over a person's head

  // ---- When it is seen.
  void Set3DUIShowState(bool show);
  float CheckCameraCanViewLength = 0;    // how far away it may be; 0: that doesn't matter, nor whether it is in view
  float CheckCameraCanViewBound = 0.1f;  // half of its width, which may stick out of the view
  void CheckMainCameraCanView();

  // ---- What shows it. It comes some frames later, and is made anew when IsLoadOk is cleared.
  bool IsLoadOk = false;
  engine::SceneObject* UIRootObj() const { return shown_.Get(); }
  std::function<void(engine::SceneObject*)> LoadUIObjCompleteCall;
  void RunUIObjLoadCompleteCallback() const;
  using Created = std::function<void(engine::SceneObject*)>;
  void Create3DUIByCustomPrefab(std::string nodeName, std::string prefabName, bool isOverlay, Created callback);
  void Release3DUI(bool isDelayed);  // by a second

  engine::Ref<engine::Text> TextTitle() const { return title_; }
  void SetTextTitle(engine::Ref<engine::Text> text);
  engine::Ref<engine::Image> ImageBG, ImageBGGray;

  // ---- All bubbles.
  static engine::SceneObject& UICanvas_3D_Obj();  // holds them
  static void PreLoadPrefab() { BubblePrefabs::Load(); }
  static void SetUICanvas3DObjShow(bool show);
  static void ReleaseAllSubNode();  // and their templates
  static void PrefabDicClear() { BubblePrefabs::Release(); }

  static void Describe(engine::TypeOf<BubbleInfo>& type);

 private:
  void OnStart() override { Build(); }
  void Update() override;
  void OnDisable() override;

  void Build();
  void BuildFrom(const engine::SceneObject& prefab, const BubbleKind& kind);
  engine::SceneObject& Show(const engine::SceneObject& prefab, const std::string& name);
  void FindHeadMark();
  void Follow();
  void Place(const engine::SceneObject& point, const engine::Camera& camera);
  engine::Camera* GameCamera();

  void Refresh();
  void ApplyGray();
  void RefreshTitle();
  void RefreshMessage();

  std::string m_Title = "Title", m_Message = "Message";
  int m_TitleID = 0, m_MessageID = 0;
  TextType m_MessageIDType = TextType::INTERFACE;  // of the grey message only
  bool m_NeedOverlayShader = false;                // it is seen through the scene
  bool is_gray_ = false, shows_gray_ = false;
  bool is_wanted_ = true, can_be_seen_ = false;

  engine::Ref<engine::SceneObject> shown_;
  engine::Ref<engine::Text> title_, gray_title_, message_, gray_message_;
  engine::Ref<engine::Outline> title_outline_;
  engine::Ref<engine::Shadow> title_shadow_;

  engine::Ref<engine::SceneObject> followed_, head_mark_;
  bool looks_for_head_mark_ = false;

  struct Custom {
    std::string node_name, prefab_name;
    Created callback;
    std::optional<HeldTemplate> prefab;
  } custom_;
};

/// Whether a camera has a point in view that is so wide to both sides, and no farther away than `length`.
bool IsInView(const engine::Camera& camera, engine::Vector3 point, float half_width, float length);

}  // namespace pelm
