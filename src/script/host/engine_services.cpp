/*
 * Publishes engine services and a calendar date to scripts. The service structs hold no data:
 * their static Describe functions list lambdas that look the service up with The<...>() when
 * called, so a script reads the present value, not one copied at registration. ScriptDateTime does
 * hold data, a date that its methods leave as it is while they hand out new objects.
 * RegisterEngineServices passes these descriptions to the type registry and ties DailyFlag's plain
 * C++ date to the script's date type.
 */
#include "script/host/engine_services.h"

#include "engine/asset/resources.h"
#include "engine/base/clock.h"
#include "engine/base/frame_loop.h"
#include "engine/base/log.h"
#include "engine/data/date_time.h"
#include "engine/device/device.h"
#include "engine/input/input.h"
#include "engine/material/sprite.h"
#include "engine/object/scenes.h"
#include "engine/render/screen.h"
#include "engine/scene/scene_files.h"
#include "engine/type/type_of.h"
#include "framework/daily_flag.h"

namespace pelm {

using engine::The;
using engine::TypeOf;
using engine::Value;

namespace {

std::string PlainText(const Value& value) {
  const std::string* text = value.If<std::string>();
  return text ? *text : value.ToText();
}

// ForScripts gets no module name here, so scripts write plain Debug.Log, while the service structs
// below are reached through Engine.
struct Debug {
  static void Describe(TypeOf<Debug>& type) {
    type.ForScripts().Static("Log", [](Value what) { The<engine::Log>().Info(PlainText(what)); })
        .Static("LogWarning", [](Value what) { The<engine::Log>().Warning(PlainText(what)); })
        .Static("LogError", [](Value what) { The<engine::Log>().Error(PlainText(what)); });
  }
};

// timeScale has a setter as well as a getter; the other properties are read-only to scripts.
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

// Within this struct the bare name Screen means the struct itself, hence the written-out
// engine::Screen. The same goes for Input, Resources and Scenes below.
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

// Create returns the address of the object it made, so the script gets a handle to the scene's own
// object rather than a copy. Load goes to SceneFiles, the others to engine::Scenes.
struct Scenes {
  static void Describe(TypeOf<Scenes>& type) {
    type.ForScripts("Engine")
        .Static("Find", [](std::string path) { return The<engine::Scenes>().FindObject(path); })
        .Static("Create", [](std::string name) { return &The<engine::Scenes>().Active().Create(name); })
        .Static("Load", [](std::string name) { The<engine::SceneFiles>().LoadLater(name); })
        .StaticProperty("active", [] { return The<engine::Scenes>().Active().Name(); });
  }
};

/// A date with a time of day: System.DateTime.New(2024, 2, 9), System.DateTime.Now.
struct ScriptDateTime : engine::SharedObject {
  static constexpr const char* kNoSuchTime = "the calendar has no such day, or the day no such time";
  engine::DateTime time;

  explicit ScriptDateTime(engine::DateTime time) : time(time) {}
  // Midnight of that day; the six-part constructor does the checking for both.
  ScriptDateTime(int year, int month, int day) : ScriptDateTime(year, month, day, 0, 0, 0) {}
  ScriptDateTime(int year, int month, int day, int hour, int minute, int second) {
    // Of gives nothing for parts that make no real moment, such as 30 February, and the script
    // then gets an error instead of a rolled-over date.
    const auto given = engine::DateTime::Of(year, month, day, hour, minute, second);
    if (!given) throw engine::BadValue(kNoSuchTime);
    time = *given;
  }

  using Made = std::shared_ptr<ScriptDateTime>;
  static Made Make(engine::DateTime time) { return std::make_shared<ScriptDateTime>(time); }
  // The unit's length in seconds is a template argument, so AddDays, AddHours, AddMinutes and
  // AddSeconds are plain functions made from one body. Units may be fractional or negative:
  // AddDays(-1.5) moves by -1.5 * 86400 = -129600 seconds.
  template <int seconds>
  static Made Later(const ScriptDateTime& self, double units) {
    const std::chrono::duration<double> way(units * seconds), since_year_1 = self.time.SinceYear1() + way;
    // Checked as floating point, before the cast to whole ticks could overflow. The range is
    // written negated so that NaN, for which both comparisons are false, is refused too.
    if (!(since_year_1.count() >= 0 && since_year_1 < std::chrono::years(9999))) throw engine::BadValue(kNoSuchTime);
    // The offset is added to the exact time, and the sum above serves for the check alone. A
    // double counting seconds since year 1 has steps of about 7.6 microseconds for present-day
    // dates, far coarser than the 100 ns tick.
    return Make(self.time + std::chrono::duration_cast<engine::DateTime::Ticks>(way));
  }

  static void Describe(TypeOf<ScriptDateTime>& type) {
    using Self = const ScriptDateTime&;
    // Name replaces the C++ name, so scripts see System.DateTime. The two ToString forms are told
    // apart by their number of arguments.
    type.Name("DateTime")
        .ForScripts("System")
        .Constructor<int, int, int>()
        .Constructor<int, int, int, int, int, int>()
        .StaticProperty("Now", [] { return Make(engine::DateTime::Local()); })
        .StaticProperty("UtcNow", [] { return Make(engine::DateTime::Utc()); })
        .Computed("Year", [](Self self) { return self.time.Year(); })
        .Computed("Month", [](Self self) { return self.time.Month(); })
        .Computed("Day", [](Self self) { return self.time.Day(); })
        .Computed("DayOfYear", [](Self self) { return self.time.DayOfYear(); })
        .Computed("Hour", [](Self self) { return self.time.Hour(); })
        .Computed("Minute", [](Self self) { return self.time.Minute(); })
        .Computed("Second", [](Self self) { return self.time.Second(); })
        .Computed("Ticks", [](Self self) { return self.time.SinceYear1().count(); })  // of 100 ns
        .Computed("Date", [](Self self) { return Make(self.time.Date()); })
        .Method("AddDays", &Later<86400>)
        .Method("AddHours", &Later<3600>)
        .Method("AddMinutes", &Later<60>)
        .Method("AddSeconds", &Later<1>)
        .Method("ToString", [](Self self) { return self.time.ToText(); })
        .Method("ToString", [](Self self, std::string pattern) { return self.time.ToText(pattern); });
  }
};

}  // namespace

void RegisterEngineServices() {
  engine::Type::Register<ScriptDateTime>();
  // The getter wraps a copy, so a date that a script keeps doesn't follow later changes of
  // BeginTime.
  TypeOf<DailyFlag>::Extend().StaticProperty(
      "BeginTime", [] { return ScriptDateTime::Make(DailyFlag::BeginTime); },
      [](const ScriptDateTime::Made& time) {
        // A null pointer holds no date to copy, so it is refused before the next line follows it.
        if (!time) throw engine::BadValue("DailyFlag.BeginTime needs a date");
        DailyFlag::BeginTime = time->time;
      });
  engine::Type::Register<Debug, Time, Application, Screen, Input, Resources, Scenes, engine::SceneObject>();
}

}  // namespace pelm
