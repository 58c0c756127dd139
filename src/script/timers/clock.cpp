/*
 * Builds a canvas with one text below its own object when it is created, and writes the engine
 * clock's time into it in each Update.
 */
#include "script/timers/clock.h"

#include "engine/base/clock.h"
#include "engine/data/format.h"
#include "engine/object/scene_object.h"
#include "engine/ui/area.h"
#include "engine/ui/canvas.h"
#include "engine/ui/graphics/text.h"

namespace pelm {

using engine::Area;

void Clock::OnCreate() {
  engine::SceneObject& surface = object().AddChild("Clock");
  surface.Add<engine::Canvas>().order = 30000;  // before everything else
  auto& area = surface.AddChild("Time").Add<Area>();
  // Distance from the edge, then size: the box starts 10 units from the left and the top, 300 wide
  // and 50 high.
  area.SetInset(Area::Edge::Left, 10, 300);
  area.SetInset(Area::Edge::Top, 10, 50);
  text_ = area.object().Add<engine::Text>();
  text_->SetColor({0, 1, 1, 1});
  text_->EditStyle().size = 30;
  // Keeps the text from taking the pointer from what lies under it.
  text_->catches_pointer = false;
}

void Clock::Update() { text_->SetText(engine::Format("{0:F}", engine::The<engine::Clock>().Time())); }

void Clock::Describe(engine::TypeOf<Clock>&) {}

}  // namespace pelm
