#pragma once

#include <memory>

namespace engine {

/// Lets the person hear what sounds, for as long as it lives.
class SoundCard {
 public:
  SoundCard();  // throws if there is none
  ~SoundCard();
  SoundCard(const SoundCard&) = delete;
  SoundCard& operator=(const SoundCard&) = delete;

 private:
  class Output;
  std::shared_ptr<Output> output_;
};

}  // namespace engine
