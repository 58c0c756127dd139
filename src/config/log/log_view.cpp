/*
 * Builds a text on a canvas of its own when created, and fills it in each frame with the list that
 * DebugLog keeps, or empties it while hidden. Scripts switch it by SetShowMsgOnScreen.
 */
#include "config/log/log_view.h"

#include "config/log/debug_log.h"
#include "engine/object/scene_object.h"
#include "engine/ui/area.h"
#include "engine/ui/canvas.h"
#include "engine/ui/graphics/text.h"

namespace pelm {

using engine::Area;

void LogView::OnCreate() {
  auto& surface = object().AddChild("Log");
  surface.Add<engine::Canvas>().order = 30000;  // before everything else

  auto& lines = surface.AddChild("Lines");
  auto& area = lines.Add<Area>();
  area.SetInset(Area::Edge::Left, 0, 400);
  area.SetInset(Area::Edge::Top, 30, 700);
  text_ = lines.Add<engine::Text>();
  text_->SetColor({0, 1, 0, 1});
  // Mark-up within a logged line is shown as it was written.
  text_->EditStyle().rich = false;
  // The canvas lies on top, so the text must let touches through to what is below.
  text_->catches_pointer = false;
}

void LogView::Update() { text_->SetText(is_shown_ ? DebugLog::OutStr() : ""); }

void LogView::Describe(engine::TypeOf<LogView>& type) { type.Method<&LogView::SetShowMsgOnScreen>(); }

}  // namespace pelm
