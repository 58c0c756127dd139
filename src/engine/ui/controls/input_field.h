#pragma once

#include <functional>
#include <string>

#include "engine/event/component_event.h"
#include "engine/ui/controls/control.h"
#include "engine/ui/graphics/text.h"

namespace engine {

/// A text that the player writes. The Tab key leads on to the next field that a finger could press, too.
class InputField : public Control, public DragHandler, public SelectHandler, public TypingHandler {
 public:
  const std::string& GetText() const { return text_; }
  void SetText(std::string text);  // as it is, without the checks below
  ComponentEvent<std::string> on_changed;
  ComponentEvent<std::string> on_end_edit;  // Enter, or a press elsewhere

  enum class Content { Any, Whole, Decimal, LettersAndDigits, Email, Password, Pin };  // the last two are hidden
  enum class Lines { One, Many, Wrapped };  // where it is one, Enter ends the editing, also if it is wrapped
  int limit = 0;                            // of characters; 0 leaves room for 10,000
  Content GetContent() const { return content_; }
  Lines GetLines() const { return lines_; }
  void SetContent(Content content);
  void SetLines(Lines lines);
  /// Is asked about each new character with the text and the place in it, counted in characters. Returns what is
  /// written instead, or nothing.
  std::function<std::string(std::string text, int place, std::string character)> validate;

  Ref<Control> submit;  // the button that Enter presses, besides ending the editing
  void Edit();          // takes what is typed, as soon as nothing covers it and no finger is down

  // ---- What shows it.
  Ref<Text> display;         // a Mask around it cuts a text that is too long
  Ref<Graphic> placeholder;  // is seen while there is no text
  Color selection_color{0.65f, 0.8f, 1, 0.75f};

  /// Where the next character goes, in bytes.
  size_t Caret() const { return caret_; }
  bool IsEditing() const { return is_editing_; }
  void Select(size_t begin, size_t end);  // the caret stands at the end

  void OnPointerDown(PointerEvent& event) override;
  void OnDrag(PointerEvent& event) override;
  bool WantsDrag(Vector2 way) const override;
  void OnSelect(bool selected) override;
  void OnType(std::string_view text) override;
  void OnEditKey(EditKey key) override;

  static void Describe(TypeOf<InputField>& type);

 private:
  void TurnedOn() override;
  void TurnedOff() override;

  bool IsHidden() const { return content_ >= Content::Password; }
  std::string Allowed(std::string_view character) const;  // what of it is written at the caret
  InputField* Next() const;
  Routine SelectWhenInReach();
  void Submit();
  void Erase(size_t begin, size_t end);
  void MoveCaret(size_t to) { Select(to, to); }
  void Changed();

  size_t PlaceUnder(const PointerEvent& event) const;
  std::string Shown() const;
  size_t ToShown(size_t place) const;
  void Show();
  void ShowCaret();
  void KeepInView(const Rect& caret);
  Routine Blink();

  std::string text_;
  Content content_ = Content::Any;
  Lines lines_ = Lines::One;
  size_t caret_ = 0, anchor_ = 0;  // what is between them is selected
  bool is_editing_ = false;
  Vector2 place_{0, 0};     // of the display, for a text that fits
  Vector2 scrolled_{0, 0};  // how far the display is from that place
  RoutineHandle blinking_, selecting_;
};

}  // namespace engine
