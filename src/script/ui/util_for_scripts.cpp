/*
 * Describes Util to scripts: what they can call or read is partly the methods of Util and partly
 * helpers that live here. The helpers take numbers, some also as texts, and hand back plain
 * values, tuples or pointers. Some entries are fixed answers, while others ask the device, the
 * clock, the random source or a bundle at the time of the call.
 */
#include <cmath>

#include "config/cipher/encrypt_key_config.h"
#include "engine/asset/bundle.h"
#include "engine/asset/data_file.h"
#include "engine/base/clock.h"
#include "engine/base/number_text.h"
#include "engine/base/random.h"
#include "engine/data/md5.h"
#include "engine/device/device.h"
#include "engine/device/files.h"
#include "engine/object/scene_object.h"
#include "engine/render/camera.h"
#include "engine/type/type_of.h"
#include "script/host/call_method.h"
#include "script/ui/util.h"

/// What only scripts want of Util, and how they see the rest.
namespace pelm {

using engine::SceneObject;
using engine::The;
using engine::Type;
using engine::Value;

/// A number, or a text that is one. Halves go to the even neighbour.
template <class T>
static T Whole(Value value) {
  // A text that ParseInteger can't read falls through to the plain conversion at the end, as does
  // a value that is neither a text nor a double.
  if (const std::string* text = value.If<std::string>()) {
    const auto whole = engine::ParseInteger<T>(*text);
    if (whole) return *whole;
  } else if (value.If<double>()) {
    // So 2.5 gives 2 and 3.5 gives 4, under the default rounding mode.
    return Value(std::nearbyint(value.As<double>())).As<T>();
  }
  return value.As<T>();
}

/// Of a number, or of a text that is one.
static double TwoDecimals(Value value) {
  // Not used by name, but it has to stay alive while As runs below.
  const engine::LenientConversions kinds;
  // 3.14159 becomes 314.159, then 314, then 3.14.
  return std::nearbyint(value.As<float>() * 100.0) / 100;
}

static Value Random(double from, double to) {
  // The bounds decide the kind of result: 1 and 10 give a whole number, 1 and 1.5 a real one. They
  // arrive as doubles, so 2.0 counts as whole.
  const bool are_whole = from == std::floor(from) && to == std::floor(to);
  auto& random = The<engine::Random>();
  if (are_whole) return random.Whole(static_cast<int>(from), static_cast<int>(to));
  return static_cast<double>(random.Real(static_cast<float>(from), static_cast<float>(to)));
}

static int64_t Milliseconds() {
  return std::chrono::floor<std::chrono::milliseconds>(The<engine::Clock>().Now().time_since_epoch()).count();
}

static std::tuple<std::string, int64_t> FileDigest(std::string path) {
  // No file gives an empty text and 0. An empty file also gives 0, but with the digest of no
  // bytes, so the text tells the two apart.
  if (!engine::IsFile(path)) return {"", 0};
  const std::string bytes = engine::Must(engine::ReadFile(path));  // as it lies on the disk
  return {engine::Md5(bytes), bytes.size()};
}

/// Whether a bundle has such a text, and the text.
static std::tuple<bool, std::string> AssetOfBundle(engine::Bundle& bundle, std::string name) {
  const auto file = bundle.Load<engine::DataFile>(name);
  // The flag tells a missing entry from one that is there but empty.
  return {file != nullptr, file ? file->bytes : ""};
}

/// A list, or nothing.
static Value ResultsOf(std::vector<Value> results) { return results.empty() ? Value() : Value(std::move(results)); }

static std::string ContentPath() { return The<engine::Folders>().package + "/"; }

void Util::Describe(engine::TypeOf<Util>& type) {
  using Network = engine::Device::Network;
  type.ForScripts("LuaFramework")
      .Constructor<>()
      .Static("CallMethod",
              [](std::span<const Value> all) {
                // Two values are enough: the first names the module, the second the function, and
                // what subspan(2) leaves for the arguments may be empty.
                if (all.size() < 2) throw engine::BadValue("CallMethod needs a module, a function, and its arguments");
                return ResultsOf(CallMethod(all[0].As<std::string>(), all[1].As<std::string>(), all.subspan(2)));
              })
      .Static<&ClearMemory>();

  // ClientCode, CheckEnvironment and CheckRuntimeFile are constants, whatever the device. IsWifi
  // is narrower than NetAvailable: it holds only for Network::Local, while the other holds for
  // every kind but None.
  type.StaticProperty("DataPath", &DataPath)
      .StaticProperty("ClientCode", [] { return 1; })
      .StaticProperty("NetAvailable", [] { return The<engine::Device>().GetNetwork() != Network::None; })
      .StaticProperty("IsWifi", [] { return The<engine::Device>().GetNetwork() == Network::Local; })
      .Static("AppContentPath", &ContentPath)
      .Static("GetRelativePath", [] { return "file:///" + DataPath(); })
      .Static("CheckEnvironment", [] { return true; })
      .Static("CheckRuntimeFile", [] { return 0; })
      .Static("GetVersionCodeOrBuildNumber", [] { return std::to_string(The<engine::Device>().version_code); });

  // A text here is the name that scripts use where it differs from the C++ one: Whole<int32_t> is
  // Int to them, and TwoDecimals is Float.
  type.Static("Int", &Whole<int32_t>)
      .Static("Long", &Whole<int64_t>)
      .Static("Float", &TwoDecimals)
      .Static<&Random>()
      .Static("GetTime", &Milliseconds)
      .Static<&Uid>()
      .Static<&ConvertSecondToString>()
      .Static<&ConvertSecondToFormatString>()
      .Static<&VersionCompare>()
      .Static("md5", [](std::string text) { return engine::Md5(text); })
      .Static("md5file", &FileDigest)
      .Static<&EncryptBuff>()
      .Static("GetEncryptKey", [] { return EncryptKeyConfig::Instance().GetKey(); })
      .Static("ReadAssetFromABFile", &AssetOfBundle)
      .Static<&GetFileText>()
      .Static<&GetFileExtName>()
      .Static<&CheckAndDeleteAllFilesInDir>()
      .Static<&IsAbsoluteHttpPath>();

  // Child searches from the object, Peer from its parent. GetOrAddComponent is there twice: given
  // a path it first makes the objects missing from it, given an object it uses that one, and a
  // null object gives null.
  type.Static("Child", [](SceneObject& object, std::string name) { return object.Find(name); })
      .Static("Peer",
              [](SceneObject& object, std::string name) {
                SceneObject* parent = object.Parent();
                return parent ? parent->Find(name) : nullptr;
              })
      .Static("FindInChildren", &FindObjectInChildren)  // an object is its own transform
      .Static<&FindObjectInChildren>()
      .Static<&GetOrCreateObjByPath>()
      .Static("GetOrAddComponent",
              [](std::string path, const Type* kind) { return GetOrAddComponent(GetOrCreateObjByPath(path), *kind); })
      .Static("GetOrAddComponent",
              [](SceneObject* object, const Type* kind) { return GetOrAddComponent(object, *kind); })
      .Static<&GetGameObjectNodePath>()
      .Static<&ClearChild>()
      .Static<&SetLayer>()
      .Static("SetAllSubNodeComponentsState",
              [](SceneObject* object, bool enabled, const Type* kind) {
                // The type comes as a pointer and Util wants a reference, so this entry only
                // translates.
                SetAllSubNodeComponentsState(object, enabled, *kind);
              })
      .Static<&TouchObjectbyName>()
      .Static<&GetUICamera>();
}

}  // namespace pelm
