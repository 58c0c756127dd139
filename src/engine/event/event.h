#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <stdexcept>
#include <utility>
#include <vector>

#include "engine/base/log.h"

namespace engine {

namespace detail {
class Listeners {
 public:
  virtual ~Listeners() = default;
  virtual void Remove(uint64_t id) = 0;
};
}  // namespace detail

/// Keeps a listener listening. It ends with its holder; the event may be gone by then.
class [[nodiscard]] Subscription {
 public:
  Subscription() = default;
  Subscription(std::weak_ptr<detail::Listeners> listeners, uint64_t id) : listeners_(std::move(listeners)), id_(id) {}
  Subscription(Subscription&&) noexcept = default;
  Subscription& operator=(Subscription&& other) noexcept {
    std::swap(listeners_, other.listeners_);
    std::swap(id_, other.id_);
    other.End();
    return *this;
  }
  ~Subscription() { End(); }

  void End() {
    if (auto listeners = std::exchange(listeners_, {}).lock()) listeners->Remove(id_);
  }

 private:
  std::weak_ptr<detail::Listeners> listeners_;
  uint64_t id_ = 0;
};

/// Tells everyone who listens, in the order of adding.
///
///     engine::Event<const Order&> on_order;
///     orders_ = shop.on_order.Subscribe([this](const Order& order) { Pack(order); });  // for as long as orders_ lives
///     shop.on_order.Raise(order);
///
/// Listeners may be added and removed during Raise: new ones are first called by the next Raise, removed ones never
/// again. What one throws is logged, and the others are called all the same.
template <class... Arguments>
class Event {
 public:
  using Listener = std::function<void(Arguments...)>;

  Event() = default;
  Event(const Event&) = delete;
  Event& operator=(const Event&) = delete;
  ~Event() { RemoveAll(); }

  Subscription Subscribe(Listener listener) {
    Add(std::move(listener));
    return {list_, list_->latest};
  }
  /// For who listens as long as the event lives.
  void Add(Listener listener) {
    if (!listener) throw std::invalid_argument("an event was given nobody to call");
    if (!list_) list_ = std::make_shared<List>();
    list_->places.emplace(++list_->latest, Place{std::move(listener)});
  }
  void RemoveAll() {
    if (list_) list_->RemoveAll();
  }

  void Raise(Arguments... arguments) const {
    if (!list_ || list_->places.empty()) return;
    auto list = list_;  // a listener may end the event itself
    uint64_t latest = list->latest;
    ++list->raising;
    for (auto& [id, place] : list->places) {
      if (id > latest) break;
      if (!place.has_left) Guard("A listener", [&] { place.listener(arguments...); });
    }
    if (--list->raising == 0) list->Tidy();
  }

 protected:
  /// Takes out the first listener that is the one.
  void RemoveFirst(const std::function<bool(const Listener&)>& is_the_one) {
    if (!list_) return;
    for (auto& [id, place] : list_->places) {
      if (!place.has_left && is_the_one(place.listener)) return list_->Remove(id);
    }
  }

 private:
  struct Place {
    Listener listener;
    bool has_left = false;
  };

  /// While it is raised nobody is taken out, for it may be the one that runs. What a listener held may end others as it
  /// goes, so it goes when the list is in order again.
  struct List : detail::Listeners {
    std::map<uint64_t, Place> places;
    uint64_t latest = 0;
    int raising = 0;
    bool has_gaps = false;

    void Remove(uint64_t id) override {
      auto place = places.find(id);
      if (place == places.end()) return;
      if (raising)
        place->second.has_left = has_gaps = true;
      else
        auto gone = places.extract(place);
    }
    void RemoveAll() {
      for (auto& [id, place] : places) place.has_left = has_gaps = true;
      if (!raising) Tidy();
    }
    void Tidy() {
      if (!std::exchange(has_gaps, false)) return;
      std::vector<typename decltype(places)::node_type> gone;
      for (auto place = places.begin(); place != places.end();) {
        auto next = std::next(place);
        if (place->second.has_left) gone.push_back(places.extract(place));
        place = next;
      }
    }
  };

  std::shared_ptr<List> list_;  // null before the first listener
};

}  // namespace engine
