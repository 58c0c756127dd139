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
  bool can_be_tapped = false;  // has a collider, if it walks or is an Npc
  bool is_on_panel = false;
  int picture_width = 500, picture_height = 500;
};

/// A character in a scene or on a panel: an object of its own, and a figure that follows it about.
///
/// The figure comes out of a pool. It isn't part of the doll's object, so the doll can get another one.
class DollControl : public engine::Behaviour, public HasHead {
 public:
  /// Called when loading has ended. ActorCtrl() is null if it failed. It is never called within the request: a figure
  /// that is in its pool already comes with the next frame.
  using Loaded = std::function<void(DollControl& doll)>;
  static DollControl& CreateDollAsync(const NewDoll& plan, Loaded loaded = {});
  /// Its figure must be in a pool already.
  static DollControl& CreateDoll(const NewDoll& plan);

  DollControl();
  ~DollControl() override;

  /// Takes another figure. Callbacks that still wait for the former one are called with this one.
  void TryReCreateDoll(const std::string& model, int scale, Loaded loaded = {});
  void DeleteModel();  // returns the figure to its pool, or gives up loading it
  /// Returns the figure and destroys the object. Callbacks that wait for the figure are no longer called.
  void Release();
  /// Destroys the object. The figure stays until it has died. A box dies with a shower of gold.
  void Die(bool isBox);

  std::string ModelName;
  DollTypeEnum DollType = DollTypeEnum::None;
  int ModelScale = 100;  // in percent
  int HPOffsetY = 100;   // how high above it names and words stand, in hundredths
  bool IsUIShow = false;

  // ---- The figure. Null until it has loaded, and once it has died and its pool has lent it out again.
  OrmunActorCtrl* ActorCtrl() const;
  void SetActorCtrl(OrmunActorCtrl* actor);  // one that was made elsewhere; ignored if there is one already
  engine::SceneObject* ModelObj() const;
  engine::ClipPlayer* AniCtrl() const;
  engine::Agent* NavAgent() const;
  std::optional<engine::SceneObject*> HeadMark() const override;

  void SetModelActive(bool active);  // also a figure that is still loading
  void SetLayerID(int layer);        // of the figure, and of the next ones
  void SetLayerID(const std::string& layer);

  // ---- Where it is. The figure follows in every frame.
  void SetBornPos(engine::Vector3 position, float yaw);
  void SetRot(engine::Vector3 euler);
  void SetPosRot(engine::Vector3 position, engine::Quaternion rotation, bool stopAgent);
  void SetPosRotScale(engine::Vector3 position, engine::Quaternion rotation, engine::Vector3 scale);
  void SetPosOffset(engine::Vector3 offset);

  bool IsUpdate = true;            // false: the figure follows only after the calls above
  bool IsCustomCtrlModel = false;  // other code moves the figure
  /// With `sync` the figure moves to the doll at once. When the doll takes control back, it moves to the figure.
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
