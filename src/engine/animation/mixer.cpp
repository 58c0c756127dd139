/*
 * Blends the poses of clips by weight and writes them to the transforms of objects or to fields of
 * components. Bind turns the tracks of a clip into indices of shared targets, Add collects the
 * parts of a frame, and Apply uses them up. A lone clip at full weight that moves only transforms
 * may stay pending until Make is called; otherwise the parts are blended and written at once. The
 * weight of a target is a running sum that SetTargets clears, so each blend starts from nothing.
 */
#include "engine/animation/mixer.h"

#include <cstring>

#include "engine/animation/clip.h"
#include "engine/base/log.h"
#include "engine/object/scene_object.h"

namespace engine {

// ---- The numbers within a property

static Vector4 FromRotation(Quaternion q) { return {q.x, q.y, q.z, q.w}; }
static Quaternion ToRotation(Vector4 v) { return {v.w, v.x, v.y, v.z}; }

/// Lets `edit` change the numbers of a value that has up to four. Returns false for any other.
template <class Edit>
static bool EditNumbers(Value& value, const Edit& edit) {
  // Gets null when the value holds another type, so the chain at the end goes on until one type
  // fits.
  auto edit_as = [&]<class T>(const T* now) {
    if (!now) return false;
    T copy = *now;
    edit(reinterpret_cast<float*>(&copy), sizeof(T) / sizeof(float));
    value = copy;
    return true;
  };
  if (const double* number = value.If<double>()) {
    float copy = static_cast<float>(*number);
    edit(&copy, 1);
    value = static_cast<double>(copy);
    return true;
  }
  return edit_as(value.If<Vector2>()) || edit_as(value.If<Vector3>()) || edit_as(value.If<Vector4>()) ||
         edit_as(value.If<Color>());
}

Vector4 Mixer::Target::Now() const {
  Vector4 now{};
  switch (kind) {
    case Kind::Position:
      return Vector4(object->LocalPosition(), 0);
    case Kind::Rotation:
      return FromRotation(object->LocalRotation());
    case Kind::Scale:
      return Vector4(object->LocalScale(), 0);
    case Kind::Field:
      Value value = field->get(static_cast<Object*>(component.Get()));
      // Copies only as many numbers as the field has; the rest of the four stay 0.
      EditNumbers(value, [&](float* numbers, size_t count) { std::memcpy(&now, numbers, count * sizeof(float)); });
  }
  return now;
}

void Mixer::Target::Set(Vector4 to) const {
  switch (kind) {
    case Kind::Position:
      return object->SetLocalPosition(Vector3(to));
    case Kind::Rotation:
      return object->SetLocalRotation(ToRotation(to));
    case Kind::Scale:
      return object->SetLocalScale(Vector3(to));
    case Kind::Field:
      Object* self = component.Get();
      // The present value is read first because it carries the type; only its numbers are
      // replaced.
      Value value = field->get(self);
      EditNumbers(value, [&](float* numbers, size_t count) { std::memcpy(numbers, &to, count * sizeof(float)); });
      field->set(self, value);
  }
}

void Mixer::Target::Mix(Vector4 with, float with_weight) {
  // Keeps a running average. Weights of 0.5, 0.25 and 0.25 give the parts 1, 1/3 and 1/4, which
  // leaves each value with its own share of the sum.
  float part = with_weight / (weight + with_weight);
  if (weight == 0)
    value = with;
  else if (kind == Kind::Rotation)
    value = FromRotation(Nlerp(ToRotation(value), ToRotation(with), part));
  else
    value = Lerp(value, with, part);
  weight += with_weight;
}

// ---- From clips to objects

int Mixer::FindTarget(SceneObject& object, const std::string& property) {
  // One target for each object and property lets several clips meet in the same running average.
  for (size_t i = 0; i < targets_.size(); ++i) {
    if (targets_[i].object == &object && targets_[i].property == property) return static_cast<int>(i);
  }
  Target target{object, property, Kind::Field};
  if (property == "position") {
    target.kind = Kind::Position;
  } else if (property == "rotation") {
    target.kind = Kind::Rotation;
  } else if (property == "scale") {
    target.kind = Kind::Scale;
  } else {
    size_t dot = property.find('.');
    const Type* type = Type::Find(property.substr(0, dot));
    if (!type || dot == property.npos) return -1;
    target.component = object.Get(*type);
    target.field = type->FindField(property.substr(dot + 1));
    if (!target.component || !target.field || !target.field->set) return -1;
    Value value = target.field->get(static_cast<Object*>(target.component.Get()));
    // The empty edit only tests whether the value is of a type that can be mixed.
    if (!EditNumbers(value, [](float*, size_t) {})) return -1;
  }
  // Kept for Restore. Later clips find the entry above, so this is not overwritten by a pose.
  target.found = target.Now();
  targets_.push_back(std::move(target));
  // An index stays good when the vector grows and moves its targets.
  return static_cast<int>(targets_.size()) - 1;
}

struct Mixer::Binding {
  std::shared_ptr<const Clip> clip;
  std::vector<int> targets;  // for each track; -1 if it leads nowhere
  bool can_wait = true;
};

std::shared_ptr<const Mixer::Binding> Mixer::Bind(std::shared_ptr<const Clip> clip, SceneObject& root) {
  auto binding = std::make_shared<Binding>();
  std::string missing;
  for (const Clip::Track& track : clip->tracks_) {
    SceneObject* object = track.path == "." ? &root : root.Find(track.path);
    const int target = object ? FindTarget(*object, track.property) : -1;
    binding->targets.push_back(target);
    // A single track that leads to a field, or to an object that can't wait, makes the whole clip
    // apply at once.
    if (target < 0)
      missing += " " + track.path + ":" + track.property;
    else
      binding->can_wait &= targets_[target].kind != Kind::Field && CanWait(*object);
  }
  if (!missing.empty())
    The<Log>().Warning(root.Path() + " has nothing that clip " + clip->name + " changes:" + missing);
  binding->clip = std::move(clip);
  return binding;
}

template <class Call>
void Mixer::ForEachTrack(const Binding& binding, Call call) {
  for (size_t i = 0; i < binding.targets.size(); ++i) {
    Target* target = binding.targets[i] < 0 ? nullptr : &targets_[binding.targets[i]];
    // An object or component can vanish after binding, so this is asked each time.
    if (target && target->IsThere()) call(binding.clip->tracks_[i], *target);
  }
}

void Mixer::Add(std::shared_ptr<const Binding> binding, float time, float weight) {
  // Dropping parts without weight also lets Apply see a lone clip as lone.
  if (weight > 0) parts_.push_back({std::move(binding), time, weight});
}

void Mixer::Apply() {
  if (parts_.size() == 1 && parts_[0].weight >= 1 && parts_[0].binding->can_wait) {
    Postpone(std::move(parts_[0]));
  } else {
    // The pending pose is written first, because the blend below may start from where things are
    // now. Without parts, this is all that happens.
    Make();
    for (const Part& part : parts_) Mix(part);
    SetTargets();
  }
  parts_.clear();
}

void Mixer::Postpone(Part part) {
  // While the same binding goes on, only the time in pending_ has to change.
  if (pending_.binding != part.binding) {
    Make();  // what the former clip moved stays where that has left it
    ForEachTrack(*part.binding, [](const Clip::Track& track, Target& target) {
      if (target.kind == Kind::Rotation) return;
      // Interim values: positions and scales go to the farthest numbers of their curves until Make
      // writes the real pose. Axes without keys stay as they are.
      Vector4 farthest = target.Now();
      for (int i = 0; i < 4; ++i) {
        if (!track.curves[i].keys.empty()) farthest[i] = track.farthest[i];
      }
      target.Set(farthest);
    });
    ForEachTrack(*part.binding, [this](const Clip::Track&, Target& target) { Announce(*target.object); });
  }
  pending_ = std::move(part);
}

void Mixer::Make() {
  // Emptied before anything is read or set, so that a call that leads back here finds nothing
  // pending and returns.
  const Part part = std::exchange(pending_, {});
  if (!part.binding) return;
  Mix(part);
  SetTargets();
}

void Mixer::Mix(const Part& part) {
  ForEachTrack(*part.binding, [&](const Clip::Track& track, Target& target) {
    const auto& curves = track.curves;
    Vector4 value{};
    if (target.kind == Kind::Rotation) {
      // An axis without keys counts as 0, since At gives 0 for an empty curve. The other kinds
      // keep their present number instead.
      value = FromRotation(FromEuler({curves[0].At(part.time), curves[1].At(part.time), curves[2].At(part.time)}));
    } else {
      value = target.Now();
      for (int i = 0; i < 4; ++i) {
        if (!curves[i].keys.empty()) value[i] = curves[i].At(part.time);
      }
    }
    target.Mix(value, part.weight);
  });
}

void Mixer::SetTargets() {
  for (Target& target : targets_) {
    if (target.weight > 0 && target.IsThere()) {
      // Fills the sum up to 1 with the present value: 10 at a weight of 0.3, where things stand at
      // 0, comes to 3.
      if (target.weight < 1) target.Mix(target.Now(), 1 - target.weight);
      target.Set(target.value);
    }
    target.weight = 0;
  }
}

void Mixer::Restore() {
  for (const Target& target : targets_) {
    if (target.IsThere()) target.Set(target.found);
  }
}

}  // namespace engine
