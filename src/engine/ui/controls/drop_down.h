#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/event/component_event.h"
#include "engine/ui/controls/control.h"

namespace engine {

class Image;
class Text;
class Toggle;

/// A choice out of a list that opens at a press.
class DropDown : public Control, public PointerClickHandler, public SubmitHandler {
 public:
  struct Option {
    std::string text;
    std::shared_ptr<Sprite> image;
    static void Describe(TypeOf<Option>& type);
  };
  const std::vector<Option>& Options() const { return options_; }
  void SetOptions(std::vector<Option> options);
  void AddOptions(const std::vector<Option>& options);

  int Value() const { return value_; }  // counts from 0
  void SetValue(int value);             // as if the player did; the nearest option where there is no such one
  ComponentEvent<int> on_changed;

  // ---- What shows the choice, and what the list is made from.
  Ref<Text> caption;
  Ref<Image> caption_image;
  Ref<SceneObject> list;  // an inactive template with one DropDownItem, which is copied for every option

  bool IsOpen() const { return static_cast<bool>(open_list_); }
  void Open();
  void Close();

  void OnPointerClick(PointerEvent& /*event*/) override { Open(); }
  void OnSubmit() override { Open(); }

  static void Describe(TypeOf<DropDown>& type);

 private:
  void TurnedOn() override;
  void TurnedOff() override;
  void Show();
  void FillList();
  void FitList();

  std::vector<Option> options_;
  int value_ = 0;
  Ref<SceneObject> open_list_, cover_;  // the cover catches presses beside the list
};

/// One line of the list.
class DropDownItem : public Component {
 public:
  Ref<Toggle> toggle;
  Ref<Text> text;
  Ref<Image> image;

  static void Describe(TypeOf<DropDownItem>& type);
};

}  // namespace engine
