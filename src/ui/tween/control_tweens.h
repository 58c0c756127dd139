#pragma once

#include <string>

#include "ui/tween/u_tween.h"

namespace engine {
class Image;
class LayoutElement;
class ScrollBar;
class Slider;
class Text;
}  // namespace engine

// Tweens of what a control of the interface shows. Theirs is the control on their own object.
namespace pelm {

/// How much of an image is shown.
class uTweenImage : public TweenKind<uTweenImage, float, engine::Image> {
 public:
  static void Describe(engine::TypeOf<uTweenImage>& type);

 private:
  void ApplyFactor(float factor, bool is_finished) override;
};

/// A text that counts.
class uTweenText : public TweenKind<uTweenText, float, engine::Text> {
 public:
  int digits = 0;  // behind the point
  static void Describe(engine::TypeOf<uTweenText>& type);

 private:
  void ApplyFactor(float factor, bool is_finished) override;
};

/// A text that is written: from so many of its characters to so many. They are counted in UTF-16 code units.
class uTweenTextWord : public TweenKind<uTweenTextWord, float, engine::Text> {
 public:
  std::string ShowWord;
  static void Describe(engine::TypeOf<uTweenTextWord>& type);

 private:
  void ApplyFactor(float factor, bool is_finished) override;
};

/// A slider that goes from 0 to 1, whatever `from` and `to` are.
class uTweenSlider : public TweenKind<uTweenSlider, float, engine::Slider> {
 public:
  bool NeedCarry = false;  // begins anew at 1, not only beyond it
  static void Describe(engine::TypeOf<uTweenSlider>& type);

 private:
  void ApplyFactor(float factor, bool is_finished) override;
};

/// The same, or down from `from` + `to`.
class uTweenSliderExt : public TweenKind<uTweenSliderExt, float, engine::Slider> {
 public:
  bool transpose = false;
  void SetSliderValue(float value);
  static void Describe(engine::TypeOf<uTweenSliderExt>& type);

 private:
  void ApplyFactor(float factor, bool /*is_finished*/) override { SetSliderValue(factor); }
};

/// How large a scroll bar's handle is: the part of 1 that is beyond the last whole number.
class uTweenScrollbar : public TweenKind<uTweenScrollbar, float, engine::ScrollBar> {
 public:
  bool NeedCarry = false;  // whole numbers count as 0, also the 1
  engine::ScrollBar* cacheScrollbar() const;
  void SetScrollbarValue(float value);
  static void Describe(engine::TypeOf<uTweenScrollbar>& type);

 private:
  void ApplyFactor(float factor, bool /*is_finished*/) override { SetScrollbarValue(Between(factor)); }
};

/// One of the sizes that an object wishes for.
class uTweenLayoutElement : public TweenKind<uTweenLayoutElement, float> {
 public:
  enum class Element { MinWidth, MinHeight, PreferredWidth, PreferredHeight, FlexibleWidth, FlexibleHeight };
  Element tweenType = Element::PreferredHeight;
  void SetValue(float value) override;
  static void Describe(engine::TypeOf<uTweenLayoutElement>& type);
};

}  // namespace pelm
