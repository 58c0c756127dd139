#pragma once

#include <vector>

#include "engine/math/math.h"
#include "engine/object/behaviour.h"

namespace engine {
class Area;
class Image;
class Text;
}  // namespace engine

namespace pelm {

/// Makes a frame as large as the pictures and texts in it together. Those on its own object don't count, nor those that
/// are hidden.
class PreferredAutoSize : public engine::Behaviour {
 public:
  bool FindImage = false, FindText = false;  // what counts; if nothing does, its first child
  bool ApplyWidth = false, ApplyHeight = false;
  engine::Vector2 DefaultSize{0, 0};  // the size in a direction that isn't applied
  engine::Vector2 Offset{0, 0};       // added to the size
  bool NeedUpdate = false;            // measures every frame, not only when it is enabled
  bool DelayUpdate = true;            // measures once more in the frame after

  void ForceUpdate();  // looks for pictures and texts anew
  void UpdateSize();

  static void Describe(engine::TypeOf<PreferredAutoSize>& type);

 private:
  void OnCreate() override { FindParts(); }
  void OnEnable() override;
  void Update() override;
  void FindParts();

  std::vector<engine::Ref<engine::Image>> images_;
  std::vector<engine::Ref<engine::Text>> texts_;
};

/// Makes the background of a label as large as the area of its text; or, with m_IsMutil, as wide as the text itself.
class ResetWidth : public engine::Behaviour {
 public:
  bool m_IsMutil = false;
  float m_Offset = 0;        // added to the width
  float m_High = 30;         // added to the height; with m_IsMutil it is the height
  bool m_SetHeight = false;  // with m_IsMutil: nothing of this, but just the text's area

  void UpdateSize();

  static void Describe(engine::TypeOf<ResetWidth>& type);

 private:
  void OnStart() override;
  void Update() override { UpdateSize(); }

  engine::Ref<engine::Text> text_;
};

/// Divides the area of the GridLayout on its object into equal cells, once.
class AutoLayoutGridView : public engine::Behaviour {
 public:
  int col = 0, row = 0;
  static void Describe(engine::TypeOf<AutoLayoutGridView>& type);

 private:
  void OnStart() override;
};

/// An area that follows another one's size.
struct UIRotateObj {
  engine::Ref<engine::Area> uiRt;
  engine::Vector2 initSize{0, 0};  // when that other one was created
  static void Describe(engine::TypeOf<UIRotateObj>& type);
};

/// Stretches areas when that of its own object gets another size, such as when a phone is turned.
class AdjustRotateUIObj : public engine::Behaviour {
 public:
  std::vector<UIRotateObj> horObjs;  // get higher as its own object gets wider
  std::vector<UIRotateObj> verObjs;  // get wider as its own object gets higher

  static void Describe(engine::TypeOf<AdjustRotateUIObj>& type);

 private:
  void OnCreate() override;
  void Update() override;

  engine::Vector2 last_size_{0, 0};
};

}  // namespace pelm
