/*
 * Turns a message box into something a routine can wait for. Ask finds a live Question by the
 * box's text or shows a new one, then looks once a frame whether an answer has come. The waiting
 * routines own the Question, while the map and the box's callbacks hold weak pointers, so the last
 * waiter to stop destroys it and its destructor closes the box.
 */
#include "script/boxes/question.h"

#include <map>
#include <memory>
#include <optional>

#include "engine/base/service.h"
#include "script/boxes/ui_message_box_manager.h"

namespace pelm {

namespace {

class Question;
struct OpenQuestions {
  std::map<std::string, std::weak_ptr<Question>> by_text;
};

/// Lives for as long as somebody waits for its answer, and takes its box along.
class Question {
 public:
  explicit Question(std::string text) : text_(std::move(text)) {}
  // The weak pointers have expired by now, so the GoneFunc that this closing sets off finds no
  // Question and does nothing.
  ~Question() {
    if (!answer_) Close(Answer::None);
  }

  void End(Answer answer) {
    answer_ = answer;
    engine::The<OpenQuestions>().by_text.erase(text_);
  }
  void Close(Answer answer) {
    End(answer);
    UI_MessageBox_Manager::GetInst().Close(text_);
  }
  const std::optional<Answer>& Given() const { return answer_; }

 private:
  const std::string text_;
  std::optional<Answer> answer_;
};

}  // namespace

static std::shared_ptr<Question> ShowQuestion(UI_MessageBox_Info box) {
  const auto question = std::make_shared<Question>(box.ContentText);
  engine::The<OpenQuestions>().by_text[box.ContentText] = question;
  const auto call = [asked = std::weak_ptr(question)](void (Question::*end)(Answer), Answer answer) {
    return [asked, end, answer] {
      if (const auto question = asked.lock()) (question.get()->*end)(answer);
    };
  };
  box.OkFunc = call(&Question::Close, Answer::Ok);
  box.CancelFunc = call(&Question::Close, Answer::Cancel);
  box.GoneFunc = call(&Question::End, Answer::None);
  // A box refused for its text never becomes a MessageBox, so no GoneFunc would run and the
  // waiters would wait forever without this.
  if (!UI_MessageBox_Manager::GetInst().ShowMessageBox_OKCancel(std::move(box))) question->End(Answer::None);
  return question;
}

engine::RoutineOf<Answer> Ask(UI_MessageBox_Info box) {
  std::shared_ptr<Question> question = engine::The<OpenQuestions>().by_text[box.ContentText].lock();
  if (!question) question = ShowQuestion(std::move(box));
  do {
    co_await engine::NextFrame();  // also without a box: a caller that asks again and again mustn't stop the client
  } while (!question->Given());
  co_return *question->Given();
}

// A box that went away or couldn't be shown gives false too.
engine::RoutineOf<bool> Confirm(std::string text) {
  UI_MessageBox_Info box;
  box.ContentText = std::move(text);
  box.CancelBtnShow = false;
  const Answer answer = co_await Ask(std::move(box));
  co_return answer == Answer::Ok;
}

}  // namespace pelm
