/*
 * Shows the progress of a tween on a control of the tween's own object. ApplyFactor receives the
 * factor, turns it into a fill amount, number, text length, slider value or handle size, and hands
 * that to the control. The control is looked up anew at each use, so nothing is kept that could go
 * stale. The layout tween differs: it has no ApplyFactor of its own and does its work in SetValue,
 * which the one in TweenKind calls.
 */
#include "ui/tween/control_tweens.h"

#include <cmath>

#include "config/log/debug_log.h"
#include "engine/ui/controls/scroll_bar.h"
#include "engine/ui/controls/slider.h"
#include "engine/ui/graphics/image.h"
#include "engine/ui/graphics/text.h"
#include "engine/ui/layout/layout_element.h"
#include "text/utf16.h"

namespace pelm {

/// From 1 on, or beyond it, a value begins anew.
static float Carried(float value, bool from_one_on) {
  // 1.25 gives 0.25 and 2 gives 0, with or without the flag. Exactly 1 stays 1 unless
  // `from_one_on` is set, and values below 1, also negative ones, pass unchanged.
  return value > 1 || (from_one_on && value == 1) ? value - std::floor(value) : value;
}

void uTweenImage::ApplyFactor(float factor, bool /*is_finished*/) {
  SetValue(Between(factor));
  if (auto* image = object().Get<engine::Image>()) image->SetFillAmount(Value());
}

void uTweenText::ApplyFactor(float factor, bool /*is_finished*/) {
  auto* text = object().Get<engine::Text>();
  // With 2 digits the unit is 100: 3.14159 becomes 314.159, then 314, then 3.14. The clamp treats
  // negative digits as 0.
  const double unit = std::pow(10, std::clamp(digits, 0, 15));
  const double number = std::lerp(double{from}, double{to}, double{factor});  // ends exactly at `to`, as large as it is
  if (text) text->SetText(engine::Format("{0}", std::nearbyint(number * unit) / unit));
}

void uTweenTextWord::ApplyFactor(float factor, bool /*is_finished*/) {
  const std::u16string word = ToUtf16(ShowWord);
  // Rounding up shows a character as soon as it is begun: 0.1 gives 1. The 0 must be the first
  // argument, because std::max returns its first one when the other is not a number.
  const float wanted = std::max(0.0f, std::ceil(Between(factor)));  // no number counts as 0
  // The limit is applied while the count is still a float, since converting one too large for
  // size_t would be undefined.
  auto count = static_cast<size_t>(std::min(wanted, static_cast<float>(word.size())));
  // A cut between the halves of a surrogate pair would leave invalid text. With one letter and one
  // such pair, a count of 2 becomes 1.
  if (count > 0 && (word[count - 1] & 0xFC00) == 0xD800) --count;  // the first half of a character
  if (auto* text = object().Get<engine::Text>()) text->SetText(ToUtf8(word.substr(0, count)));
}

void uTweenSlider::ApplyFactor(float factor, bool /*is_finished*/) {
  // The factor itself is the slider's value, so at the end it is full without NeedCarry and empty
  // with it.
  if (auto* slider = object().Get<engine::Slider>()) slider->SetValue(Carried(factor, NeedCarry));
}

void uTweenSliderExt::SetSliderValue(float value) {
  auto* slider = object().Get<engine::Slider>();
  // Mirrored within `from` and `to`: with 0 and 1, a value of 0.25 shows as 0.75. Only this branch
  // clamps; the other carries, and leaves exactly 1 full.
  if (slider) slider->SetValue(transpose ? std::clamp(from + to - value, 0.0f, 1.0f) : Carried(value, false));
}

engine::ScrollBar* uTweenScrollbar::cacheScrollbar() const { return object().Get<engine::ScrollBar>(); }

// Values above 1 fill the handle repeatedly: 2.25 gives 0.25. Without a scroll bar each call logs
// an error, so a running tween does so at each step.
void uTweenScrollbar::SetScrollbarValue(float value) {
  if (auto* bar = cacheScrollbar())
    bar->SetSize(Carried(value, NeedCarry));
  else
    DebugLog::LogErrorFormat("'uTweenScrollbar' can't find 'Scrollbar'");
}

void uTweenLayoutElement::SetValue(float value) {
  // The base keeps the number, so that Value() returns it even when there is no layout element.
  TweenKind::SetValue(value);
  auto* element = object().Get<engine::LayoutElement>();
  if (!element) return;
  // Relies on the order of Element: widths are even and heights odd, in pairs of minimum,
  // preferred and flexible. PreferredHeight is 3, so its axis is 1. The comparisons below need the
  // same order.
  const int axis = static_cast<int>(tweenType) % 2;
  // Works on a copy of the present size, so the other axis keeps what it has.
  const auto with_value = [&](engine::Vector2 size) {
    size[axis] = value;
    return size;
  };
  if (tweenType <= Element::MinHeight)
    element->SetMin(with_value(element->Min()));
  else if (tweenType <= Element::PreferredHeight)
    element->SetPreferred(with_value(element->Preferred()));
  else
    element->SetFlexible(with_value(element->Flexible()));
}

// ---- For templates and scripts

void uTweenImage::Describe(engine::TypeOf<uTweenImage>& type) {
  DescribeKind(type).Computed("cacheImage", [](const uTweenImage& self) { return self.object().Get<engine::Image>(); });
}

void uTweenText::Describe(engine::TypeOf<uTweenText>& type) {
  DescribeKind(type).Field<&uTweenText::digits>().Computed(
      "cacheText", [](const uTweenText& self) { return self.object().Get<engine::Text>(); });
}

void uTweenTextWord::Describe(engine::TypeOf<uTweenTextWord>& type) {
  DescribeKind(type, false).Field<&uTweenTextWord::ShowWord>();
}

void uTweenSlider::Describe(engine::TypeOf<uTweenSlider>& type) {
  DescribeKind(type, false).Field<&uTweenSlider::NeedCarry>();
}

void uTweenSliderExt::Describe(engine::TypeOf<uTweenSliderExt>& type) {
  const auto slider = [](const uTweenSliderExt& self) { return self.object().Get<engine::Slider>(); };
  DescribeKind(type)
      .Field<&uTweenSliderExt::transpose>()
      .Computed("cacheSlider", slider)
      .Computed(
          "sliderValue", [=](const uTweenSliderExt& self) { return slider(self) ? slider(self)->Value() : 0; },
          &uTweenSliderExt::SetSliderValue);
}

void uTweenScrollbar::Describe(engine::TypeOf<uTweenScrollbar>& type) {
  DescribeKind(type)
      .Field<&uTweenScrollbar::NeedCarry>()
      .Computed("cacheScrollbar", &uTweenScrollbar::cacheScrollbar)
      .Computed(
          "ScrollbarValue",
          [](const uTweenScrollbar& self) { return self.cacheScrollbar() ? self.cacheScrollbar()->Size() : 0; },
          &uTweenScrollbar::SetScrollbarValue);
}

void uTweenLayoutElement::Describe(engine::TypeOf<uTweenLayoutElement>& type) {
  DescribeKind(type, false).Field<&uTweenLayoutElement::tweenType>();
}

}  // namespace pelm
