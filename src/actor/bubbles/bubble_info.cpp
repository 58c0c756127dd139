/*
 * Shows a bubble with texts and pictures on a canvas in the world that all bubbles share, and
 * keeps it at its object or at another point. Update calls Build until IsLoadOk is set, and then
 * Follow decides each time whether the bubble is seen, and where. Build takes a prefab by kind or
 * starts loading a custom one, and both ways end in Show. Texts and the gray state are kept in
 * fields, so they can be set before there is a bubble, and Refresh writes them to it. The canvas
 * and the list of bubbles belong to Bubbles, which is reached through OfVisit.
 */
#include "actor/bubbles/bubble_info.h"

#include <vector>

#include "actor/bubbles/has_head.h"
#include "actor/camera/camera_module.h"
#include "assets/bundle_load_manager.h"
#include "config/visit.h"
#include "engine/object/scenes.h"
#include "engine/render/camera.h"
#include "engine/tween/tween.h"
#include "engine/ui/area.h"
#include "engine/ui/canvas.h"
#include "engine/ui/graphics/image.h"
#include "engine/ui/graphics/shadow.h"
#include "engine/ui/graphics/text.h"
#include "framework/game_modules.h"
#include "render/add_gui_overlay_shader.h"
#include "script/host/call_method.h"
#include "script/ui/layers.h"
#include "script/ui/ui_tools.h"
#include "ui/part.h"

namespace pelm {

using engine::Camera;
using engine::Ref;
using engine::SceneObject;
using engine::The;
using engine::Vector3;

// ---- All bubbles.

struct Bubbles {
  // Destroys the root above the canvas, since that is the object which survives scene changes.
  ~Bubbles() {
    if (canvas) canvas->Root().Destroy();
  }

  Ref<SceneObject> canvas;
  bool is_canvas_shown = true;
  std::vector<Ref<BubbleInfo>> shown;  // that show something
};

SceneObject& BubbleInfo::UICanvas_3D_Obj() {
  auto& canvas = OfVisit<Bubbles>().canvas;
  if (canvas) return *canvas;
  SceneObject& root = The<engine::Scenes>().Active().Create("3DGUINodeRoot");
  SceneObject& object = root.AddChild("3DGUIRoot");
  object.layer = kBubbleLayer;
  object.Add<engine::Canvas>().mode = engine::Canvas::Mode::World;
  object.SetLocalPosition(engine::kZero);  // it has fitted itself to the screen
  object.SetLocalScale(Vector3(0.02f));
  root.SurviveSceneChanges();
  // SetUICanvas3DObjShow may have been called before there was a canvas. Its wish is kept in
  // Bubbles and takes effect here.
  object.SetActive(OfVisit<Bubbles>().is_canvas_shown);
  canvas = object;
  return object;
}

void BubbleInfo::SetUICanvas3DObjShow(bool show) {
  auto& all = OfVisit<Bubbles>();
  all.is_canvas_shown = show;
  if (all.canvas) all.canvas->SetActive(show);
}

void BubbleInfo::ReleaseAllSubNode() {
  auto& all = OfVisit<Bubbles>();
  if (all.canvas) {
    // Scripts are told first, while the bubbles still exist.
    CallMethod("EventManager", "OnGlobalEvent", {"OnReleaseAll3DUINode"});
    all.canvas->Get<engine::Canvas>()->camera = nullptr;
    // The list is taken out before the walk because Release3DUI erases from it, which would upset
    // a loop over the list itself.
    for (const auto& bubble : std::exchange(all.shown, {})) {
      if (bubble) bubble->Release3DUI(false);
    }
  }
  PrefabDicClear();
}

// ---- What shows it.

void BubbleInfo::Build() {
  if (shown_) return;
  if (EBubbleType == BubbbleTypeEnum::BUBBLE_CUSTOM) {
    // Starts a load only if none is held. After OnDisable has dropped the prefab, the names
    // remembered in custom_ let the next Update load it again.
    if (!custom_.prefab && !custom_.prefab_name.empty())
      Create3DUIByCustomPrefab(custom_.node_name, custom_.prefab_name, m_NeedOverlayShader, custom_.callback);
    return;
  }
  const BubbleKind* kind = KindOf(EBubbleType);
  const SceneObject* prefab = kind ? BubblePrefabs::Get(EBubbleType) : nullptr;
  // IsLoadOk stays false here, so the next Update tries again.
  if (!prefab) return;
  IsLoadOk = true;
  BuildFrom(*prefab, *kind);
  RunUIObjLoadCompleteCallback();
}

void BubbleInfo::BuildFrom(const SceneObject& prefab, const BubbleKind& kind) {
  // A kind can only switch these three on. What a script has already switched on stays on,
  // whatever the kind says.
  IsAutoSize = IsAutoSize || kind.has_auto_size;
  RotateSameCamera = RotateSameCamera || kind.faces_camera;
  m_NeedOverlayShader = m_NeedOverlayShader || kind.is_before_scene;
  const SceneObject& bubble = Show(prefab, object().name + kind.suffix);
  SetTextTitle(Part<engine::Text>(bubble, kind.title));
  gray_title_ = Part<engine::Text>(bubble, kind.gray_title);
  message_ = Part<engine::Text>(bubble, kind.message);
  gray_message_ = Part<engine::Text>(bubble, kind.gray_message);
  ImageBG = Part<engine::Image>(bubble, kind.background);
  ImageBGGray = Part<engine::Image>(bubble, kind.gray_background);
  if (ImageBGGray) ImageBGGray->object().Parent()->SetActive(false);
  Refresh();
}

SceneObject& BubbleInfo::Show(const SceneObject& prefab, const std::string& name) {
  SceneObject& bubble = *BundleLoadManager::InstantiateObject(&prefab, name, &UICanvas_3D_Obj());
  if (m_NeedOverlayShader) bubble.GetOrAdd<AddGUIOverlayShader>();
  if (!bubble.Get<engine::Canvas>()) bubble.Add<engine::Canvas>().own_order = true;
  bubble.SetActive(false);  // until it has its place
  shown_ = bubble;
  // A new bubble starts out in colour. If is_gray_ is set, the next Refresh sees the difference
  // and turns it gray.
  shows_gray_ = false;
  OfVisit<Bubbles>().shown.emplace_back(this);
  return bubble;
}

void BubbleInfo::RunUIObjLoadCompleteCallback() const {
  if (LoadUIObjCompleteCall && shown_) LoadUIObjCompleteCall(shown_.Get());
}

void BubbleInfo::Create3DUIByCustomPrefab(std::string nodeName, std::string prefabName, bool isOverlay,
                                          Created callback) {
  EBubbleType = BubbbleTypeEnum::BUBBLE_CUSTOM;
  RotateSameCamera = IsAutoSize = true;
  m_NeedOverlayShader = isOverlay;
  custom_.node_name = std::move(nodeName);
  custom_.prefab_name = std::move(prefabName);
  custom_.callback = std::move(callback);
  // IsLoadOk is set even if there is no prefab, so Update stops calling Build. The new bubble is
  // placed at once by Follow and doesn't wait for the next Update.
  custom_.prefab.emplace(custom_.prefab_name, [this](const SceneObject* prefab) {
    IsLoadOk = true;
    if (!prefab) return;  // the log says why
    SceneObject& bubble = Show(*prefab, custom_.node_name);
    Follow();
    // Called from a copy, because a callback that asks for another custom prefab overwrites
    // custom_.callback while it is still running.
    if (const Created created = custom_.callback) created(&bubble);
  });
}

// With a delay, shown_ is kept, and the bubble goes on following until it is destroyed. Without
// one, shown_ is cleared at once. Either way the bubble leaves the list, and IsLoadOk stays as it
// was, so Update doesn't build a new one.
void BubbleInfo::Release3DUI(bool isDelayed) {
  if (shown_ && isDelayed)
    CallLater(*shown_, 1, [bubble = shown_] { bubble->Destroy(); });
  else if (shown_)
    std::exchange(shown_, nullptr)->Destroy();
  custom_.prefab.reset();
  title_ = message_ = nullptr;
  ImageBG = nullptr;
  std::erase(OfVisit<Bubbles>().shown, this);
}

void BubbleInfo::OnDisable() {
  Release3DUI(false);
  // Lets the first Update after the object is enabled again build a new bubble.
  IsLoadOk = false;
}

// ---- Where and when it is seen.

void BubbleInfo::SetCustomTrans(SceneObject* point) { followed_ = point; }

// Switching it on only starts the search, which FindHeadMark carries out. Switching it off also
// drops a point given to SetCustomTrans, and the bubble returns to its own object.
void BubbleInfo::SetTransToHeadMarkPos(bool follow) {
  looks_for_head_mark_ = follow;
  if (!follow) followed_ = nullptr;
}

// While the bubble follows a head mark, the mark is looked up anew on each call. Until one is
// found, the bubble stands at its own object.
void BubbleInfo::FindHeadMark() {
  if (head_mark_ && followed_ == head_mark_) {  // its figure may be another's by now
    looks_for_head_mark_ = true;
    followed_ = nullptr;
  }
  if (!looks_for_head_mark_) return;
  const auto* character = object().Get<HasHead>();
  // There are three cases: no value means that the mark may still come, a null pointer that there
  // is none, and otherwise it is the mark. An object without HasHead counts as the second case,
  // which ends the search.
  const std::optional<SceneObject*> mark = character ? character->HeadMark() : nullptr;
  if (!mark) return;  // not yet
  looks_for_head_mark_ = false;
  if (*mark) followed_ = head_mark_ = *mark;
}

void BubbleInfo::Set3DUIShowState(bool show) {
  is_wanted_ = show;
  if (shown_) shown_->SetActive(show);
}

Camera* BubbleInfo::GameCamera() {
  auto* module = CameraModule::Find();
  return module ? module->GetCamera() : nullptr;
}

// Tests the two ends of a line through the point, and one of them in the picture is enough. A
// point just beyond the left edge is still in view if its right end is inside. The distance is
// measured to the middle.
bool IsInView(const Camera& camera, Vector3 point, float half_width, float length) {
  const SceneObject& eye = camera.object();
  // Sorted out first, since a point behind the camera can also be projected to coordinates between
  // 0 and 1.
  if (glm::dot(eye.Forward(), point - eye.Position()) <= 0) return false;
  const auto is_shown = [&](Vector3 side) {
    const Vector3 at = camera.WorldToViewport(side);
    return at.x >= 0 && at.x <= 1 && at.y >= 0 && at.y <= 1;
  };
  const Vector3 to_side = eye.Right() * half_width;
  return (is_shown(point - to_side) || is_shown(point + to_side)) && glm::distance(eye.Position(), point) <= length;
}

void BubbleInfo::CheckMainCameraCanView() {
  // A length of 0 or less switches the check off.
  if (CheckCameraCanViewLength <= 0) {
    can_be_seen_ = true;
    return;
  }
  const Camera* camera = GameCamera();
  if (!camera) camera = Camera::Main();
  // Without any camera the last answer stands.
  if (camera)
    can_be_seen_ = IsInView(*camera, object().Position() + UIOffset, CheckCameraCanViewBound, CheckCameraCanViewLength);
}

void BubbleInfo::Update() {
  if (!IsLoadOk) Build();
  Follow();
}

void BubbleInfo::Follow() {
  Camera* camera = shown_ ? GameCamera() : nullptr;
  // Leaves the bubble as it is, so a new one remains hidden until there are both a game camera and
  // a main camera.
  if (!camera || !Camera::Main()) return;
  FindHeadMark();
  const SceneObject& point = followed_ ? *followed_ : object();
  CheckMainCameraCanView();
  const bool is_seen = is_wanted_ && can_be_seen_;
  auto& all = OfVisit<Bubbles>();
  // Brings the canvas back if something else has switched it off, but not against
  // SetUICanvas3DObjShow. It exists here, as Show has put the bubble under it.
  if (is_seen && all.is_canvas_shown) all.canvas->SetActive(true);
  if (shown_->IsActiveSelf() != is_seen) shown_->SetActive(is_seen);

  // A reference, so the assignment below changes the canvas itself. A camera that is still active
  // is kept, and only a missing or inactive one is replaced.
  Ref<Camera>& eye = all.canvas->Get<engine::Canvas>()->camera;
  if (!eye || !eye->object().IsActive()) eye = camera;
  Place(point, *camera);
}

void BubbleInfo::Place(const SceneObject& point, const Camera& camera) {
  const Vector3 position = point.Position() + UIOffset;
  shown_->SetPosition(position);
  // A bubble that doesn't face the camera takes its turn from the point plus UIRotation, and
  // IsAutoSize has no effect on it.
  if (!RotateSameCamera) {
    shown_->SetLocalScale(UIScale);
    shown_->SetLocalEuler(point.LocalEuler() + UIRotation);
    return;
  }
  static constexpr float kScalePerUnit = 0.05f;  // of distance
  const SceneObject& eye = camera.object();
  // The depth along the line of sight, not the straight distance, as perspective shrinks things by
  // depth. With IsAutoSize a depth of 20 gives UIScale * 1 and a depth of 40 gives UIScale * 2, so
  // the bubble looks equally large at both.
  const float distance = std::abs(glm::dot(eye.Forward(), position - eye.Position()));
  shown_->SetLocalScale(IsAutoSize ? UIScale * (distance * kScalePerUnit) : UIScale);
  shown_->SetRotation(eye.Rotation());
}

// ---- What it says.

void BubbleInfo::SetText(std::string title, std::string message) {
  m_Title = std::move(title);
  m_Message = std::move(message);
  Refresh();
}

void BubbleInfo::SetTextID(int title, int message) {
  m_TitleID = title;
  m_MessageID = message;
  Refresh();
}

void BubbleInfo::SetTitleGray(bool gray) {
  if (std::exchange(is_gray_, gray) != gray) Refresh();
}

void BubbleInfo::SetTextTitle(Ref<engine::Text> text) {
  title_ = std::move(text);
  title_outline_ = nullptr;
  title_shadow_ = nullptr;
  if (!title_) return;
  title_outline_ = title_->object().Get<engine::Outline>();
  // The outline can turn up among the shadows, so it is passed over, and the first other one is
  // taken.
  for (engine::Shadow* shadow : title_->object().All<engine::Shadow>()) {
    if (!title_shadow_ && shadow != title_outline_.Get()) title_shadow_ = shadow;
  }
}

void BubbleInfo::Refresh() {
  if (!shown_) return;
  // is_gray_ is what is wanted, and shows_gray_ what the bubble shows now. This has to come before
  // the texts: RefreshTitle chooses its target by shows_gray_, and may hide a background that
  // ApplyGray has just shown.
  if (std::exchange(shows_gray_, is_gray_) != is_gray_) ApplyGray();
  RefreshTitle();
  RefreshMessage();
}

// With two backgrounds, one is swapped for the other, and a single one is turned gray itself.
// Outline and shadow are switched only if the title has both.
void BubbleInfo::ApplyGray() {
  if (ImageBG && ImageBGGray) {
    const bool in_nodes = EBubbleType == BubbbleTypeEnum::BUBBLE_DWORLDTITLE;  // with their texts
    const auto switched = [&](engine::Image& image) -> SceneObject& {
      return in_nodes ? *image.object().Parent() : image.object();
    };
    switched(*ImageBG).SetActive(!is_gray_);
    switched(*ImageBGGray).SetActive(is_gray_);
  } else if (ImageBG) {
    UITools::SetGrayImageType(ImageBG.Get(), is_gray_);
  }
  if (title_outline_ && title_shadow_) {
    title_outline_->SetEnabled(!is_gray_);
    title_shadow_->SetEnabled(!is_gray_);
  }
}

/// An empty text isn't shown.
static void Write(engine::Text& target, const std::string& text) {
  target.object().SetActive(!text.empty());
  if (!text.empty()) target.SetText(text);
}

void BubbleInfo::RefreshTitle() {
  // A bubble without a gray title goes on using the normal one.
  const auto& target = shows_gray_ && gray_title_ ? gray_title_ : title_;
  if (!target) return;
  // An id above 0 wins: its text replaces m_Title, so a title from SetText shows only while the id
  // is 0 or less.
  if (m_TitleID > 0) m_Title = LanguageService::Instance().GetFromFile(TitleType, m_TitleID);
  Write(*target, m_Title);
  if (m_Title.empty() && ImageBG) ImageBG->object().SetActive(false);
}

void BubbleInfo::RefreshMessage() {
  const bool is_gray = shows_gray_ && gray_message_;
  const auto& target = is_gray ? gray_message_ : message_;
  if (!target) return;
  // m_MessageIDType counts only for the gray message, and the normal one is looked up in
  // INTERFACE.
  const TextType table = is_gray ? m_MessageIDType : TextType::INTERFACE;
  if (m_MessageID > 0) m_Message = LanguageService::Instance().GetFromFile(table, m_MessageID);
  Write(*target, m_Message);
}

void BubbleInfo::Describe(engine::TypeOf<BubbleInfo>& type) {
  static bool shows_debug_line = false;  // scripts set it, and nothing comes of it
  // Writing a field such as m_Title from a script doesn't call Refresh, so the bubble shows the
  // new value only at the next one.
  type.ForScripts()
      .Field<&BubbleInfo::EBubbleType>()
      .Field<&BubbleInfo::RotateSameCamera>()
      .Field<&BubbleInfo::IsAutoSize>()
      .Field<&BubbleInfo::UIOffset>()
      .Field<&BubbleInfo::UIRotation>()
      .Field<&BubbleInfo::UIScale>()
      .Field<&BubbleInfo::TitleType>()
      .Field<&BubbleInfo::m_TitleID>()
      .Field<&BubbleInfo::m_Title>()
      .Field<&BubbleInfo::m_MessageIDType>()
      .Field<&BubbleInfo::m_MessageID>()
      .Field<&BubbleInfo::m_Message>()
      .Field<&BubbleInfo::m_NeedOverlayShader>()
      .Field<&BubbleInfo::CheckCameraCanViewLength>()
      .Field<&BubbleInfo::CheckCameraCanViewBound>()
      .Computed(
          "isShowDebugLine", [](const BubbleInfo&) { return shows_debug_line; },
          [](BubbleInfo&, bool shows) { shows_debug_line = shows; })
      .Computed(
          "LoadUIObjCompleteCall", [](const BubbleInfo& self) { return self.LoadUIObjCompleteCall; },
          [](BubbleInfo& self, Created callback) { self.LoadUIObjCompleteCall = std::move(callback); })
      .Computed("TextTitle", &BubbleInfo::TextTitle, &BubbleInfo::SetTextTitle)
      .Computed(
          "ImageBG", [](const BubbleInfo& self) { return self.ImageBG; },
          [](BubbleInfo& self, Ref<engine::Image> image) { self.ImageBG = image; })
      .Computed(
          "ImageBGGray", [](const BubbleInfo& self) { return self.ImageBGGray; },
          [](BubbleInfo& self, Ref<engine::Image> image) { self.ImageBGGray = image; })
      .Computed(
          "IsLoadOk", [](const BubbleInfo& self) { return self.IsLoadOk; },
          [](BubbleInfo& self, bool is_ok) { self.IsLoadOk = is_ok; })
      .Computed("UIRootObj", &BubbleInfo::UIRootObj)
      .Static<&SetUICanvas3DObjShow>()
      .Static<&ReleaseAllSubNode>()
      .Method<&BubbleInfo::Create3DUIByCustomPrefab>()
      .Method<&BubbleInfo::SetCustomTrans>()
      .Method<&BubbleInfo::SetText>()
      .Method<&BubbleInfo::SetTextID>()
      .Method<&BubbleInfo::Release3DUI>()
      .Method<&BubbleInfo::Set3DUIShowState>()
      .Method<&BubbleInfo::SetTitleGray>()
      .Method<&BubbleInfo::SetTransToHeadMarkPos>()
      .Method<&BubbleInfo::RunUIObjLoadCompleteCallback>()
      .Method<&BubbleInfo::CheckMainCameraCanView>();
}

}  // namespace pelm
