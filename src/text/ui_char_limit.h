#pragma once

#include "engine/event/event.h"
#include "engine/object/behaviour.h"

namespace pelm {

/// Keeps the text of the input field on its object short: a letter counts one, a character of the wide scripts of East
/// Asia two.
class UICharLimit : public engine::Behaviour {
 public:
  int limit = 12;

  static int Count(std::string_view text);
  static std::string Cut(std::string_view text, int limit);

  static void Describe(engine::TypeOf<UICharLimit>& type);

 private:
  void OnCreate() override;

  engine::Subscription typing_;
};

}  // namespace pelm
