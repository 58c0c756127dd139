/*
 * Follows the caret while the field is being edited and keeps its last place afterwards. Insert
 * puts text there and moves the place behind it, so repeated insertions follow one another.
 */
#include "text/caret_pos_recorder.h"

#include "engine/object/scene_object.h"
#include "engine/ui/controls/input_field.h"

namespace pelm {

void CaretPosRecorder::LateUpdate() {
  const auto* field = object().Get<engine::InputField>();
  if (field && field->IsEditing()) place_ = field->Caret();
}

void CaretPosRecorder::Insert(const std::string& text) {
  auto* field = object().Get<engine::InputField>();
  if (!field) return;
  std::string whole = field->GetText();
  // The text may have become shorter: place 9 in 4 bytes becomes 4, where insert would otherwise
  // throw.
  place_ = std::min(place_, whole.size());
  whole.insert(place_, text);
  place_ += text.size();
  field->SetText(std::move(whole));
}

void CaretPosRecorder::Describe(engine::TypeOf<CaretPosRecorder>& type) {
  type.ForScripts().Method<&CaretPosRecorder::Insert>();
}

}  // namespace pelm
