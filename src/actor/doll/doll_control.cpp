/*
 * Keeps a doll's object and the figure it has on loan together. CreateDollAsync places the object
 * and asks for a loan; FiguresToCome then checks in each late tick whether that has settled, and
 * TakeFigure shows the figure and runs the waiting callbacks. CreateDoll does without the wait and
 * takes a figure at once. Afterwards Update copies the doll's place to the figure, unless other
 * code moves it. Release, Die and OnDestroy all end in LetGo, which drops the callbacks, the loan
 * and the picture.
 */
#include "actor/doll/doll_control.h"

#include "actor/doll/doll_picture.h"
#include "actor/doll/rt_camera_ctrl.h"
#include "actor/figure/figure_loan.h"
#include "engine/animation/clip_player.h"
#include "engine/base/frame_loop.h"
#include "engine/base/log.h"
#include "engine/navigation/agent.h"
#include "engine/object/layers.h"
#include "engine/object/scenes.h"
#include "engine/physics/collider.h"
#include "engine/ui/graphics/raw_image.h"
#include "render/effects.h"
#include "script/ui/util.h"

namespace pelm {

using engine::Agent;
using engine::Quaternion;
using engine::SceneObject;
using engine::The;
using engine::Vector3;

// Both are defined here because the header only declares DollPicture, and a unique_ptr needs the
// whole type to delete it.
DollControl::DollControl() = default;
DollControl::~DollControl() = default;

// ---- How it comes to be.

DollControl& DollControl::Make(const NewDoll& plan) {
  DollControl& doll = The<engine::Scenes>().Active().Create(plan.name).Add<DollControl>();
  doll.ModelName = plan.model;
  doll.DollType = plan.type;
  doll.ModelScale = plan.scale;
  doll.IsUIShow = plan.is_on_panel;
  return doll;
}

static int LayerNamed(const std::string& name) { return The<engine::Layers>().Find(name).value_or(0); }

DollControl& DollControl::CreateDollAsync(const NewDoll& plan, Loaded loaded) {
  DollControl& doll = Make(plan);
  SceneObject* parent = plan.parent.Get();
  if (plan.type == DollTypeEnum::UIShowRt) {
    // The picture has to exist before the size and the layer are set, since SetRTWidthAndHeight
    // does nothing without it and SetLayerID passes the layer on to its camera.
    doll.picture_ = std::make_unique<DollPicture>(doll.InstanceId());
    doll.SetRTWidthAndHeight(plan.picture_width, plan.picture_height);
    SceneObject* camera = RTCameraCtrl::GetRTCamreaObj(doll.InstanceId());
    // Without a parent of its own the doll hangs on the object of its picture's camera, so its
    // position counts from there.
    if (!parent) parent = camera;
    doll.SetLayerID("UIRT");
  } else if (plan.is_on_panel) {
    doll.SetLayerID("UI");
  }
  SceneObject& object = doll.object();
  if (doll.layer_ >= 0) object.layer = doll.layer_;
  object.SetParent(parent, false);
  object.SetLocalPosition(plan.position);
  object.SetLocalEuler(plan.euler);
  // A scale of 150 gives 1.5 on each axis. The place is set before Load, which reads the position
  // and the yaw for its request.
  object.SetLocalScale(engine::kOne * (static_cast<float>(plan.scale) / 100));
  doll.AddBody(plan);
  doll.Load(std::move(loaded));
  return doll;
}

DollControl& DollControl::CreateDoll(const NewDoll& plan) {
  DollControl& doll = Make(plan);
  doll.object().SetParent(plan.parent.Get());
  doll.object().SetLocalPosition(engine::kZero);
  doll.object().layer = LayerNamed("UI");
  if (!plan.model.empty() && plan.type != DollTypeEnum::None) {
    doll.SetActorCtrl(CreateFigure({.prefab = plan.model, .scale = plan.scale}));
    if (plan.is_on_panel) doll.SetLayerID("UI");
    doll.SyncModelTransform();
  }
  doll.AddBody(plan);
  return doll;
}

void DollControl::AddBody(const NewDoll& plan) {
  if (plan.walks) {
    auto& agent = object().GetOrAdd<Agent>();
    agent.radius = 0.1f;
    agent.avoidance = Agent::Avoidance::None;
  }
  if (!plan.can_be_tapped || !(plan.walks || plan.type == DollTypeEnum::Npc)) return;
  constexpr float kHeight = 1.7f;
  auto& body = object().GetOrAdd<engine::CapsuleCollider>();
  body.SetRadius(0.5f);
  body.SetHeight(kHeight);
  // The centre is at half the height, 0.85, so the capsule reaches from the object's origin up to
  // 1.7.
  body.SetCenter({0, kHeight / 2, 0});
}

// ---- Its figure.

/// The dolls whose figures are loading. Routines of their own wouldn't do: those end when a panel is hidden.
class FiguresToCome {
 public:
  FiguresToCome() {
    // The callback holds `this`, so this object must live for as long as the loop may call it.
    The<engine::FrameLoop>().At(engine::FrameLoop::Phase::LateTick, [this] { Take(); });
  }
  void Await(DollControl& doll) {
    // A doll that asks again while it is listed isn't added twice; its entry then waits for the
    // newer loan.
    if (!std::exchange(doll.is_awaited_, true)) dolls_.emplace_back(doll);
  }

 private:
  void Take() {
    // The list is emptied before the loop, so an Await from a callback can't disturb the iteration
    // and is looked at in the next tick. Dolls that are gone drop out, and those still loading are
    // put back.
    for (const auto& doll : std::exchange(dolls_, {})) {  // a callback may add others
      if (doll && !doll->TakeFigure()) dolls_.push_back(doll);
    }
  }
  std::vector<engine::Ref<DollControl>> dolls_;
};

// Gives back the old figure first, even if no new one follows. With an empty name or the type None
// it stops there, and `loaded` isn't queued.
void DollControl::Load(Loaded loaded) {
  DeleteModel();
  if (ModelName.empty() || DollType == DollTypeEnum::None) return;
  if (loaded) waiting_.push_back(std::move(loaded));
  // Only the yaw counts, so the direction lies flat and x and z are enough to describe it.
  const Vector3 forward = engine::FromEuler({0, object().LocalEuler().y, 0}) * engine::kForward;
  loan_ = std::make_shared<FigureLoan>(Figure{.position = object().Position(),
                                              .directionX = forward.x,
                                              .directionZ = forward.z,
                                              .prefab = ModelName,
                                              .scale = ModelScale});
  The<FiguresToCome>().Await(*this);
}

/// Returns false while it is still loading.
bool DollControl::TakeFigure() {
  if (loan_ && !loan_->IsSettled()) return false;
  // Cleared before OnLoaded: ActorCtrl() is null while this is set, and a callback that asks for
  // another figure must be able to list the doll again. If the loan was given up meanwhile, the
  // doll just leaves the list.
  is_awaited_ = false;
  if (loan_) OnLoaded();
  return true;
}

void DollControl::ShowFigure() {
  SceneObject* model = ModelObj();
  if (!model) return;
  if (layer_ >= 0) model->SetLayerOfAll(layer_);
  SetModelActive(is_model_active_);
  if (IsUpdate) SyncModelTransform();
  if (picture_) picture_->Begin();
}

void DollControl::OnLoaded() {
  engine::Guard("Showing a figure", [&] { ShowFigure(); });
  const engine::Ref self(this);
  // Held weakly, so that it expires as soon as loan_ is replaced or dropped. A shared_ptr would
  // keep the old loan alive and the loop would go on. Callbacks left over then stay in waiting_
  // for the next figure.
  const std::weak_ptr<FigureLoan> loan = loan_;
  while (self && !loan.expired() && !waiting_.empty()) {  // a callback may swap the figure or release the doll
    // Taken out of the queue before the call, as the callback may clear waiting_ through Release
    // and would otherwise destroy itself while running.
    const Loaded tell = std::move(waiting_.front());
    waiting_.pop_front();
    engine::Guard("Telling that a figure is there", [&] { tell(*this); });
  }
}

void DollControl::TryReCreateDoll(const std::string& model, int scale, Loaded loaded) {
  ModelName = model;
  ModelScale = scale;
  Load(std::move(loaded));
}

void DollControl::DeleteModel() { loan_ = nullptr; }

// May run twice, from Release and again from OnDestroy; the second time finds nothing left to
// drop. With the type None a later Load stops early.
void DollControl::LetGo() {
  waiting_.clear();
  DeleteModel();
  picture_ = nullptr;
  ModelName.clear();
  DollType = DollTypeEnum::None;
}

void DollControl::Release() {
  LetGo();
  object().Destroy();
}

void DollControl::Die(bool isBox) {
  if (OrmunActorCtrl* actor = ActorCtrl()) {
    if (isBox) PlayEffectOnPosition("BCommon_Box_Gold", actor->object().Position(), 2);
    actor->Die(isBox ? "" : "BCommon_Die_01");
    // Has to come before Release, which drops the loan; the figure is still needed for its death.
    loan_->LeaveToDie();
  }
  Release();
}

// Null until TakeFigure has run, even if the loan has settled earlier in the frame, so other code
// doesn't meet a figure before ShowFigure can set it up.
OrmunActorCtrl* DollControl::ActorCtrl() const { return loan_ && !is_awaited_ ? loan_->Get() : nullptr; }

void DollControl::SetActorCtrl(OrmunActorCtrl* actor) {
  // While a figure is loading ActorCtrl() is null, so the given one replaces that loan.
  if (!ActorCtrl()) loan_ = std::make_shared<FigureLoan>(actor);
}

SceneObject* DollControl::ModelObj() const {
  const OrmunActorCtrl* actor = ActorCtrl();
  return actor ? &actor->object() : nullptr;
}

engine::ClipPlayer* DollControl::AniCtrl() const {
  const SceneObject* model = ModelObj();
  return model ? model->GetBelow<engine::ClipPlayer>() : nullptr;
}

// No value means that there is no figure. A value can still be null, if the figure has neither of
// the two roots.
std::optional<SceneObject*> DollControl::HeadMark() const {
  OrmunActorCtrl* actor = ActorCtrl();
  if (!actor) return {};
  SceneObject* mark = actor->GetRoot(RootType::ROOT_BUFF);
  return mark ? mark : actor->GetRoot(RootType::NAME_01);
}

void DollControl::SetModelActive(bool active) {
  // Keeps the wish apart from what is shown: if a panel is hidden, the model goes off but this
  // stays true, and Rest can bring the model back later.
  is_model_active_ = active;
  const bool is_panel_hidden = IsUIShow && !IsActive();
  if (SceneObject* model = ModelObj()) model->SetActive(active && !is_panel_hidden);
}

void DollControl::SetLayerID(int layer) {
  layer_ = layer;
  if (picture_) picture_->See(layer);
  if (SceneObject* model = ModelObj()) model->SetLayerOfAll(layer);
}

void DollControl::SetLayerID(const std::string& layer) { SetLayerID(LayerNamed(layer)); }

// ---- Where it is.

Agent* DollControl::NavAgent() const { return object().Get<Agent>(); }

void DollControl::WarpAgent() const {
  if (Agent* agent = NavAgent()) agent->Warp(object().Position());
}

void DollControl::SetBornPos(Vector3 position, float yaw) {
  object().SetPosition(position);
  object().SetEuler({0, yaw, 0});
  WarpAgent();
}

void DollControl::SetRot(Vector3 euler) {
  object().SetLocalEuler(euler);
  SyncModelTransform();
}

void DollControl::SetPosRot(Vector3 position, Quaternion rotation, bool stopAgent) {
  // A stopped agent is switched off before the move and isn't warped; otherwise it is switched on
  // first and warped once the object stands at its new place.
  if (Agent* agent = NavAgent()) agent->SetEnabled(!stopAgent);
  object().SetPosition(position);
  object().SetLocalRotation(rotation);
  SyncModelTransform();
  if (!stopAgent) WarpAgent();
}

void DollControl::SetPosRotScale(Vector3 position, Quaternion rotation, Vector3 scale) {
  object().SetPosition(position);
  object().SetLocalRotation(rotation);
  object().SetLocalScale(scale);
  SyncModelTransform();
  WarpAgent();
}

void DollControl::SetPosOffset(Vector3 offset) { object().SetPosition(object().Position() + offset); }

void DollControl::SetCustomCtrlModel(bool custom, bool sync) {
  IsCustomCtrlModel = custom;
  SceneObject* model = ModelObj();
  if (!sync || !model) return;
  const SceneObject& from = custom ? object() : *model;
  // The side that takes control starts from where the other one stands. Without this, the next
  // sync after giving control back would pull the figure to the doll's old place.
  SceneObject& to = custom ? *model : object();
  to.SetPosition(from.Position());
  to.SetRotation(from.Rotation());
  if (!custom) WarpAgent();
}

/// Sets only what has changed, so that people who stand still cost no drawing.
void DollControl::SyncModelTransform() const {
  SceneObject* model = ModelObj();
  if (IsCustomCtrlModel || !model) return;
  const SceneObject& doll = object();
  if (model->Position() != doll.Position()) model->SetPosition(doll.Position());
  if (model->LocalRotation() != doll.LocalRotation()) model->SetLocalRotation(doll.LocalRotation());
  if (model->LocalScale() != doll.LocalScale()) model->SetLocalScale(doll.LocalScale());
}

void DollControl::Update() {
  // Asked in every frame, because the image can be hidden without the doll being told.
  if (picture_) picture_->RestUnlessShown();
  if (IsUpdate) SyncModelTransform();
}

// ---- Its picture on a panel.

void DollControl::SetImageRT(engine::Ref<engine::RawImage> image, bool enableMask) {
  if (picture_) picture_->ShowOn(std::move(image), enableMask);
}

SceneObject* DollControl::TextureRTObj() const {
  const engine::RawImage* image = picture_ ? picture_->Image() : nullptr;
  return image ? &image->object() : nullptr;
}

void DollControl::SetRTWidthAndHeight(int width, int height) {
  if (!picture_) return;
  picture_->width = width;
  picture_->height = height;
}

void DollControl::OnEnable() { Rest(false); }
void DollControl::OnDisable() { Rest(true); }

/// A doll on a panel is hidden together with the panel.
void DollControl::Rest(bool rest) {
  if (picture_) picture_->Rest(rest);
  // Passes the remembered wish again, so that only the state of the panel is worked out anew.
  if (IsUIShow) SetModelActive(is_model_active_);
}

}  // namespace pelm
