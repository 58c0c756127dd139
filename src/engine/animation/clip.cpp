/*
 * Stores a clip's curves as tracks, one for up to four numbers of a property, and converts them
 * from and to the map that is read and written.
 */
#include "engine/animation/clip.h"

#include <algorithm>

#include "engine/animation/mixer.h"
#include "engine/object/scene_object.h"

namespace engine {

void Clip::SetCurves(const Curves& curves) {
  tracks_.clear();
  longest_ = 0;
  for (const auto& [path, properties] : curves) {
    for (const auto& [key, curve] : properties) {
      std::string property = key;
      size_t part = 0;
      if (key.size() > 2 && key[key.size() - 2] == '.') {
        // A letter missing from one set gives npos there, so the smaller result is the part:
        // "Image.color.a" gives 3 and "position.y" gives 1. A key without such an ending is kept
        // whole as part 0.
        part = std::min(std::string_view("xyzw").find(key.back()), std::string_view("rgba").find(key.back()));
        if (part > 3) throw BadValue(key + " ends with none of x, y, z, w and r, g, b, a");
        property.resize(key.size() - 2);
      }
      // The map is sorted, so "position.x" and "position.y" follow each other and share a track.
      if (tracks_.empty() || tracks_.back().path != path || tracks_.back().property != property)
        tracks_.push_back({path, property});
      tracks_.back().curves[part] = curve;
      tracks_.back().farthest[part] = curve.Farthest();
      longest_ = std::max(longest_, curve.Length());
    }
  }
}

Clip::Curves Clip::GetCurves() const {
  Curves curves;
  for (const Track& track : tracks_) {
    for (int part = 0; part < 4; ++part) {
      if (!track.curves[part].keys.empty())
        curves[track.path][track.property + "." + "xyzw"[part]] = track.curves[part];
    }
  }
  return curves;
}

void Clip::Pose(SceneObject& object, float time) const {
  Mixer mixer;
  // shared_from_this needs the clip to be owned by a shared_ptr.
  mixer.Add(mixer.Bind(std::static_pointer_cast<const Clip>(shared_from_this()), object), time, 1);
  mixer.Apply();
}

void Clip::Describe(TypeOf<Clip>& type) {
  type.Field<&Clip::name>()
      .Field<&Clip::wrap>()
      .Property("length", &Clip::Length, &Clip::SetLength)
      .Property("curves", &Clip::GetCurves, &Clip::SetCurves)
      .Method<&Clip::Pose>();
}

}  // namespace engine
