/*
 * Checks whom an event tells, and in which order, when listeners come, go, throw or destroy the
 * event while it is being raised. Listeners made by Note write their names into calls, and
 * TakeCalls empties that list, so that a check sees what happened since the one before.
 */
#include "engine/event/event.h"

#include "tests/support/world.h"

namespace {

using engine::Event;
using engine::Subscription;
using Calls = std::vector<std::string>;

class Events : public tests::World {
 protected:
  /// A listener that notes its name and then does something.
  auto Note(std::string name, std::function<void()> then = {}) {
    return [this, name = std::move(name), then = std::move(then)] {
      calls.push_back(name);
      if (then) then();
    };
  }
  Calls TakeCalls() { return std::exchange(calls, {}); }

  Event<> event;
  Calls calls;
};

TEST_F(Events, TellInTheOrderOfAddingUntilTheSubscriptionEnds) {
  event.Raise();
  Subscription first = event.Subscribe(Note("first"));
  event.Add(Note("second"));
  {
    // Ends with the block, so the raises after it no longer reach this listener.
    Subscription third = event.Subscribe(Note("third"));
    event.Raise();
    EXPECT_EQ(TakeCalls(), (Calls{"first", "second", "third"}));
  }
  // Assigning ends the old subscription and puts the new listener at the back, behind "second".
  first = event.Subscribe(Note("first again"));
  event.Raise();
  EXPECT_EQ(TakeCalls(), (Calls{"second", "first again"}));
  event.RemoveAll();
  event.Raise();
  EXPECT_EQ(TakeCalls(), Calls{});
}

TEST_F(Events, AcceptChangesWhileTheyAreRaised) {
  // Declared ahead of the listeners, which capture them by reference and end or fill them while
  // the event is raised.
  Subscription self, other, late;
  self = event.Subscribe(Note("self", [&] {
    self.End();
    other.End();
    late = event.Subscribe(Note("late"));
  }));
  other = event.Subscribe(Note("other"));
  Subscription nested = event.Subscribe(Note("nested", [&] {
    nested.End();
    event.Raise();  // who is new is known to this one already
  }));
  event.Add(Note("last"));
  event.Raise();
  // The outer raise tells "self", which ends "other" before its turn and adds "late". "nested"
  // then raises again, which tells "last" and "late". Back in the outer raise only "last" remains,
  // since "late" came after that raise had begun.
  EXPECT_EQ(TakeCalls(), (Calls{"self", "nested", "last", "late", "last"}));
  event.Raise();
  EXPECT_EQ(TakeCalls(), (Calls{"last", "late"}));
}

TEST_F(Events, MayEndWhileTheyAreRaised) {
  auto owner = std::make_unique<Event<>>();
  auto captured = std::make_shared<int>(5);
  Subscription subscription;
  subscription = owner->Subscribe([&, captured] {
    owner.reset();
    EXPECT_EQ(*captured, 5);  // the listener itself still stands
  });
  owner->Add(Note("never"));
  owner->Raise();
  EXPECT_EQ(TakeCalls(), Calls{});
  // Just the test's own pointer is left: the listener and its captures were freed once the raise
  // was over.
  EXPECT_EQ(captured.use_count(), 1);
}

TEST_F(Events, AListenerMayHoldTheSubscriptionOfAnother) {
  struct Held {
    Subscription subscription;
  };
  for (bool while_raised : {false, true}) {
    auto held = std::make_shared<Held>();
    // The listener's captures own the other subscription, so ending this one also ends that of
    // "held", in the middle of the event's own bookkeeping.
    Subscription holder = event.Subscribe([held = held, &holder, while_raised] {
      if (while_raised) holder.End();
    });
    held->subscription = event.Subscribe(Note("held"));
    // Leaves the listener as the sole owner.
    held.reset();
    if (!while_raised) holder.End();
    event.Raise();
    event.Raise();
    // Ended during a raise, the listener lives until that raise is done, so "held" is still told
    // once, and not in the second raise. Ended before, it is never told.
    EXPECT_EQ(TakeCalls(), while_raised ? Calls{"held"} : Calls{});
  }
}

TEST_F(Events, WhatOneListenerThrowsDoesNotKeepTheOthersFromHearing) {
  event.Add([] { throw std::runtime_error("deaf"); });
  event.Add(Note("next"));
  event.Raise();
  EXPECT_EQ(TakeCalls(), Calls{"next"});
  ExpectLogged("deaf");
  // An empty listener is refused when it is added, not when the event is raised.
  EXPECT_THROW(event.Add(nullptr), std::invalid_argument);
}

}  // namespace
