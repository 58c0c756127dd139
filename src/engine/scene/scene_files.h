#pragma once

#include <deque>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/asset/asset_readers.h"
#include "engine/base/service.h"
#include "engine/event/event.h"
#include "engine/object/scenes.h"
#include "engine/routine/routine.h"

namespace engine {

class ObjectReader;

/// A scene that is being loaded. A routine waits for it with `co_await *load`.
class SceneLoad {
 public:
  bool IsDone() const { return done_; }
  float Progress() const { return done_ ? 1 : progress_; }
  void GiveUp() { is_given_up_ = true; }       // unless it is done, the scene won't come
  Ref<Scene> scene() const { return scene_; }  // null if there is no such scene, or it is broken
  Until operator co_await() const {
    return Until([this] { return done_; });
  }
  Event<Scene&> on_loaded;  // its objects are there, and haven't had a frame yet

 private:
  friend class SceneFiles;
  bool done_ = false, is_given_up_ = false;
  float progress_ = 0;
  Ref<Scene> scene_;
};

/// Loads scenes from their files; docs/templates.md shows one.
class SceneFiles {
 public:
  using Mode = Scenes::Mode;

  SceneFiles();
  ~SceneFiles();

  /// Where the files come from. The latest source is asked first, then bundles, then the package.
  using Source = std::function<std::optional<AssetFile>(const std::string& name)>;
  void AddSource(Source source) { sources_.insert(sources_.begin(), std::move(source)); }

  bool CanLoad(const std::string& name) const { return Open(name).has_value(); }
  /// Now. Returns null if there is no such scene or it is broken; then everything stays as it is.
  Scene* Load(const std::string& name, Mode mode = Mode::Single);
  /// Between frames, a little each time, so that the picture doesn't stand still. Several come in the order of asking.
  std::shared_ptr<SceneLoad> LoadLater(const std::string& name, Mode mode = Mode::Single);
  void LoadRequested();  // called at the end of each frame
  void GiveUpAll();      // of what LoadLater was asked for

 private:
  struct Request {
    std::string name;
    Mode mode;
    std::shared_ptr<SceneLoad> load;
    std::unique_ptr<ObjectReader> reader;  // once it is under way
  };

  std::optional<AssetFile> Open(const std::string& name) const;
  void Continue(Request& request);

  std::vector<Source> sources_;
  std::deque<Request> requests_;
};

}  // namespace engine
