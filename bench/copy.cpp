// What copying a template costs, as a ratio against building the same tree by hand: 50 objects with 100 components.

#include <benchmark/benchmark.h>

#include "bench/bound.h"
#include "engine/object/scene_object.h"

namespace {

using engine::Color;
using engine::Ref;
using engine::SceneObject;

/// About what a picture of the interface has to keep.
class Picture : public engine::Component {
 public:
  std::string sprite;
  Color color;
  bool catches_touches = true;
  float fill = 1;

  static void Describe(engine::TypeOf<Picture>& type) {
    type.Field<&Picture::sprite>()
        .Field<&Picture::color>()
        .Field("catchesTouches", &Picture::catches_touches)
        .Field<&Picture::fill>();
  }
};

class Button : public engine::Behaviour {
 public:
  Ref<Picture> picture;
  Ref<SceneObject> frame;
  bool is_interactable = true;
  engine::Vector2 size{100, 40};

  static void Describe(engine::TypeOf<Button>& type) {
    type.Field<&Button::picture>()
        .Field<&Button::frame>()
        .Field("isInteractable", &Button::is_interactable)
        .Field<&Button::size>();
  }
};

std::unique_ptr<SceneObject> Build() {
  auto root = std::make_unique<SceneObject>("Panel");
  for (int i = 0; i < 50; ++i) {
    SceneObject& object = i == 0 ? *root : root->AddChild("Child");
    object.layer = 5;
    object.SetLocalPosition({10.0f * static_cast<float>(i), 0, 0});
    auto& picture = object.Add<Picture>();
    picture.sprite = "ui/button";
    picture.color = {1, 0.5f, 0, 1};
    picture.catches_touches = false;
    picture.fill = 0.5f;
    auto& button = object.Add<Button>();
    button.picture = picture;
    button.frame = *root;
    button.is_interactable = false;
    button.size = {120, 50};
  }
  return root;
}

/// Only the making is measured, not the end of what was made.
template <class Make>
void Measure(benchmark::State& state, Make make) {
  constexpr int kBatch = 100;
  std::vector<std::unique_ptr<SceneObject>> made(kBatch);
  while (state.KeepRunningBatch(kBatch)) {
    for (auto& tree : made) tree = make();
    state.PauseTiming();
    for (auto& tree : made) tree.reset();
    state.ResumeTiming();
  }
}

void BuildingByHand(benchmark::State& state) { Measure(state, Build); }
BENCHMARK(BuildingByHand);

void CopyingATemplate(benchmark::State& state) {  // at most 5 times the building
  auto original = Build();
  Measure(state, [&] { return CopyOf(*original); });
}
BENCHMARK(CopyingATemplate);

const bench::Bound kCopyingATemplate("CopyingATemplate", 5, "BuildingByHand");

}  // namespace
