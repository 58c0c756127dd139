#include "script/boxes/question.h"

#include <map>
#include <memory>
#include <optional>

#include "script/boxes/ui_message_box_manager.h"

namespace pelm {

using Given = std::shared_ptr<std::optional<Answer>>;

engine::RoutineOf<Answer> Ask(UI_MessageBox_Info box) {
  static std::map<std::string, std::weak_ptr<std::optional<Answer>>> open;  // by text
  Given answer = open[box.ContentText].lock();
  if (!answer || *answer) {
    answer = std::make_shared<std::optional<Answer>>();
    open[box.ContentText] = answer;
    const auto end_with = [answer](Answer given) {
      return [answer, given] {
        *answer = given;
        if (given != Answer::None) UI_MessageBox_Manager::GetInst().CloseUI();
      };
    };
    box.OkFunc = end_with(Answer::Ok);
    box.CancelFunc = end_with(Answer::Cancel);
    box.GoneFunc = end_with(Answer::None);
    if (!UI_MessageBox_Manager::GetInst().ShowMessageBox_OKCancel(std::move(box))) *answer = Answer::None;
  }
  do {
    co_await engine::NextFrame();  // also without a box: who asks again and again mustn't stop the client
  } while (!*answer);
  co_return **answer;
}

engine::RoutineOf<bool> Confirm(std::string text) {
  UI_MessageBox_Info box;
  box.ContentText = std::move(text);
  box.CancelBtnShow = false;
  const Answer answer = co_await Ask(std::move(box));
  co_return answer == Answer::Ok;
}

}  // namespace pelm
