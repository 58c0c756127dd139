#include "engine/render/renderer.h"

#include "engine/render/particle_system.h"
#include "engine/render/texture.h"
#include "tests/support/world.h"

namespace {

using engine::Material;
using engine::MeshRenderer;
using engine::ParticleSystem;

class RendererTest : public tests::World {};

TEST_F(RendererTest, SharesMaterialsUntilItWantsItsOwn) {
  auto skin = std::make_shared<Material>("Toon");
  skin->values.floats["_Progress"] = 0.25f;
  auto& a = Make("a").Add<MeshRenderer>();
  auto& b = Make("b").Add<MeshRenderer>();
  a.SetSharedMaterials({skin, skin});
  b.SetSharedMaterials({skin});

  auto own = a.OwnMaterial();
  EXPECT_NE(own, skin);
  EXPECT_EQ(own->values.floats["_Progress"], 0.25f);
  own->values.floats["_Progress"] = 1;
  EXPECT_EQ(a.OwnMaterial(), own);
  EXPECT_EQ(a.SharedMaterial(), own);  // what is shown
  EXPECT_EQ(a.SharedMaterials()[1], skin);
  EXPECT_EQ(b.SharedMaterial()->values.floats["_Progress"], 0.25f);

  auto& copy = *a.object().Copy().Get<MeshRenderer>();
  EXPECT_EQ(copy.SharedMaterial(), own);
  EXPECT_NE(copy.OwnMaterial(), own);

  a.SetSharedMaterial(skin);
  EXPECT_NE(a.OwnMaterial(), skin);
  EXPECT_EQ(Make("none").Add<MeshRenderer>().OwnMaterial(), nullptr);
}

TEST_F(RendererTest, ParticlesGoByTheirOwnClock) {
  auto& particles = Make("sparks").Add<ParticleSystem>();
  particles.loops = false;
  particles.duration = 1;
  particles.lifetime = 0.5f;
  EXPECT_TRUE(particles.IsPlaying());  // began when it was added, still as a loop
  particles.Clear();
  EXPECT_FALSE(particles.IsAlive());

  particles.Play();
  particles.SetPlaybackSpeed(2);
  Seconds(0.4f);
  EXPECT_NEAR(particles.Time(), 0.8f, 0.02f);
  particles.Pause(true);
  Seconds(5);
  EXPECT_NEAR(particles.Time(), 0.8f, 0.02f);
  particles.Pause(false);
  Seconds(0.2f);
  EXPECT_FALSE(particles.IsPlaying());
  EXPECT_TRUE(particles.IsAlive());
  Seconds(0.2f);
  EXPECT_FALSE(particles.IsAlive());
}

}  // namespace
