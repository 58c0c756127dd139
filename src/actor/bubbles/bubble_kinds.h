#pragma once

#include <string>

#include "engine/type/ref.h"

namespace engine {
class SceneObject;
}

namespace pelm {

/// What a bubble over a head is for. Most kinds have a template of their own.
enum class BubbbleTypeEnum {
  BUBBLE_INFO,
  BUBBLE_PLAYERNAME,
  BUBBLE_WORD,
  BUBBLE_DWORLDTITLE,
  BUBBLE_CUSTOM,  // whatever a script asks for
  BUBBLE_DRAWCARD,
  Num,
};

/// How a kind looks. Paths lead to a part of its template; empty where it has no such part.
struct BubbleKind {
  const char *prefab, *suffix;  // the latter for the names of its objects
  const char *title, *gray_title;
  const char *message, *gray_message;
  const char *background, *gray_background;
  bool has_auto_size, faces_camera, is_before_scene;
};
/// Null for those that have no template.
const BubbleKind* KindOf(BubbbleTypeEnum type);

/// The templates, which all bubbles of a kind share.
class BubblePrefabs {
 public:
  static void Load();  // all of them, once
  /// Null until it has loaded, which this starts if necessary.
  static const engine::SceneObject* Get(BubbbleTypeEnum type);
  static void Release();
};

}  // namespace pelm
