#include "actor/bubbles/bubble_kinds.h"

#include <map>

#include "assets/resource_manager.h"
#include "config/visit.h"
#include "engine/object/scene_object.h"

namespace pelm {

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

struct LoadedBubbles {
  std::map<BubbbleTypeEnum, engine::Ref<engine::SceneObject>> prefabs;
};
static auto& Prefabs() { return OfVisit<LoadedBubbles>().prefabs; }

void BubblePrefabs::Load() {
  for (const auto& [type, kind] : kinds) {
    if (!Prefabs().try_emplace(type).second) continue;
    ResourceManager::LoadPrefabAsync(kind.prefab, [type](engine::Object* prefab) {
      const auto entry = Prefabs().find(type);
      if (entry != Prefabs().end()) entry->second = dynamic_cast<engine::SceneObject*>(prefab);
    });
  }
}

engine::SceneObject* BubblePrefabs::Get(BubbbleTypeEnum type) {
  Load();
  const auto prefab = Prefabs().find(type);
  return prefab == Prefabs().end() ? nullptr : prefab->second.Get();
}

void BubblePrefabs::Release() {
  for (const auto& [type, prefab] : std::exchange(Prefabs(), {}))
    ResourceManager::ReleaseResource(KindOf(type)->prefab);
}

}  // namespace pelm
