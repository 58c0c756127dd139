/*
 * Poses a figure at several moments of its clips and renders them into a single PNG, a row for
 * each clip and a column for each moment. The sample's folders must be registered as a source
 * first, since the figure's template is loaded through them. A light, a camera and a copy of the
 * template then go into the active scene, and each pose is rendered into its own cell of the
 * camera's one target. The file is opened last, so an unknown figure or clip throws before it is
 * touched.
 */
#include "tools/figures/sheet.h"

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <sstream>

#include "engine/animation/clip_player.h"
#include "engine/asset/resources.h"
#include "engine/asset/template.h"
#include "engine/base/text.h"
#include "engine/material/image_file.h"
#include "engine/object/scene_object.h"
#include "engine/object/scenes.h"
#include "engine/physics/collider.h"
#include "engine/render/camera.h"
#include "engine/render/light.h"

namespace figures {

using engine::The;
using engine::Vector3;

/// The sample's bundles, and what is built into its package, as they lie in its folder.
static void ReadFrom(const std::string& sample) {
  const auto read = [=](const std::string& path) -> std::optional<std::string> {
    for (const char* part : {"/bundles/", "/package/resources/"}) {
      std::ifstream file(sample + part + path, std::ios::binary);
      if (file) return (std::stringstream() << file.rdbuf()).str();
    }
    return {};
  };
  // The error code keeps a folder that is in only one of the two places from throwing. A name that
  // is in both is listed twice.
  const auto list = [=](const std::string& folder) {
    std::vector<std::string> names;
    for (const char* part : {"/bundles/", "/package/resources/"}) {
      std::error_code error;
      for (const auto& entry : std::filesystem::directory_iterator(sample + part + folder, error)) {
        names.push_back(entry.path().filename());
      }
    }
    return names;
  };
  The<engine::Resources>().AddSource({read, list});
}

void DrawSheet(const std::string& sample, const std::string& figure, const std::vector<std::string>& clips,
               const std::string& file, float yaw) {
  ReadFrom(sample);
  const auto original = The<engine::Resources>().Load<engine::Template>(engine::Lower(figure) + "/" + figure);
  if (!original) throw std::runtime_error("there is no figure " + figure);
  const Vector3 size = original->object().GetBelow<engine::BoxCollider>(true)->Size();
  // Cells are about 1.3 times as high as wide (250 to 190), so a wide figure has to count as
  // higher to fit: 2 wide and 1 high is framed as 2.6 high.
  const float height = std::max(size.y, 1.3f * size.x);  // of what one sees
  const bool is_close = clips.size() == 1;
  const int moments = is_close ? 4 : 8, wide = is_close ? 380 : 190, high = is_close ? 500 : 250;
  const int rows = static_cast<int>(clips.size());

  engine::Scene& scene = The<engine::Scenes>().Active();
  auto& sun = scene.Create("Sun").Add<engine::Light>();
  sun.intensity = 0.75f;
  sun.object().SetEuler({38, 150, 0});
  auto& camera = scene.Create("Camera").Add<engine::Camera>();
  camera.target = std::make_shared<engine::RenderTexture>(wide * moments, high * rows);
  camera.clear = engine::Camera::Clear::Color;
  camera.background = {0.55f, 0.68f, 0.72f, 1};
  camera.field_of_view = 24;
  camera.object().SetPosition({0, 0.78f * height, 3.2f * height});
  camera.object().SetEuler({5, 180, 0});

  engine::SceneObject& copy = original->CopyTo(engine::kZero, engine::FromEuler({0, yaw, 0}));
  for (int row = 0; row < rows; ++row) {
    const auto* state = copy.Get<engine::ClipPlayer>()->Find("Ani_" + figure + "_" + clips[row]);
    if (!state) throw std::runtime_error(figure + " has no clip " + clips[row]);
    // The end of a loop looks like its start, so 8 moments stop at 7/8 of the length. Other clips
    // are divided by 7, and the last column shows their very end.
    const int steps = state->clip->wrap == engine::Wrap::Loop ? moments : moments - 1;
    for (int column = 0; column < moments; ++column) {
      state->clip->Pose(copy, state->Length() * column / steps);
      // Heights count from the bottom: of two rows the first starts at 1 - 1/2 = 0.5, the upper
      // half.
      camera.viewport = {static_cast<float>(column) / moments, 1 - static_cast<float>(row + 1) / rows, 1.0f / moments,
                         1.0f / rows};
      camera.Render();
    }
  }
  std::ofstream(file, std::ios::binary) << engine::WritePng(*camera.target);
}

}  // namespace figures
