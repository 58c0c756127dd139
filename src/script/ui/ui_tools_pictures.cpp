/*
 * Puts numbered pictures on images and on the state sprites of buttons, loading them
 * asynchronously. A request is first noted in PictureRequests, under its image or its button and
 * state, and then handed to LoadSpriteAsync. When the sprite arrives, Take checks that no other
 * picture has been asked for in that place since, and only then is it shown. A missing image or
 * button is logged together with the script stack, and the call ends there.
 */
#include <map>

#include "assets/asset_bundle_module.h"
#include "config/log/script_stack.h"
#include "config/visit.h"
#include "engine/base/log.h"
#include "engine/object/scene_object.h"
#include "engine/ui/controls/button.h"
#include "engine/ui/graphics/image.h"
#include "script/ui/ui_tools.h"

namespace pelm {

using engine::Image;
using engine::Ref;
using engine::SceneObject;
using engine::The;
using SpritePtr = std::shared_ptr<engine::Sprite>;

/// The latest request of each image, so that pictures that arrive too late are left out.
template <class Place>
class LatestRequests {
 public:
  using Picture = std::pair<int, int>;  // its kind and its number
  void Note(const Place& place, Picture picture) { wanted_[place] = picture; }
  /// Whether it is still wanted. It is forgotten then.
  bool Take(const Place& place, Picture picture) {
    // If picture (1, 5) is asked for and then (1, 6), the arrival of (1, 5) finds (1, 6) here and
    // is dropped, while the entry stays for (1, 6).
    const auto found = wanted_.find(place);
    if (found == wanted_.end() || found->second != picture) return false;
    wanted_.erase(found);
    return true;
  }

 private:
  std::map<Place, Picture> wanted_;
};

struct PictureRequests {
  LatestRequests<int32_t> images;                                          // by instance id
  // With the state in the key, a request for Pressed doesn't displace one for Disabled on the same
  // button.
  LatestRequests<std::pair<int32_t, UITools::ButtonSpriteState>> buttons;  // also by state
};

static void LogMistake(const char* line) {
  The<engine::Log>().Error(line);
  LogScriptStack(true);
}

// ---- Numbered pictures.

void UITools::LoadSpriteAsync(int type, int id, std::function<void(SpritePtr)> callback, bool unloadMode) {
  AssetBundleModule* bundles = AssetBundleModule::GetInst();
  if (bundles) bundles->LoadSprite(type, id, std::move(callback), unloadMode);
}

void UITools::SetImageSpriteWithCallback(Image* image, int type, int id, std::function<void()> callback) {
  if (!image) return LogMistake("ChangeImageSprite error: image is null");
  const int32_t place = image->InstanceId();
  // Noted before the load begins, or an answer that comes at once would find no entry and be
  // dropped.
  OfVisit<PictureRequests>().images.Note(place, {type, id});
  LoadSpriteAsync(type, id, [=, image = Ref(image)](SpritePtr sprite) {
    // The order counts: a failed load leaves the note alone, while a sprite that came takes it
    // even if the image is gone by now. The callback runs only once the sprite is set, so not for
    // a failed or outdated request.
    if (!sprite || !OfVisit<PictureRequests>().images.Take(place, {type, id}) || !image) return;
    image->SetSprite(std::move(sprite));
    if (callback) callback();
  });
}

void UITools::SetImageSprite(Image* image, int type, int id) { SetImageSpriteWithCallback(image, type, id, {}); }

void UITools::SetImageSpriteGo(SceneObject* object, int type, int id, const std::string& path) {
  // An empty path means the object itself; a path that leads nowhere ends in the null image error.
  if (object && !path.empty()) object = object->Find(path);
  SetImageSprite(object ? object->Get<Image>() : nullptr, type, id);
}

static void SetStateSprite(engine::Button& button, UITools::ButtonSpriteState state, SpritePtr sprite) {
  // The whole set is read, one sprite in it replaced and the set written back, so the other states
  // keep theirs.
  auto sprites = button.GetSprites();
  switch (state) {
    case UITools::ButtonSpriteState::Highlighted:
      sprites.highlighted = std::move(sprite);
      break;
    case UITools::ButtonSpriteState::Pressed:
      sprites.pressed = std::move(sprite);
      break;
    case UITools::ButtonSpriteState::Disabled:
      sprites.disabled = std::move(sprite);
      break;
  }
  button.SetSprites(std::move(sprites));
}

void UITools::SetButtonSpriteState(SceneObject* object, int type, int id, ButtonSpriteState state) {
  if (!object) return LogMistake("SetButtonSpriteState error: button gameobject is null");
  auto* button = object->Get<engine::Button>();
  if (!button || button->GetLook() != engine::Control::Look::Sprites)
    return LogMistake("SetButtonSpriteState error: button component is null or transition error");
  const std::pair place(button->InstanceId(), state);
  OfVisit<PictureRequests>().buttons.Note(place, {type, id});
  LoadSpriteAsync(type, id, [=, button = Ref(button)](SpritePtr sprite) {
    if (sprite && OfVisit<PictureRequests>().buttons.Take(place, {type, id}) && button)
      SetStateSprite(*button, state, std::move(sprite));
  });
}

// ---- Pictures that are there already.

bool UITools::SetImageSprite(Image* image, SpritePtr sprite) {
  if (!image) return LogMistake("ChangeImageSprite error: image is null"), false;
  image->SetSprite(std::move(sprite));
  return true;
}

}  // namespace pelm
