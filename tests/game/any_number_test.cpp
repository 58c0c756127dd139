/*
 * Builds 200 small random worlds from the registered components, sets their fields to extreme
 * numbers and lets frames, painting and a tap work on the result. Hardly anything is compared: the
 * test passes if nothing crashes, hangs or throws. MakeThings hands out references to objects and
 * components, from which SetAny gets one at a time to change one field.
 */
#include <cmath>
#include <random>

#include "engine/draw/painter.h"
#include "engine/material/mesh.h"
#include "engine/material/sprite.h"
#include "engine/material/texture.h"
#include "engine/render/camera.h"
#include "engine/render/screen.h"
#include "engine/type/type_of.h"
#include "engine/ui/area.h"
#include "engine/ui/canvas.h"
#include "game/register.h"
#include "tests/support/finger.h"
#include "tests/support/world.h"

namespace {

using engine::Field;
using engine::Object;
using engine::SceneObject;
using engine::The;
using engine::Type;
using engine::Value;

/// Scripts can add every component, and set every described field to any number, also to 0/0. That may look like
/// nothing, but it ends nothing.
class AnyNumber : public tests::World {
 protected:
  AnyNumber() {
    pelm::RegisterClient();
    The<engine::Screen>().Resize(200, 100);
    // Client types must be registered by now, or only those of the engine would be tried. Types
    // that can't be made by themselves are left out.
    for (const Type* type : Type::Registered()) {
      if (type->CanMake()) types.push_back(type);
    }
    auto texture = std::make_shared<engine::Texture>(8, 8, engine::Pixel{255, 0, 0, 255});
    auto mesh = std::make_shared<engine::Mesh>();
    // The last corner has no finite place, and the second part uses it, so drawing meets bad
    // numbers even before a field is set.
    mesh->vertices = {{0, 0, 0}, {0, 10, 0}, {10, 0, 0}, {NAN, 1, INFINITY}};
    mesh->parts = {{0, 1, 2}, {0, 1, 3}};
    // The keys are field names: a new component with a field of that name gets the value, so that
    // it has something to draw.
    content = {{"sprite", Value(std::make_shared<engine::Sprite>(texture))},
               {"texture", Value(texture)},
               {"mesh", Value(mesh)},
               {"text", "Some <b>text</b>"}};
  }

  // The count must not be 0, as the range would then end before it begins.
  int Pick(size_t count) { return std::uniform_int_distribution(0, static_cast<int>(count) - 1)(random); }

  /// Objects one below the other, with all kinds of components in turn.
  std::vector<engine::Ref<Object>> MakeThings() {
    std::vector<SceneObject*> objects{&Make("canvas")};
    objects[0]->Add<engine::Canvas>();
    Make("camera").Add<engine::Camera>().object().SetPosition({100, 50, -10});
    std::vector<engine::Ref<Object>> things{static_cast<Object*>(objects[0])};
    for (int i = 0; i < 6; ++i) {
      // The parent is one of the objects made before, so the result is a tree below the canvas.
      SceneObject& object = Make("object", objects[Pick(objects.size())]);
      object.Add<engine::Area>();
      // Runs one to three times, as Pick(3) gives 0 to 2 and 0 still counts.
      for (int count = Pick(3); count >= 0; --count) {
        // The position goes on from world to world. At least 6 components in each of 200 worlds
        // make 1200 or more, so the types take turns many times.
        Object& component = object.Add(*types[next++ % types.size()]);
        for (const auto& [name, value] : content) {
          const Field* field = component.GetType().FindField(name);
          if (field && field->set) field->set(&component, value);  // unless it is of another kind
        }
      }
      for (engine::Component* component : object.Components()) things.emplace_back(static_cast<Object*>(component));
      objects.push_back(&object);
      things.emplace_back(static_cast<Object*>(&object));
    }
    return things;
  }

  /// A value of the same kind with the number in it.
  static Value Like(const Value& value, float number) {
    if (value.IsNumber()) return number;
    if (value.If<engine::Vector2>()) return engine::Vector2(number, 1);
    if (value.If<engine::Vector3>()) return engine::Vector3(1, number, number);
    if (value.If<engine::Vector4>()) return engine::Vector4(number);
    if (value.If<engine::Quaternion>()) return engine::Quaternion(number, number, 0, 1);
    if (value.If<engine::Color>()) return engine::Color{number, 1, 1, number};
    if (value.If<engine::Rect>()) return engine::Rect{number, 0, number, 1};
    // NAN is not greater than 0 and so becomes false. Texts, references and the like stay as they
    // are.
    return value.IsBool() ? Value(number > 0) : value;
  }

  void SetAny(Object& thing) {
    // Some fit a float but not what is made of them: 3e9 is beyond a signed 32-bit integer, 1e30
    // squared overflows to infinity, and 1e-30 squared becomes 0.
    static constexpr float kNumbers[] = {NAN, INFINITY, -INFINITY, 1e30f, -1e30f, 3e9f,  -1e9f,
                                         0,   -1,       1,         2,     0.5f,   1e-30f};
    std::vector<const Field*> fields;
    // Inherited fields belong to the base types, so the whole chain is gathered.
    for (const Type* type = &thing.GetType(); type; type = type->Base()) {
      for (const Field& field : type->Fields()) {
        if (field.set) fields.push_back(&field);
      }
    }
    // Pick can't choose from nothing.
    if (fields.empty()) return;
    const Field& field = *fields[Pick(fields.size())];
    try {
      field.set(&thing, Like(field.get(&thing), kNumbers[Pick(std::size(kNumbers))]));
    } catch (const engine::BadValue&) {  // it may be refused
    }
  }

  // Without a seed it starts the same in each run, so a failure can be repeated.
  std::mt19937 random;
  std::vector<const Type*> types;
  size_t next = 0;
  std::map<std::string, Value> content;
};

TEST_F(AnyNumber, EndsNothing) {
  for (int world = 0; world < 200; ++world) {
    std::vector<engine::Ref<Object>> things = MakeThings();
    for (int i = 0; i < 10; ++i) {
      // The reference is empty if the thing has been destroyed in the meantime.
      if (auto thing = things[Pick(things.size())]) SetAny(*thing);
      Frames();
    }
    The<engine::Painter>().PaintScreen();
    tests::Finger().Tap({100, 50});
    The<engine::Scenes>().Clear();
    errors.clear();  // what is missing to components without their panel
  }
}

}  // namespace
