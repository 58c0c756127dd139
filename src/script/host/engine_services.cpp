#include "script/host/engine_services.h"

#include "engine/asset/resources.h"
#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/device/device.h"
#include "engine/frame/frame_loop.h"
#include "engine/input/input.h"
#include "engine/material/sprite.h"
#include "engine/render/screen.h"
#include "engine/scene/scenes.h"
#include "engine/type/type_of.h"

namespace pelm {

using engine::The;
using engine::TypeOf;
using engine::Value;

namespace {

std::string PlainText(const Value& value) {
  const std::string* text = value.If<std::string>();
  return text ? *text : value.ToText();
}

struct Debug {
  static void Describe(TypeOf<Debug>& type) {
    type.ForScripts().Static("Log", [](Value what) { The<engine::Log>().Info(PlainText(what)); })
        .Static("LogWarning", [](Value what) { The<engine::Log>().Warning(PlainText(what)); })
        .Static("LogError", [](Value what) { The<engine::Log>().Error(PlainText(what)); });
  }
};

struct Time {
  static void Describe(TypeOf<Time>& type) {
    type.ForScripts("Engine")
        .StaticProperty("deltaTime", [] { return The<engine::Clock>().FrameTime(); })
        .StaticProperty("unscaledDeltaTime", [] { return The<engine::Clock>().UnscaledFrameTime(); })
        .StaticProperty("time", [] { return The<engine::Clock>().Time(); })
        .StaticProperty("unscaledTime", [] { return The<engine::Clock>().UnscaledTime(); })
        .StaticProperty("realTime", [] { return The<engine::Clock>().RealTime(); })
        .StaticProperty("frameCount", [] { return The<engine::Clock>().Frame(); })
        .StaticProperty(
            "timeScale", [] { return The<engine::Clock>().TimeScale(); },
            [](float scale) { The<engine::Clock>().SetTimeScale(scale); });
  }
};

struct Application {
  static void Describe(TypeOf<Application>& type) {
    type.ForScripts("Engine")
        .StaticProperty("version", [] { return The<engine::Device>().version; })
        .StaticProperty("platform", [] { return The<engine::Device>().platform; })
        .StaticProperty("language", [] { return The<engine::Device>().language; })
        .StaticProperty(
            "frameRate", [] { return The<engine::Quality>().frame_rate; },
            [](int rate) { The<engine::Quality>().frame_rate = rate; })
        .Static("OpenURL", [](std::string address) { The<engine::Device>().OpenAddress(address); })
        .Static("Quit", [] { The<engine::FrameLoop>().Quit(); });
  }
};

struct Screen {
  static void Describe(TypeOf<Screen>& type) {
    type.ForScripts("Engine")
        .StaticProperty("width", [] { return The<engine::Screen>().Width(); })
        .StaticProperty("height", [] { return The<engine::Screen>().Height(); });
  }
};

struct Input {
  static void Describe(TypeOf<Input>& type) {
    type.ForScripts("Engine")
        .StaticProperty("position", [] { return The<engine::Input>().PointerPosition(); })
        .StaticProperty("touchCount", [] { return The<engine::Input>().Fingers().size(); })
        .Static("WentDown", [](engine::Key key) { return The<engine::Input>().WentDown(key); });
  }
};

struct Resources {
  static void Describe(TypeOf<Resources>& type) {
    type.ForScripts("Engine").Static(
        "Load", [](std::string path, const engine::Type* type) { return The<engine::Resources>().Load(path, *type); });
  }
};

struct Scenes {
  static void Describe(TypeOf<Scenes>& type) {
    type.ForScripts("Engine")
        .Static("Find", [](std::string path) { return The<engine::Scenes>().FindObject(path); })
        .Static("Create", [](std::string name) { return &The<engine::Scenes>().Active().Create(name); })
        .Static("Load", [](std::string name) { The<engine::Scenes>().LoadLater(name); })
        .StaticProperty("active", [] { return The<engine::Scenes>().Active().Name(); });
  }
};

}  // namespace

void RegisterEngineServices() {
  engine::Type::Register<Debug, Time, Application, Screen, Input, Resources, Scenes, engine::SceneObject>();
}

}  // namespace pelm
