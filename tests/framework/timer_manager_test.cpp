/*
 * Adds tickers to a timer manager, changes their state in different ways and lets time pass to see
 * which are still called. The manager keeps count in the info of each ticker, and only of calls
 * that return.
 */
#include "framework/timer_manager.h"

#include "tests/support/world.h"

namespace {

class Ticker : public engine::Behaviour, public pelm::ITimerBehaviour {
 public:
  void TimerUpdate() override {
    ++calls;
    if (is_broken) throw std::runtime_error("broken ticker");
  }
  int calls = 0;
  bool is_broken = false;
};

class TimerManagers : public tests::World {
 protected:
  auto AddTicker() {
    auto info = std::make_shared<pelm::TimerInfo>("Ticker", Make("ticker").Add<Ticker>());
    manager.AddTimerEvent(info);
    return info;
  }
  pelm::TimerManager& manager = Make("GameManager").Add<pelm::TimerManager>();
};

TEST_F(TimerManagers, CallTheirTargetsOnceASecond) {
  auto steady = AddTicker(), stopped = AddTicker(), removed = AddTicker(), kept = AddTicker(), broken = AddTicker();
  // Were it listed twice, its count would be 6 and not 3.
  manager.AddTimerEvent(steady);  // once is enough
  manager.StopTimerEvent(stopped);
  manager.RemoveTimerEvent(removed);
  manager.RemoveTimerEvent(kept);
  // Resuming before any time has passed takes the removal back.
  manager.ResumeTimerEvent(kept);
  static_cast<Ticker&>(*broken->target).is_broken = true;
  // Calls fall at 0, 1 and 2 seconds, so 2.5 seconds make three.
  Seconds(2.5f);
  EXPECT_EQ(steady->tick, 3);
  EXPECT_EQ(kept->tick, 3);
  EXPECT_EQ(stopped->tick + removed->tick + broken->tick, 0);
  // A ticker that throws is called again in the next pass, and doesn't keep the others from their
  // turn.
  for (int pass = 0; pass < 3; ++pass) ExpectLogged("broken ticker");

  broken->target->object().DestroyNow();
  manager.StopTimer();
  Seconds(2);
  EXPECT_EQ(steady->tick, 3);
}

}  // namespace
