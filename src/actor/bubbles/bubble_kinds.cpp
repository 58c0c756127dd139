/*
 * Keeps the fixed look of each bubble kind in one table and the loaded templates in a second map
 * under the same keys. Load asks for every template that isn't held yet, and a callback stores
 * each object when it arrives. Get hands out whatever is there by then, so callers have to ask
 * again after a null. Release drops the entries, after which the next Load or Get starts over.
 */
#include "actor/bubbles/bubble_kinds.h"

#include <map>
#include <optional>

#include "assets/held_template.h"
#include "config/visit.h"
#include "engine/object/scene_object.h"

namespace pelm {

// Members that an entry leaves out are null or false: BUBBLE_WORD, for one, has neither a message
// nor a background. BUBBLE_CUSTOM has no entry, so KindOf and Get both give null for it.
static const std::map<BubbbleTypeEnum, BubbleKind> kinds = {
    {BubbbleTypeEnum::BUBBLE_INFO,
     {.prefab = "UI_BubbleInfo_Item",
      .suffix = "_BubbleInfo",
      .title = "Node_Bubble/Image_BubbleBG/Text_Title",
      .message = "Node_Bubble/Image_BubbleBG/Text_Message",
      .background = "Node_Bubble/Image_BubbleBG"}},
    {BubbbleTypeEnum::BUBBLE_PLAYERNAME,
     {.prefab = "UI_BubblePlayerName_Item",
      .suffix = "_BubblePlayerName",
      .title = "Node_Bubble/Text_UserName",
      .has_auto_size = true,
      .is_before_scene = true}},
    {BubbbleTypeEnum::BUBBLE_WORD,
     {.prefab = "UI_BubbleWord_Item",
      .suffix = "_BubbleWord",
      .title = "Node_Bubble/Image_BG/Text_Word",
      .has_auto_size = true}},
    {BubbbleTypeEnum::BUBBLE_DWORLDTITLE,
     {.prefab = "UI_BubbleDWorldTitle_Item",
      .suffix = "_BubbleDWorldTitle",
      .title = "Node_Bubble/Node_BubbleBG/Text_Title",
      .gray_title = "Node_Bubble/Node_BubbleBGGray/Text_Title",
      .message = "Node_Bubble/Node_BubbleBG/Image_BubbleBG/Text_Desc",
      .gray_message = "Node_Bubble/Node_BubbleBGGray/Image_BubbleBGGray/Text_Unlock_Level",
      .background = "Node_Bubble/Node_BubbleBG/Image_BubbleBG",
      .gray_background = "Node_Bubble/Node_BubbleBGGray/Image_BubbleBGGray",
      .faces_camera = true,
      .is_before_scene = true}},
    {BubbbleTypeEnum::BUBBLE_DRAWCARD,
     {.prefab = "UI_BubbleDrawEquip_Item",
      .suffix = "_BubbleDrawCard",
      .title = "Node_Bubble/Image_OneBG/Text_Message",
      .message = "Node_Bubble/Image_TenBG/Text_Message"}},
};

const BubbleKind* KindOf(BubbbleTypeEnum type) {
  const auto kind = kinds.find(type);
  return kind == kinds.end() ? nullptr : &kind->second;
}

struct BubblePrefab {
  engine::Ref<const engine::SceneObject> object;
  std::optional<HeldTemplate> held;
};
struct LoadedBubbles {
  std::map<BubbbleTypeEnum, BubblePrefab> prefabs;
};
static auto& Prefabs() { return OfVisit<LoadedBubbles>().prefabs; }

void BubblePrefabs::Load() {
  for (const auto& [type, kind] : kinds) {
    BubblePrefab& prefab = Prefabs()[type];
    // The request itself fills `held`, not the arrival, so calling this again while a template is
    // still loading asks for nothing twice. The callback keeps a reference to the entry, which
    // stays at its address as the map grows.
    if (!prefab.held) prefab.held.emplace(kind.prefab, [&](const engine::SceneObject* object) { prefab.object = object; });
  }
}

const engine::SceneObject* BubblePrefabs::Get(BubbbleTypeEnum type) {
  Load();
  const auto prefab = Prefabs().find(type);
  return prefab == Prefabs().end() ? nullptr : prefab->second.object.Get();
}

void BubblePrefabs::Release() { Prefabs().clear(); }

}  // namespace pelm
