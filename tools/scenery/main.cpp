/*
 * Writes the resources of one sample: meshes and templates for the parts, and for the grounds a
 * picture and materials as well. After the shared materials, main gathers the parts of all makers
 * and writes them; then it paints the grounds, since each Scene is given the full list of parts.
 * The files pass through Put, where a failure throws and so ends the run.
 */
#include <cstdio>
#include <exception>
#include <filesystem>
#include <fstream>

#include "engine/material/image_file.h"
#include "tools/scenery/scene.h"

using engine::Vector3;
using figures::Sculpture;
using figures::Short;
using scenery::Ground;
using scenery::Part;

static const char* const kHelp =
    "Usage: scenery SAMPLE\n\n"
    "Makes what the scenes of the sample are built of, and paints their grounds with the shadows of what stands "
    "there.\n"
    "To be called again when a scene has changed.\n";

// Set once in main, before the first Put, which builds its paths from it.
static std::string folder;

// A stream that didn't open also fails to take the bytes, so one test covers both cases.
static void Put(const std::string& name, const std::string& bytes) {
  std::ofstream file(folder + "/" + name, std::ios::binary);
  if (!(file << bytes)) throw std::runtime_error("can't write " + name);
}

static std::string Text(Vector3 v) { return "[" + Short(v.x) + ", " + Short(v.y) + ", " + Short(v.z) + "]"; }

// A member without braces around it, so that it fits into a template as well as into a child.
static std::string Renderer(const std::string& mesh, const std::string& material) {
  return "\"MeshRenderer\": { \"mesh\": \"scenery/" + mesh + "\", \"sharedMaterials\": [\"scenery/" + material +
         "\"] }";
}

/// Objects with a renderer each: "Glow", and what it shows.
static std::string Children(const std::vector<std::pair<std::string, std::string>>& renderers) {
  // The result brings its own leading comma and is empty without renderers, so it can follow the
  // last member of an object as it is.
  std::string list;
  for (const auto& [name, renderer] : renderers)
    list += (list.empty() ? "" : ",\n    ") + ("{ \"name\": \"" + name) + "\", " + renderer + " }";
  return list.empty() ? "" : ",\n  \"children\": [\n    " + list + "\n  ]";
}

/// A template, and the meshes that it shows.
static void Write(const Part& part) {
  std::string json;
  const size_t triangles = part.shape.Triangles(), shining = part.glow.Triangles();
  // The suffix keeps the two meshes of a part apart, such as house and house_glow. A part that
  // only shines uses its plain name, and its own renderer shows the glow instead of a child.
  const std::string glow = triangles > 0 ? part.name + "_glow" : part.name;
  if (triangles > 0) Put(part.name + ".mesh.json", part.shape.Write());
  if (shining > 0) Put(glow + ".mesh.json", part.glow.Write(true));
  json = "{\n  " + (triangles > 0 ? Renderer(part.name, "paint") : Renderer(glow, part.adds_light ? "beam" : "glow"));
  // Without a size there is nothing to bump into. The origin is at the foot, so the box is lifted
  // by half its height: 7 for a height of 14.
  if (part.size != engine::kZero) {
    json += ",\n  \"BoxCollider\": { \"center\": " + Text({0, part.size.y / 2, 0}) + ", \"size\": " + Text(part.size) +
            " },\n  \"Obstacle\": { \"center\": " + Text({0, part.size.y / 2, 0}) + ", \"size\": " + Text(part.size) +
            " }";
  }
  if (triangles > 0 && shining > 0) json += Children({{"Glow", Renderer(glow, "glow")}});
  Put(part.name + ".template.json", json + "\n}\n");
  std::printf("%s: %zu triangles\n", part.name.c_str(), triangles + shining);
}

static void Write(const Ground& ground, const scenery::Scene::Painted& painted) {
  const std::string& name = ground.name;
  const std::string picture = engine::WritePng(*painted.picture);
  const std::string look = "\"values\": { \"textures\": { \"_MainTex\": \"scenery/" + name + "\" } } }\n";
  Put(name + ".png", picture);
  Put(name + ".material.json", "{ \"shader\": \"Scenery/Ground\", " + look);
  Put(name + ".mesh.json", painted.land.Write(true));
  std::vector<std::pair<std::string, std::string>> children;
  // The shore shows the same picture as the land but needs a material of its own for its place in
  // the queue.
  if (painted.shore.Triangles() > 0) {
    Put(name + "_shore.material.json", "{ \"shader\": \"Scenery/Ground\", \"queue\": 2510, " + look);
    Put(name + "_shore.mesh.json", painted.shore.Write(true));
    children.push_back({"Shore", Renderer(name + "_shore", name + "_shore")});
  }
  if (painted.details.Triangles() > 0) {
    Put(name + "_details.mesh.json", painted.details.Write(true));
    children.push_back({"Details", Renderer(name + "_details", "glow")});
  }
  Put(name + ".template.json", "{\n  " + Renderer(name, name) + Children(children) + "\n}\n");
  const size_t triangles = painted.land.Triangles() + painted.shore.Triangles() + painted.details.Triangles();
  std::printf("%s: %zu KB, %zu triangles\n", name.c_str(), picture.size() / 1024, triangles);
}

// The first word is the program itself, so one argument makes a count of 2. Wrong usage returns 2,
// and an exception from anywhere below returns 1.
int main(int count, char** words) try {
  if (count != 2) return std::fputs(kHelp, stderr), 2;
  const std::string sample = words[1];
  folder = sample + "/package/resources/scenery";
  std::filesystem::create_directories(folder);
  Put("paint.material.json", "{ \"shader\": \"Scenery/Paint\" }\n");
  Put("glow.material.json", "{ \"shader\": \"Scenery/Glow\" }\n");
  Put("beam.material.json", "{ \"shader\": \"Particles/Add\", \"queue\": 3000 }\n");

  std::vector<Part> parts;
  for (auto make : {scenery::MakeHouses, scenery::MakePlants, scenery::MakeQuay, scenery::MakeFurniture,
                    scenery::MakeProps, scenery::MakeDistance})
    for (Part& part : make()) parts.push_back(std::move(part));
  for (const Part& part : parts) Write(part);
  // The Scene is a temporary that lives until Write returns, so what Paint hands out may still
  // refer to it.
  for (const Ground& ground : scenery::MakeGrounds())
    Write(ground, scenery::Scene(sample, ground.scene, parts).Paint(ground));
  return 0;
} catch (const std::exception& error) {
  return std::fprintf(stderr, "%s\n", error.what()), 1;
}
