/*
 * Checks how renderers share or own materials, how a skinned mesh is placed by bones found by
 * name, and how a particle system keeps time. The tests build their objects in the fixture's
 * world, change them and look at the state that results. Vertices are followed through SeenFrom
 * and WayOf, while particles move on when Seconds lets time pass.
 */
#include "engine/render/renderer.h"

#include "engine/material/texture.h"
#include "engine/object/scene_object.h"
#include "engine/render/camera.h"
#include "engine/render/particle_system.h"
#include "engine/render/skinned_mesh_renderer.h"
#include "tests/support/world.h"

namespace {

using engine::Material;
using engine::MeshRenderer;
using engine::Near;
using engine::ParticleSystem;
using engine::Vector3;

class RendererTest : public tests::World {};

TEST_F(RendererTest, SharesMaterialsUntilItWantsItsOwn) {
  auto skin = std::make_shared<Material>("Toon");
  skin->values.Edit().floats["_Progress"] = 0.25f;
  auto& a = Make("a").Add<MeshRenderer>();
  auto& b = Make("b").Add<MeshRenderer>();
  a.SetSharedMaterials({skin, skin});
  b.SetSharedMaterials({skin});

  // The first call copies the material in slot 0 and puts the copy there; later calls return the
  // same one. Slot 1 and the other renderer keep skin with its 0.25.
  auto own = a.OwnMaterial();
  EXPECT_NE(own, skin);
  EXPECT_EQ(own->values->floats.at("_Progress"), 0.25f);
  own->values.Edit().floats["_Progress"] = 1;
  EXPECT_EQ(a.OwnMaterial(), own);
  EXPECT_EQ(a.SharedMaterial(), own);  // what is shown
  EXPECT_EQ(a.SharedMaterials()[1], skin);
  EXPECT_EQ(b.SharedMaterial()->values->floats.at("_Progress"), 0.25f);

  // The copied renderer shows the same material but doesn't own it, so asking for its own makes
  // another.
  auto& copy = *a.object().Copy().Get<MeshRenderer>();
  EXPECT_EQ(copy.SharedMaterial(), own);
  EXPECT_NE(copy.OwnMaterial(), own);

  a.SetSharedMaterial(skin);
  EXPECT_NE(a.OwnMaterial(), skin);
  EXPECT_EQ(Make("none").Add<MeshRenderer>().OwnMaterial(), nullptr);
}

TEST_F(RendererTest, AFigureFollowsItsBones) {
  auto mesh = std::make_shared<engine::Mesh>();
  mesh->vertices = {{0, 0, 0}, {0, 2, 0}, {1, 2, 0}};
  mesh->normals = {engine::kUp, engine::kUp, engine::kUp};
  // Name, resting position and resting angles of each bone. Vertex 0 hangs on Arm, vertex 1 half
  // on each, vertex 2 on Hand; no object is called Tail.
  mesh->bones = {{"Arm"}, {"Hand", {0, 1, 0}, {0, 90, 0}}, {"Tail"}};
  mesh->holds = {{{0}, {1}}, {{0, 1}, {0.5f, 0.5f}}, {{1}, {1}}};

  auto& figure = Make("figure");
  auto& body = Make("body", &figure).Add<engine::SkinnedMeshRenderer>();
  auto& hand = Make("Hand", &Make("Arm", &figure));
  hand.SetLocalPosition({0, 1, 0});
  hand.SetLocalEuler({0, 90, 0});
  body.mesh = mesh;
  figure.SetPosition({10, 0, 0});
  auto& camera = Make("camera").Add<engine::Camera>();
  auto corner = [&](engine::Renderer& renderer, int i) {
    auto seen = renderer.SeenFrom(camera);
    return Vector3(mesh->WayOf(i, seen.bones) * engine::Vector4(mesh->vertices[i], 1));
  };
  for (int i : {0, 1, 2}) EXPECT_TRUE(Near(corner(body, i), mesh->vertices[i] + Vector3(10, 0, 0))) << i;
  ExpectLogged("no bones with these names: Tail");

  hand.SetEuler({0, 0, 0});  // back by 90 degrees
  // At rest, vertex 2 is (1, 1, 0) away from the hand. Turned back by 90 degrees that becomes (0,
  // 1, 1), and the hand is at (10, 1, 0).
  EXPECT_TRUE(Near(corner(body, 2), {10, 2, 1}));
  hand.SetLocalPosition({0, 3, 0});
  EXPECT_TRUE(Near(corner(body, 0), {10, 0, 0}));

  auto& copy = *figure.Copy().GetBelow<engine::SkinnedMeshRenderer>(true);
  figure.SetPosition({0, 0, 0});
  EXPECT_TRUE(Near(corner(copy, 2), {10, 4, 1}));
  ExpectLogged("no bones with these names: Tail");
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
  // At double speed 0.4 seconds count as 0.8. Another 0.2 lead to 1.2, past the duration of 1,
  // though the last particles live until about 1.5; at 1.6 they are gone.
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
