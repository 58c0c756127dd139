/*
 * Makes the types of the user interface known to the type system in a single call, in groups:
 * areas and canvases, graphics, layout, and controls.
 */
#include "engine/ui/register.h"

#include "engine/type/type_of.h"
#include "engine/ui/area.h"
#include "engine/ui/canvas.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/controls/button.h"
#include "engine/ui/controls/drop_down.h"
#include "engine/ui/controls/input_field.h"
#include "engine/ui/controls/scroll_bar.h"
#include "engine/ui/controls/scroll_view.h"
#include "engine/ui/controls/slider.h"
#include "engine/ui/controls/toggle.h"
#include "engine/ui/graphics/image.h"
#include "engine/ui/graphics/mask.h"
#include "engine/ui/graphics/raw_image.h"
#include "engine/ui/graphics/shadow.h"
#include "engine/ui/graphics/text.h"
#include "engine/ui/layout/content_fit.h"
#include "engine/ui/layout/grid_layout.h"
#include "engine/ui/layout/layout_element.h"
#include "engine/ui/layout/line_layout.h"

namespace engine {

// A new type of the user interface has to be added to one of these lists, and its header to the
// includes above.
void RegisterUi() {
  Type::Register<Area, Canvas, CanvasScaler, CanvasGroup, Mask>();
  Type::Register<Graphic, Image, RawImage, TouchArea, Text, Shadow, Outline>();
  // LineLayout and LayoutGroup aren't in the list; the layouts built on them name them as bases in
  // their own Describe.
  Type::Register<HorizontalLayout, VerticalLayout, GridLayout, ContentFit, LayoutElement>();
  Type::Register<Button, Toggle, ToggleGroup, Slider, ScrollBar, ScrollView>();
  Type::Register<InputField, DropDown, DropDownItem>();
}

}  // namespace engine
