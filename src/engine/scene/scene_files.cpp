/*
 * Turns scene files into scenes by small steps. Each request goes through Continue: its first step
 * opens the file and makes a reader, later ones read on, and the last hands the objects to
 * Scenes::Begin. Load repeats the steps until the request is done, while LoadLater only queues it
 * for LoadRequested, which works on the front of the queue as long as time is left. The SceneLoad
 * that LoadLater returns is shared with the queue, so the caller sees progress and result there.
 */
#include "engine/scene/scene_files.h"

#include <stdexcept>

#include "engine/asset/bundle.h"
#include "engine/asset/object_reader.h"
#include "engine/asset/resources.h"
#include "engine/base/loading_time.h"
#include "engine/base/log.h"

namespace engine {

static std::optional<AssetFile> OpenInPackage(const std::string& name) {
  return The<Resources>().Open("scenes/" + name + ".scene.json");
}

SceneFiles::SceneFiles() : sources_{Bundle::OpenScene, OpenInPackage} {}

SceneFiles::~SceneFiles() = default;

std::optional<AssetFile> SceneFiles::Open(const std::string& name) const {
  for (const Source& source : sources_) {
    if (auto file = source(name)) return file;
  }
  return {};
}

Scene* SceneFiles::Load(const std::string& name, Mode mode) {
  Request request{name, mode, std::make_shared<SceneLoad>(), nullptr};
  while (!request.load->IsDone()) Continue(request);
  return request.load->scene().Get();
}

std::shared_ptr<SceneLoad> SceneFiles::LoadLater(const std::string& name, Mode mode) {
  return requests_.emplace_back(Request{name, mode, std::make_shared<SceneLoad>(), nullptr}).load;
}

void SceneFiles::LoadRequested() {
  const LoadingTime time;
  // A request without a reader has no pictures to wait for, so only the time counts. One whose
  // pictures aren't there yet also holds up those behind it, which keeps the order of asking.
  auto can_go_on = [&time](const Request& request) {
    return time.IsLeft() && (!request.reader || request.reader->HasPictures());
  };
  while (!requests_.empty() && can_go_on(requests_.front())) {
    Request request = std::move(requests_.front());  // what the new objects do may change the list
    requests_.pop_front();
    do {
      Continue(request);
    } while (!request.load->IsDone() && can_go_on(request));
    if (!request.load->IsDone()) requests_.push_front(std::move(request));
  }
}

/// Does a little of the work. Until all of it is done everything stays as it is, also if the new scene is broken.
void SceneFiles::Continue(Request& request) {
  SceneLoad& load = *request.load;
  // Giving up takes effect here, before the next step, and leaves scene_ null.
  if (load.is_given_up_) {
    load.done_ = true;
    return;
  }
  const std::string during = "Loading the scene \"" + request.name + '"';
  const bool went_well = Guard(during, [&] {
    if (!request.reader) {
      auto file = Open(request.name);
      if (!file) throw std::runtime_error("there is no such scene");
      request.reader = std::make_unique<ObjectReader>(*file);
    } else if (request.reader->Continue()) {
      load.progress_ = request.reader->Progress();
    } else {
      load.scene_ = The<Scenes>().Begin(request.name, request.mode, request.reader->Take());
      // Done comes before the event, so that a handler finds the load finished.
      load.done_ = true;
      if (load.scene_) load.on_loaded.Raise(*load.scene_);
    }
  });
  if (!went_well) load.done_ = true;
}

void SceneFiles::GiveUpAll() {
  // Marking them done lets go the routines that wait for them; they find a null scene.
  for (Request& request : std::exchange(requests_, {})) request.load->done_ = true;
}

}  // namespace engine
