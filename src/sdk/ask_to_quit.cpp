/*
 * Asks in a message box and quits the frame loop on Ok; with another answer the routine simply
 * ends.
 */
#include "sdk/ask_to_quit.h"

#include "engine/base/frame_loop.h"
#include "script/boxes/question.h"
#include "text/language_service.h"

namespace pelm {

engine::Routine AskToQuit() {
  UI_MessageBox_Info box;
  box.ContentText = LanguageService::Instance().GetFromFileWithParam(TextType::HINT, 13);
  const Answer answer = co_await Ask(std::move(box));
  if (answer == Answer::Ok) engine::The<engine::FrameLoop>().Quit();
}

}  // namespace pelm
