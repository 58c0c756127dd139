/*
 * Edits UTF-8 text through a caret and an anchor, both byte places in text_, with the selection
 * between them. Typing and edit keys change the text, then Changed shows it and raises on_changed;
 * Show passes the text to the display and ShowCaret places the caret, marks the selection and
 * scrolls. OnSelect starts and ends editing, and on_end_edit is raised once at each end. Hidden
 * text is shown as one asterisk per code point, so places are converted on the way to the layout
 * and back.
 */
#include "engine/ui/controls/input_field.h"

#include <algorithm>
#include <cctype>
#include <cmath>

#include "engine/input/input.h"
#include "engine/input/pointers.h"
#include "engine/input/send.h"
#include "engine/render/screen.h"
#include "engine/text/characters.h"
#include "engine/ui/area.h"
#include "engine/ui/canvas.h"
#include "engine/ui/controls/text_caret.h"

namespace engine {

// ---- Characters in UTF-8

static bool IsInside(char byte) { return (byte & 0xC0) == 0x80; }

// Steps over one code point: its first byte, then the bytes that continue it. In "éa" it leads
// from 0 to 2; at the end of the text it stays there.
static size_t After(std::string_view text, size_t place) {
  if (place < text.size()) ++place;
  while (place < text.size() && IsInside(text[place])) ++place;
  return place;
}

// Counts code points, as bytes less those that continue one: "aé" has 3 bytes, one of them inside,
// which gives 2.
static int Count(std::string_view text) {
  return static_cast<int>(text.size() - std::ranges::count_if(text, IsInside));
}

// ---- Editing

static bool Fits(InputField::Content content, char character, std::string_view text, size_t place) {
  using Content = InputField::Content;
  auto is_new = [&](char sign) { return text.find(sign) == text.npos; };
  // The cast is needed because these functions are undefined for negative values, which bytes of
  // UTF-8 can have as char.
  bool is_digit = std::isdigit(static_cast<unsigned char>(character));
  bool is_letter = std::isalpha(static_cast<unsigned char>(character));
  switch (content) {
    case Content::Whole:
      return is_digit || (character == '-' && place == 0 && is_new('-'));
    case Content::Decimal:
      // One point anywhere, otherwise the rules of Whole, so "-1.5" passes and a second point
      // doesn't.
      return (character == '.' && is_new('.')) || Fits(Content::Whole, character, text, place);
    case Content::LettersAndDigits:
      return is_letter || is_digit;
    case Content::Email:
      return is_letter || is_digit ||
             std::string_view(".!#$%&'*+-/=?^_`{|}~").find(character) != std::string_view::npos ||
             (character == '@' && is_new('@'));
    case Content::Pin:
      return is_digit;
    default:
      return true;
  }
}

std::string InputField::Allowed(std::string_view character) const {
  bool is_break = character == "\n";
  bool is_control = character.size() == 1 && std::iscntrl(static_cast<unsigned char>(character[0]));
  // A line break is a control character too, so it is judged by lines_ alone.
  if (is_break ? lines_ != Lines::Many : is_control) return "";
  if (!is_break && !Fits(content_, character[0], text_, caret_)) return "";
  if (!validate) return std::string(character);
  // The function gets the caret as a count of code points, not bytes. Its answer is inserted as it
  // is, and an empty one refuses the character.
  return validate(text_, Count(text_.substr(0, caret_)), std::string(character));
}

void InputField::Erase(size_t begin, size_t end) {
  text_.erase(begin, end - begin);
  // Both go to the same place, so no selection is left that could point past the shortened text.
  caret_ = anchor_ = begin;
}

void InputField::Changed() {
  Show();
  on_changed.Raise(text_);
}

void InputField::OnType(std::string_view text) {
  if (!IsUsable()) return;
  const std::string former = text_;
  const size_t former_caret = caret_, former_anchor = anchor_;
  // The selection goes first, so that the limit and the checks judge the text without it. Typing
  // over a full field's selection works for this reason.
  Erase(std::min(caret_, anchor_), std::max(caret_, anchor_));
  const int most = limit > 0 ? limit : 10'000;  // a book from the clipboard would take seconds to lay out
  bool is_written = false;
  for (size_t at = 0, end; at < text.size() && Count(text_) < most; at = end) {
    end = After(text, at);
    // Each character is checked against the text with the former ones already in it: pasting
    // "1.2.3" into an empty Decimal field gives "1.23".
    std::string written = Allowed(text.substr(at, end - at));
    text_.insert(caret_, written);
    caret_ = anchor_ = caret_ + written.size();
    is_written |= !written.empty();
  }
  // Raised once for the whole input, however many characters it had.
  if (is_written) return Changed();
  text_ = former;  // what is refused doesn't take the place of a selection
  caret_ = former_caret;
  anchor_ = former_anchor;
}

void InputField::OnEditKey(EditKey key) {
  if (!IsUsable()) return;
  size_t begin = std::min(caret_, anchor_), end = std::max(caret_, anchor_);
  bool has_selection = begin != end;
  switch (key) {
    case EditKey::Backspace:
    case EditKey::Delete:
      if (!has_selection && key == EditKey::Backspace) begin = ErasedBefore(text_, begin);
      if (!has_selection && key == EditKey::Delete) end = CharacterAfter(text_, end);
      // With nothing to erase, on_changed isn't raised.
      if (begin == end) return;
      Erase(begin, end);
      return Changed();
    case EditKey::Left:
      // With a selection the arrow only drops it and goes to its edge, without a further step.
      return MoveCaret(has_selection ? begin : CharacterBefore(text_, begin));
    case EditKey::Right:
      return MoveCaret(has_selection ? end : CharacterAfter(text_, end));
    case EditKey::Start:
      return MoveCaret(0);
    case EditKey::End:
      return MoveCaret(text_.size());
    case EditKey::Enter:
      // Goes the way of typed text, so that a break replaces the selection and obeys the limit and
      // validate.
      if (lines_ == Lines::Many) return OnType("\n");
      return Submit();
    case EditKey::Tab:
      if (InputField* next = Next()) The<Pointers>().Select(&next->object());
  }
}

void InputField::Submit() {
  // Copied first, since deselecting may run handlers that change this field or end it.
  const Ref<Control> button = submit;
  The<Pointers>().Select(nullptr);
  if (button) SendTo(button->object(), &SubmitHandler::OnSubmit);
}

static bool IsInReach(const InputField& field) {
  Canvas* canvas = field.object().GetAbove<Canvas>();
  if (!canvas || !field.IsInteractable()) return false;
  const Vector2 middle = Area::Of(field.object())->OnScreen(canvas->Outermost().Eye()).Center();
  const Vector2 screen = The<Screen>().Size();
  const std::vector<PointerHit> hits = The<Pointers>().Under(middle);
  // The frontmost hit must lead to this very field, so one behind a panel is out of reach even
  // when its middle is on the screen.
  return Rect{0, 0, screen.x, screen.y}.Contains(middle) && !hits.empty() &&
         NearestThatHandles<TypingHandler>(hits.front().object.Get()) == &field.object();
}

void InputField::Edit() {
  // A wait that still runs is kept, so repeated calls don't start a second one.
  if (IsActive() && selecting_.IsDone()) selecting_ = StartRoutine(SelectWhenInReach());
}

Routine InputField::SelectWhenInReach() {
  co_await Until([this] { return The<Input>().Fingers().empty() && IsInReach(*this); });
  The<Pointers>().Select(&object());
}

/// Those that lie together come first. The last one leads to the first.
InputField* InputField::Next() const {
  for (const SceneObject* around = object().Parent(); around; around = around->Parent()) {
    std::vector<InputField*> fields = around->AllBelow<InputField>();
    // This field stays in even when it is out of reach, so the search for it below can't fail.
    std::erase_if(fields, [this](InputField* field) { return field != this && !IsInReach(*field); });
    // Nothing but this field lies here, so look further up.
    if (fields.size() < 2) continue;
    const auto self = std::ranges::find(fields, this);
    return self + 1 == fields.end() ? fields.front() : self[1];
  }
  return nullptr;
}

void InputField::SetText(std::string text) {
  if (text == text_) return;
  // Text set this way passes neither Allowed nor the limit.
  text_ = std::move(text);
  caret_ = anchor_ = text_.size();
  if (WasActive()) Changed();
}

void InputField::Select(size_t begin, size_t end) {
  // Begin may lie after end: the anchor stays at begin and the caret goes to end, as when a drag
  // runs backwards.
  anchor_ = std::min(begin, text_.size());
  caret_ = std::min(end, text_.size());
  ShowCaret();
}

void InputField::OnSelect(bool selected) {
  selected = selected && IsUsable();
  // A repeated call changes nothing, so the blinking isn't restarted and on_end_edit isn't raised
  // twice.
  if (std::exchange(is_editing_, selected) == selected) return;
  blinking_.Stop();
  if (selected) blinking_ = StartRoutine(Blink());
  ShowCaret();
  if (!selected) on_end_edit.Raise(text_);
}

void InputField::OnPointerDown(PointerEvent& event) {
  Control::OnPointerDown(event);
  if (is_editing_) MoveCaret(PlaceUnder(event));
}

void InputField::OnDrag(PointerEvent& event) {
  // The anchor stays where the press put it, and the selection grows from there.
  if (is_editing_) Select(anchor_, PlaceUnder(event));
}

/// Along its lines it selects text. Across them, a list that the field lies in scrolls.
bool InputField::WantsDrag(Vector2 way) const { return !text_.empty() && std::abs(way.x) > std::abs(way.y); }

// ---- Showing

std::string InputField::Shown() const { return IsHidden() ? std::string(Count(text_), '*') : text_; }

// In hidden text "aé", byte place 3 becomes 2, the place after the second asterisk.
size_t InputField::ToShown(size_t place) const { return IsHidden() ? Count(text_.substr(0, place)) : place; }

size_t InputField::PlaceUnder(const PointerEvent& event) const {
  if (!display) return text_.size();
  const Area& area = display->area();
  std::optional<Vector2> point = area.LocalPoint(event.position, event.camera.Get());
  if (!point) return text_.size();
  // The point counts from the area's pivot, so the rectangle's corner is taken off to count from
  // there.
  size_t shown = display->LaidOut().IndexAt(*point - Vector2(area.GetRect().x, area.GetRect().y));
  // Finds the byte place for a shown one by stepping over whole code points, so it never ends
  // inside one. In a hidden "éa", shown place 1 gives byte 2.
  size_t place = 0;
  while (place < text_.size() && ToShown(place) < shown) place = After(text_, place);
  return place;
}

void InputField::Show() {
  if (!WasActive()) return;
  if (display) display->SetText(Shown());
  if (placeholder) placeholder->SetEnabled(text_.empty());
  ShowCaret();
}

void InputField::ShowCaret() {
  if (!display || !WasActive()) return;
  auto& mark = display->object().GetOrAdd<TextCaret>();
  if (!is_editing_) {
    // Without editing the text returns to its unscrolled place.
    display->area().SetAnchoredPosition(place_);
    return mark.Hide();
  }
  const TextLayout& layout = display->LaidOut();
  size_t begin = ToShown(std::min(caret_, anchor_)), end = ToShown(std::max(caret_, anchor_));
  Rect caret = layout.CaretAt(ToShown(caret_));
  // An empty text has no character to measure the caret by, so a sample in the same style and area
  // gives its box.
  if (text_.empty()) caret = TextLayout("|", display->Style(), display->area().Size()).CaretAt(0);
  mark.Set(caret, layout.BoxesOf(begin, end), selection_color);
  KeepInView(caret);
}

/// Moves a text that is longer than its area, so that the caret is seen.
void InputField::KeepInView(const Rect& caret) {
  Area& area = display->area();
  Vector2 least{0, 0}, most = area.Size();  // where the text goes
  for (const TextLayout::Line& line : display->LaidOut().Lines()) {
    least = glm::min(least, Vector2(line.box.x, line.box.y));
    most = glm::max(most, Vector2(line.box.Right(), line.box.Top()));
  }
  Vector2 low{caret.x, caret.y}, high{caret.Right(), caret.Top()};
  // Limits the old scrolling to the text as it is now: in an area 100 wide, a text cut from 250 to
  // 120 can be scrolled by 20 at most.
  scrolled_ = glm::clamp(scrolled_, least, glm::max(most - area.Size(), least));
  // Then moves just enough to show the caret. At 180 to 182 in an area 100 wide, an offset of 0
  // becomes 82, while one of 100 stays.
  scrolled_ = glm::max(glm::min(scrolled_, low), high - area.Size());
  area.SetAnchoredPosition(place_ - scrolled_);
}

Routine InputField::Blink() {
  constexpr double kPhase = 0.5;  // seconds
  // Ends by itself once the display is gone; OnSelect stops it when editing ends.
  for (bool visible = true; display; visible = !visible) {
    display->object().GetOrAdd<TextCaret>().Show(visible);
    co_await UnscaledSeconds(kPhase);
  }
}

void InputField::TurnedOn() {
  Control::TurnedOn();
  if (display) {
    // The home place that scrolling is measured from. It has to be read before Show, which may
    // move the display.
    place_ = display->area().AnchoredPosition();
    TextStyle& style = display->EditStyle();
    style.rich = style.cut = false;
    style.wrap = lines_ != Lines::One;
  }
  Show();
}

void InputField::TurnedOff() {
  // Cleared first: ShowCaret then hides the mark and puts the text back, so the next TurnedOn
  // doesn't read a scrolled place, and a later deselection finds nothing left to end.
  if (std::exchange(is_editing_, false)) {
    ShowCaret();
    on_end_edit.Raise(text_);
  }
  Control::TurnedOff();
}

void InputField::SetContent(Content content) {
  content_ = content;
  // Text already there isn't checked against the new content, only shown again.
  Show();
}

void InputField::SetLines(Lines lines) {
  lines_ = lines;
  // Before the first activation nothing is set here, as TurnedOn derives the wrapping from lines_.
  if (display && WasActive()) display->EditStyle().wrap = lines != Lines::One;
}

void InputField::Describe(TypeOf<InputField>& type) {
  type.ForScripts("Engine.UI")
      .Base<Control>()
      .Field<&InputField::display>()
      .Field<&InputField::placeholder>()
      .Field<&InputField::submit>()
      .Field("selectionColor", &InputField::selection_color)
      .Field<&InputField::limit>()
      .Property("content", &InputField::GetContent, &InputField::SetContent)
      .Property("lines", &InputField::GetLines, &InputField::SetLines)
      .Property("text", &InputField::GetText, &InputField::SetText)
      .Computed(
          "validate", [](const InputField& self) { return self.validate; },
          [](InputField& self, decltype(validate) function) { self.validate = std::move(function); })
      .Computed("caret", &InputField::Caret)
      .Field("onChanged", &InputField::on_changed)
      .Field("onEndEdit", &InputField::on_end_edit)
      .Method<&InputField::Select>()
      .Method<&InputField::Edit>();
}

}  // namespace engine
