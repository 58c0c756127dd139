/*
 * Works out a stream of particles from a clock and a birth limit, without storing any of them.
 * Play, Stop, Clear and Pause only change time_, set_at_, runs_ and last_birth_, and SeenFrom
 * builds a fresh mesh of camera-facing squares from these whenever it is asked. Time() has to be
 * read before the clock is set anew, since its result depends on the old values.
 */
#include "engine/render/particle_system.h"

#include "engine/base/clock.h"
#include "engine/base/service.h"
#include "engine/material/texture.h"
#include "engine/object/scene_object.h"
#include "engine/render/camera.h"

namespace engine {

float ParticleSystem::Time() const {
  return runs_ ? time_ + static_cast<float>(The<Clock>().Time() - set_at_) * playback_speed_ : time_;
}

void ParticleSystem::SetClock(float time, bool runs) {
  time_ = time;
  set_at_ = The<Clock>().Time();
  runs_ = runs;
  Changed();
}

void ParticleSystem::SetPlaybackSpeed(float speed) {
  // Banks the time reached at the old speed first. Otherwise the whole stretch since set_at_ would
  // be counted at the new speed: 4 seconds run at speed 1 would jump to 8 when the speed becomes
  // 2.
  SetClock(Time(), runs_);
  playback_speed_ = speed;
}

void ParticleSystem::OnEnable() {
  if (plays_at_once) Play();
}

void ParticleSystem::Play() {
  // A paused stream still counts as playing, so it takes the second branch and goes on from time_.
  // After Stop it doesn't, so Play starts again from 0.
  if (!IsPlaying()) {
    last_birth_ = loops ? INFINITY : duration;
    SetClock(0, true);
  } else if (!runs_) {
    SetClock(time_, true);
  }
}

// The smaller value wins, so stopping late can't prolong the births: with a duration of 5, a stop
// at 7 leaves 5.
void ParticleSystem::Stop() { last_birth_ = std::min(last_birth_, Time()); }

void ParticleSystem::Clear() {
  last_birth_ = 0;
  SetClock(0, false);
}

void ParticleSystem::Pause(bool paused) { SetClock(Time(), !paused); }
bool ParticleSystem::IsPlaying() const { return Time() < last_birth_; }
// The test against 0 is what makes a cleared stream dead, as its time of 0 would still lie before
// the lifetime.
bool ParticleSystem::IsAlive() const { return last_birth_ > 0 && Time() < last_birth_ + lifetime; }

/// The same number from -1 to 1 for the same particle, at every time.
static float Chance(int particle, int salt) {
  // Doubling the number leaves room for salts 0 and 1, so a particle's two angles come from
  // different inputs. Births below kMostEver keep this product within an int.
  auto mixed = static_cast<uint32_t>(particle * 2 + salt) * 2654435761u;
  mixed = (mixed ^ mixed >> 15) * 2246822519u;
  // The upper 24 bits fit a float exactly. Divided by 2^23 they run from 0 to just under 2, and so
  // from -1 to just under 1 in the end.
  return static_cast<float>(mixed >> 8) / (1 << 23) - 1;
}

// Where a particle is follows from its number and the time alone, so nothing has to be kept or moved from frame to
// frame.
Renderer::Appearance ParticleSystem::SeenFrom(const Camera& camera) {
  constexpr int kMost = 2000;
  constexpr float kMostEver = 1e9f;
  // Particle i is born at i / rate. With rate 10, lifetime 2 and now 3, births is 30 and deaths is
  // 10, so particles 10 to 30 are looked at, and number 10 is skipped below because its part is 1.
  float now = Time(), births = std::min(now, last_birth_) * rate, deaths = std::max((now - lifetime) * rate, 0.0f);
  // Also if something is no number.
  if (!IsAlive() || !(deaths <= births && births < kMostEver)) return {.lasts = !IsAlive()};
  int first = static_cast<int>(std::ceil(deaths)), last = static_cast<int>(births);

  auto mesh = std::make_shared<Mesh>();
  Vector3 right = camera.object().Right(), up = camera.object().Up();
  // When there are too many, the oldest are left out.
  for (int i = std::max(first, last - kMost); i <= last; ++i) {
    float age = now - i / rate, part = age / lifetime;
    if (part >= 1) continue;
    Vector3 direction = FromEuler({spread * Chance(i, 0), spread * Chance(i, 1), 0}) * kForward;
    // The object's present transform applies to particles of every age, so they move along with
    // it. The fall is subtracted in world space and doesn't turn with the object: gravity 10 at
    // age 1 gives 5 units down.
    Vector3 place = object().ToWorld(direction * speed * age) - kUp * (gravity * age * age / 2);
    Vector3 across = right * size / 2.0f, upwards = up * size / 2.0f;
    mesh->AddQuad(
        {place - across - upwards, place - across + upwards, place + across + upwards, place + across - upwards}, kUp);
    engine::Color faded = color;
    faded.a *= 1 - part;
    mesh->colors.insert(mesh->colors.end(), 4, faded);
  }
  mesh->normals.clear();  // the light has no say
  return {.mesh = std::move(mesh)};
}

/// A soft dot.
const Material& ParticleSystem::DefaultMaterial() const {
  // Built on the first call and shared by all particle systems from then on. It is never deleted.
  static const Material& material = *[] {
    constexpr int kSize = 32;
    auto dot = std::make_shared<Texture>(kSize, kSize);
    for (int y = 0; y < kSize; ++y) {
      for (int x = 0; x < kSize; ++x) {
        // Measured from pixel centers, so the dot is symmetric: x = 0 gives -31/32 and x = 31
        // gives 31/32.
        float from_middle = glm::length(Vector2(x, y) / (kSize / 2.0f) - (1 - 1.0f / kSize));
        float alpha = std::clamp(1 - from_middle, 0.0f, 1.0f);
        // The curve is flat at both ends, so neither the middle nor the rim shows an edge. An
        // alpha of 0.5 stays 0.5 and is stored as 127.
        dot->Set(x, y, {255, 255, 255, static_cast<uint8_t>(255 * alpha * alpha * (3 - 2 * alpha))});
      }
    }
    auto* made = new Material("Particles/Add", Material::kTransparent);
    made->values.Edit().textures["_MainTex"] = dot;
    return made;
  }();
  return material;
}

void ParticleSystem::Describe(TypeOf<ParticleSystem>& type) {
  type.ForScripts("Engine")
      .Base<Renderer>()
      .Field<&ParticleSystem::duration>()
      .Field<&ParticleSystem::loops>()
      .Field("playsAtOnce", &ParticleSystem::plays_at_once)
      .Field<&ParticleSystem::rate>()
      .Field<&ParticleSystem::lifetime>()
      .Field<&ParticleSystem::speed>()
      .Field<&ParticleSystem::spread>()
      .Field<&ParticleSystem::gravity>()
      .Field<&ParticleSystem::size>()
      .Field<&ParticleSystem::color>()
      .Property("playbackSpeed", &ParticleSystem::PlaybackSpeed, &ParticleSystem::SetPlaybackSpeed)
      .Computed("time", &ParticleSystem::Time)
      .Computed("isPlaying", &ParticleSystem::IsPlaying)
      .Method<&ParticleSystem::Play>()
      .Method<&ParticleSystem::Stop>()
      .Method<&ParticleSystem::Clear>()
      .Method<&ParticleSystem::Pause>();
}

}  // namespace engine
