#pragma once

#include <string>

#include "engine/type/callable.h"
#include "engine/ui/controls/drop_down.h"

namespace pelm {

/// Lets scripts fill the drop-down control on its object, and hear what is chosen.
class DropDownHelper : public engine::Behaviour {
 public:
  /// Collects texts, after those of the last calls or anew, and adds all of them to the control where `apply` says so.
  void AddOption(const std::string& text, bool clear, bool apply);
  void SetValue(int index);
  int GetDropDownValue() const;
  engine::Callable OnOptionsChanged;  // (index)

  static void Describe(engine::TypeOf<DropDownHelper>& type);

 private:
  void OnStart() override;
  engine::DropDown& Control() const;

  std::vector<engine::DropDown::Option> options_;
  engine::Subscription changes_;
};

}  // namespace pelm
