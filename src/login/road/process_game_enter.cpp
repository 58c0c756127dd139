/*
 * Waits until the server lets the player in or gives a place in the queue, shows the queue if
 * there is one, and then asks for the roles. Queue and Ready only set fields, which the routines
 * read, so what the server says before Start counts too.
 */
#include "login/road/process_game_enter.h"

#include "engine/base/clock.h"
#include "login/login_manager.h"
#include "login/queue/login_queue_manager.h"
#include "login/road/stage.h"
#include "login/role_controller.h"
#include "net/messages/ids.pb.h"
#include "net/net.h"
#include "text/language_service.h"

namespace pelm {

engine::Routine ProcessGameEnter::Enter() {
  if (!is_ready_ && !place_) co_await WaitForServer();
  // Whoever gets here without being ready has a place, which QueueText relies on.
  if (!is_ready_) co_await StandInQueue();
  RoleController::Instance().ListRole();
}

engine::Routine ProcessGameEnter::WaitForServer() {
  const Stage stage("游戏等待开始", "游戏等待结束");
  const WaitForServers waiting;
  co_await engine::Until([this] { return is_ready_ || place_; });
}

namespace {
/// Once in so many seconds, from now on.
class Interval {
 public:
  explicit Interval(double length) : length_(length) {}
  bool IsOver() {
    // Counts from the check that fired, so late frames cause no burst: with length 1 and last_ at
    // 100, a check at 101.3 fires, and the next can fire only after 102.3.
    const bool is_over = Now() > last_ + length_;
    if (is_over) last_ = Now();
    return is_over;
  }

 private:
  static double Now() { return engine::The<engine::Clock>().RealTime(); }
  double length_, last_ = Now();
};

struct QueuePanel {
  // Closes the panel whenever the queue routine's frame is destroyed, not just when the player's
  // turn comes.
  ~QueuePanel() { LoginQueueManager::Instance().CloseNoticeUI(); }
};
}  // namespace

engine::Routine ProcessGameEnter::StandInQueue() {
  const Stage stage("游戏排队开始", "游戏排队结束");
  const QueuePanel panel;
  LoginQueueManager::Instance().ShowLoginQueueUI(QueueText(),
                                                 [](engine::SceneObject&) { LoginManager::Instance()->UnLogin(); });
  Interval telling(1), asking(2);
  while (!is_ready_) {
    if (telling.IsOver()) LoginQueueManager::Instance().UpdateContent(QueueText());
    if (asking.IsOver()) Net::Instance().Send(Packet::QUEUEINFO_REQ, Packet::QueueInfoReq(), true);
    co_await engine::NextFrame();
  }
}

std::string ProcessGameEnter::QueueText() const {
  const engine::Value place = *place_;
  return LanguageService::Instance().GetFromFileWithParam(TextType::HINT, 39, {&place, 1});
}

}  // namespace pelm
