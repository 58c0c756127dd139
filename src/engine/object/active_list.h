#pragma once

#include <utility>
#include <vector>

#include "engine/object/component.h"

namespace engine {

/// The components of one kind that are switched on, in the order in which they were.
///
/// They join in TurnedOn and leave in TurnedOff. Both cost the same however many there are: one that leaves only leaves
/// a gap. A component can be in one such list.
template <class T>
class ActiveList {
 public:
  void Join(T& component) {
    component.active_place_ = list_.size();
    list_.push_back(&component);
  }
  void Leave(T& component) {
    list_[component.active_place_] = nullptr;
    has_gaps_ = true;
  }

  /// Without gaps. Changes when a component joins or leaves.
  const std::vector<T*>& All() const {
    if (std::exchange(has_gaps_, false)) {
      std::erase(list_, nullptr);
      for (size_t i = 0; i < list_.size(); ++i) list_[i]->active_place_ = i;
    }
    return list_;
  }
  /// Calls each, also those that join meanwhile, but none that has left by then.
  template <class Call>
  void ForEach(Call call) {
    All();  // a call may look, too, so there must be no gaps to close
    for (size_t i = 0; i < list_.size(); ++i) {
      if (list_[i]) call(*list_[i]);
    }
  }
  T* Latest() const { return All().empty() ? nullptr : list_.back(); }

 private:
  mutable std::vector<T*> list_;
  mutable bool has_gaps_ = false;
};

}  // namespace engine
