#pragma once

#include <deque>
#include <functional>
#include <memory>
#include <string>

#include "actor/bubbles/has_head.h"
#include "engine/math/math.h"
#include "engine/object/behaviour.h"

namespace engine {
class Agent;
class ClipPlayer;
class RawImage;
}  // namespace engine

namespace pelm {

class DollPicture;
class FigureLoan;
class OrmunActorCtrl;

/// What a doll is in its scene. The numbers stand in scripts.
enum class DollTypeEnum {
  None,
  Player,  // the own one
  Pet,
  Monster,
  Treasure,
  ExploreArea,
  OtherPlayer,
  OtherTarget,
  UIShow,    // stands on a panel
  UIShowRt,  // is shown on a panel by a picture
  Npc,
};

/// What a doll is made from.
struct NewDoll {
  std::string model;  // the name of its figure
  int scale = 100;    // in percent
  std::string name;   // of its object
  engine::Ref<engine::SceneObject> parent;
  engine::Vector3 position{0, 0, 0}, euler{0, 0, 0};  // within the parent
  DollTypeEnum type = DollTypeEnum::None;
  bool walks = false;          // has an Agent
  bool can_be_tapped = false;  // has a collider; but only who walks, and people who stand around
  bool is_on_panel = false;
  int picture_width = 500, picture_height = 500;
};

/// A character in a scene or on a panel: an object of its own, and a figure that follows it about.
///
/// The figure comes out of a pool and is no part of the doll's object, so the doll can have another one.
class DollControl : public engine::Behaviour, public HasHead {
 public:
  /// Called when loading has ended; ActorCtrl() is null if it failed. Never called from within the request: a figure
  /// that lies in a pool comes with the next frame.
  using Loaded = std::function<void(DollControl& doll)>;
  static DollControl& CreateDollAsync(const NewDoll& plan, Loaded loaded = {});
  /// Its figure must be in a pool already.
  static DollControl& CreateDoll(const NewDoll& plan);

  DollControl();
  ~DollControl() override;

  /// Takes another figure. Whoever still waits for the former one is told with this one.
  void TryReCreateDoll(const std::string& model, int scale, Loaded loaded = {});
  void DeleteModel();  // gives the figure back; one that is on its way too
  /// Gives all back and ends the object. Nobody is told any more who waits for the figure.
  void Release();
  /// Ends the object; the figure stays until it has died. A box dies with a shower of gold.
  void Die(bool isBox);

  std::string ModelName;
  DollTypeEnum DollType = DollTypeEnum::None;
  int ModelScale = 100;  // in percent
  int HPOffsetY = 100;   // how high above it names and words stand, in hundredths
  bool IsUIShow = false;

  // ---- The figure; nullptr before it is there, and when it has gone back by itself and serves somebody else.
  OrmunActorCtrl* ActorCtrl() const;
  void SetActorCtrl(OrmunActorCtrl* actor);  // one that others have made, if there is none
  engine::SceneObject* ModelObj() const;
  engine::ClipPlayer* AniCtrl() const;
  engine::Agent* NavAgent() const;
  std::optional<engine::SceneObject*> HeadMark() const override;

  void SetModelActive(bool active);  // also one that is still on its way
  void SetLayerID(int layer);        // of the figure, and of the next ones
  void SetLayerID(const std::string& layer);

  // ---- Where it is. The figure follows in every frame.
  void SetBornPos(engine::Vector3 position, float yaw);
  void SetRot(engine::Vector3 euler);
  void SetPosRot(engine::Vector3 position, engine::Quaternion rotation, bool stopAgent);
  void SetPosRotScale(engine::Vector3 position, engine::Quaternion rotation, engine::Vector3 scale);
  void SetPosOffset(engine::Vector3 offset);

  bool IsUpdate = true;            // otherwise the figure only comes along with the calls above
  bool IsCustomCtrlModel = false;  // others move the figure
  /// The one takes the place of the other: the doll that of its figure when it takes it back.
  void SetCustomCtrlModel(bool custom, bool sync);

  // ---- Its picture on a panel.
  void SetImageRT(engine::Ref<engine::RawImage> image, bool enableMask);
  engine::SceneObject* TextureRTObj() const;  // with the image
  void SetRTWidthAndHeight(int width, int height);

 private:
  void Update() override;
  void OnEnable() override;
  void OnDisable() override;
  void Rest(bool rest);
  void OnDestroy() override { LetGo(); }

  static DollControl& Make(const NewDoll& plan);
  void AddBody(const NewDoll& plan);
  void Load(Loaded loaded);
  bool TakeFigure();
  void OnLoaded();
  void ShowFigure();
  void LetGo();
  void SyncModelTransform() const;
  void WarpAgent() const;

  friend class FiguresToCome;
  std::shared_ptr<FigureLoan> loan_;
  bool is_awaited_ = false;  // the figure, by FiguresToCome
  std::deque<Loaded> waiting_;
  std::unique_ptr<DollPicture> picture_;
  int layer_ = -1;  // for its figures; -1: their own
  bool is_model_active_ = true;
};

}  // namespace pelm
