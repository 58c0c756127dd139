#include <cstdio>
#include <exception>
#include <filesystem>
#include <fstream>

#include "tools/scenery/parts.h"

using engine::Vector3;
using figures::Short;
using scenery::Part;

static void Put(const std::string& path, const std::string& bytes) {
  std::ofstream file(path, std::ios::binary);
  if (!(file << bytes)) throw std::runtime_error("can't write " + path);
}

static std::string Text(Vector3 v) { return "[" + Short(v.x) + ", " + Short(v.y) + ", " + Short(v.z) + "]"; }

/// A template and a mesh of its name.
static void Write(const Part& part, const std::string& folder) {
  Put(folder + "/" + part.name + ".mesh.json", part.shape.Write(part.shines));
  std::string json = "{\n  \"MeshRenderer\": { \"mesh\": \"scenery/" + part.name + "\", \"sharedMaterials\": [\"scenery/" +
                     (part.shines ? "glow" : "paint") + "\"] }";
  if (part.size != engine::kZero) {
    json += ",\n  \"BoxCollider\": { \"center\": " + Text({0, part.size.y / 2, 0}) + ", \"size\": " + Text(part.size) +
            " },\n  \"Obstacle\": { \"center\": " + Text({0, part.size.y / 2, 0}) + ", \"size\": " + Text(part.size) + " }";
  }
  Put(folder + "/" + part.name + ".template.json", json + "\n}\n");
  std::printf("%s: %zu triangles\n", part.name.c_str(), part.shape.Triangles());
}

int main(int count, char** words) try {
  if (count != 2) {
    std::fputs("Usage: scenery SAMPLE\n\nMakes what the scenes of the sample are built of.\n", stderr);
    return 2;
  }
  const std::string folder = std::string(words[1]) + "/package/resources/scenery";
  std::filesystem::create_directories(folder);
  Put(folder + "/paint.material.json", "{ \"shader\": \"Scenery/Paint\" }\n");
  Put(folder + "/glow.material.json", "{ \"shader\": \"Scenery/Glow\" }\n");
  for (const Part& part : scenery::MakeParts()) Write(part, folder);
  for (const Part& part : scenery::MakeGrounds()) Write(part, folder);
  for (const Part& part : scenery::MakeProps()) Write(part, folder);
  return 0;
} catch (const std::exception& error) {
  return std::fprintf(stderr, "%s\n", error.what()), 1;
}
