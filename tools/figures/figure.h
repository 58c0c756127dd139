#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/material/texture.h"
#include "tools/figures/movement.h"
#include "tools/figures/sculpture.h"

namespace figures {

/// What moves a figure: an object of its template, which the surface follows.
struct Bone {
  std::string name, parent;  // if empty, the figure itself
  Vector3 position;          // from the ground below the figure
  Vector3 turn{0, 0, 0};     // degrees, as the surface was shaped
};

/// Something to fix effects and names to.
struct Socket {
  std::string name, parent;
  Vector3 position;  // as above
};

struct Move {
  std::string name;  // "Run_01"
  float seconds;
  std::string wrap;  // Once, Loop, Hold
  std::function<Bones(float time)> bones;
};

/// All that becomes a bundle of its name.
struct Figure {
  std::string name;
  std::vector<Bone> bones;
  std::vector<Socket> sockets;
  Sculpture body{{}}, face{{}};
  std::string head;  // the bone with the face
  std::shared_ptr<engine::Texture> normal, smile;
  float shadow = 0.6f;             // metres across
  Vector3 size{0.6f, 1.5f, 0.5f};  // of the box that can be touched
  std::vector<Move> moves;

  const Bone& Find(const std::string& bone) const;
  std::string PathOf(const std::string& bone) const;

  void Grow(float factor);  // all of it, with its movements
};

/// Writes its files into a folder.
void Write(const Figure& figure, const std::string& folder);

}  // namespace figures
