/*
 * Builds a canvas with fixed notes and one label that changes, then listens for the update
 * messages. OnMessage passes the text of a watched message to Show, which replaces what the label
 * said before.
 */
#include "framework/facade/app_view.h"

#include <algorithm>

#include "engine/object/scene_object.h"
#include "engine/ui/area.h"
#include "engine/ui/canvas.h"
#include "engine/ui/graphics/text.h"

namespace pelm {

// Used both to register for messages and to filter them on arrival, so a name added here is heard
// and shown.
static const std::vector<std::string> kWatched = {NotiConst::UPDATE_MESSAGE, NotiConst::UPDATE_EXTRACT,
                                                  NotiConst::UPDATE_DOWNLOAD, NotiConst::UPDATE_PROGRESS};

/// The rectangle is in pixels from the upper left corner.
static engine::Text& AddLabel(engine::SceneObject& canvas, engine::Rect place, std::string text) {
  auto& label = canvas.AddChild("Label").Add<engine::Text>();
  label.area().SetAnchors({0, 1}, {0, 1});
  label.area().SetPivot({0, 1});
  // Anchor and pivot are both the upper left corner and y points upwards, so a place 20 pixels
  // down becomes -20.
  label.area().SetAnchoredPosition({place.x, -place.y});
  label.area().SetSize({place.width, place.height});
  label.catches_pointer = false;
  label.SetText(std::move(text));
  return label;
}

void AppView::OnCreate() {
  engine::SceneObject& canvas = object().AddChild("Labels");
  canvas.Add<engine::Canvas>();
  AddLabel(canvas, {10, 0, 500, 50}, "(1) 单击 \"Lua/Gen Lua Wrap Files\"。");
  AddLabel(canvas, {10, 20, 500, 50}, "(2) 运行Ormun游戏");
  AddLabel(canvas, {10, 40, 500, 50}, "PS: 清除缓存，单击\"Lua/Clear LuaBinder File + Wrap Files\"。");
  AddLabel(canvas, {10, 60, 900, 50},
           "PS: 若运行到真机，请设置Const.DebugMode=false，本地调试请设置Const.DebugMode=true");
  AddLabel(canvas, {10, 80, 500, 50}, "PS: 有疑问？欢迎加入脚本绑定讨论群");
  // This label starts empty and is the one that Show writes to, so Show needs OnCreate to have
  // run.
  message_text_ = AddLabel(canvas, {10, 120, 960, 50}, "");

  // Comes last, so that the label exists before a message can arrive.
  RegisterViewMessages(kWatched);
}

void AppView::OnMessage(const Message& message) {
  // A watched message without a body clears the label.
  if (std::ranges::count(kWatched, message.name)) Show(message.body.IsNone() ? "" : message.BodyText());
}

void AppView::Show(const std::string& text) { message_text_->SetText(text); }

void AppView::Describe(engine::TypeOf<AppView>& type) { type.Base<View>(); }

}  // namespace pelm
