/*
 * Looks up and scales the parts of a figure and writes it as a folder of files. Write empties that
 * folder, then puts there the template, the meshes, the pictures of the face if there is one, and
 * a file for each clip. TemplateText makes the template, walking the bones from parent to child
 * and turning places measured from the ground into places relative to the parent. The template
 * refers to the other files by name, so the names made in both places have to agree.
 */
#include "tools/figures/figure.h"

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <stdexcept>

#include "engine/base/text.h"
#include "engine/material/image_file.h"

namespace figures {

// Gives the first bone of that name and throws if there is none. The reference lasts until the
// list of bones changes.
const Bone& Figure::Find(const std::string& bone) const {
  const auto found = std::ranges::find(bones, bone, &Bone::name);
  if (found == bones.end()) throw std::runtime_error(name + " has no bone " + bone);
  return *found;
}

// Climbs to the top and joins the names on the way back, as in "Bip01/Bip01 Spine1/EyeR". The
// parents must lead to a bone without one, or this doesn't end.
std::string Figure::PathOf(const std::string& bone) const {
  const std::string& parent = Find(bone).parent;
  return parent.empty() ? bone : PathOf(parent) + "/" + bone;
}

// Turns stay as they are, because angles don't depend on size. A second call multiplies with the
// first, and moves added afterwards keep their old places.
void Figure::Grow(float factor) {
  for (Bone& bone : bones) bone.position *= factor;
  for (Socket& socket : sockets) socket.position *= factor;
  body.Grow(factor);
  face.Grow(factor);
  size *= factor;
  shadow *= factor;
  for (Move& move : moves) {
    // The old function is copied into the new one before it is replaced, so each call of Grow
    // wraps the clip once more.
    move.bones = [factor, grown = move.bones](float time) {
      Bones bones = grown(time);
      for (auto& [path, place] : bones.places) place *= factor;
      return bones;
    };
  }
}

static std::string Text(Vector3 v) { return "[" + Short(v.x) + ", " + Short(v.y) + ", " + Short(v.z) + "]"; }

/// The objects of the template, from the top down.
class TemplateText {
 public:
  explicit TemplateText(const Figure& figure) : figure_(figure) {}

  std::string Write() const {
    const std::string folder = engine::Lower(figure_.name) + "/";
    std::string clips;
    for (const Move& move : figure_.moves) {
      clips += (clips.empty() ? "\n      \"" : ",\n      \"") + folder + "Ani_" + figure_.name + "_" + move.name + "\"";
    }
    const auto texture = [&](const char* name) { return "\"" + folder + figure_.name + "_" + name + "\""; };
    std::string text = "{\n  \"name\": \"" + figure_.name + "\",\n  \"layer\": \"Character\",\n";
    text += "  \"ClipPlayer\": {\n    \"clips\": [" + clips + "\n    ]\n  },\n";
    // The smile decides whether the figure has a face at all, here, in Children and in Write. With
    // it, `head` has to name a bone, or PathOf throws.
    if (figure_.smile) {
      text += "  \"RoleExpressionCtrl\": {\n    \"faceRoot\": \"" + figure_.PathOf(figure_.head) + "/Face\",\n" +
              "    \"expressions\": [\n      { \"expType\": \"Normal\", \"mainTex\": " + texture("Face") + " },\n" +
              "      { \"expType\": \"Smile\", \"mainTex\": " + texture("Smile") + " }\n    ]\n  },\n";
    }
    text += "  \"children\": [\n";
    text += "    { \"name\": \"Root\" },\n";
    text += "    {\n      \"name\": \"Body\",\n      \"position\": " + Text({0, figure_.size.y / 2, 0}) +
            ",\n      \"SkinnedMeshRenderer\": { \"mesh\": \"" + folder + figure_.name +
            "_Body\", \"sharedMaterials\": [\"figures/skin\"] }\n    },\n";
    // Lifted by a centimetre so that it doesn't lie in the same plane as the ground.
    text += "    {\n      \"name\": \"Shadow\",\n      \"position\": [0, 0.01, 0],\n      \"scale\": " +
            Text({figure_.shadow, 1, figure_.shadow}) +
            ",\n      \"MeshRenderer\": { \"mesh\": \"figures/spot\", \"sharedMaterials\": [\"figures/shadow\"] }\n    "
            "},\n";
    // The position is the middle of the box, so half the height makes it stand on the ground: 1.5
    // high, it reaches from 0 to 1.5.
    text += "    {\n      \"name\": \"Collider\",\n      \"position\": " + Text({0, figure_.size.y / 2, 0}) +
            ",\n      \"BoxCollider\": { \"size\": " + Text(figure_.size) + " }\n    }";
    return text + Children("", "    ") + "\n  ]\n}\n";
  }

 private:
  // Writes the bones below a parent, each with its own children, and then the sockets. It starts
  // at the empty name, so a bone or socket whose parent doesn't exist is never reached and is left
  // out without an error.
  std::string Children(const std::string& parent, const std::string& indent) const {
    std::string text;
    for (const Bone& bone : figure_.bones) {
      if (bone.parent != parent) continue;
      text += Separator(parent, text) + indent + "{ \"name\": \"" + bone.name + "\", " +
              Place(parent, bone.position, bone.turn);
      std::string below = Children(bone.name, indent + "  ");
      // The face becomes the first child of the head, and the comma is needed only if others
      // follow.
      if (bone.name == figure_.head && figure_.smile)
        below = Face(indent + "  ") + (below.empty() ? "" : ",\n" + below);
      text += below.empty() ? " }" : ", \"children\": [\n" + below + "\n" + indent + "] }";
    }
    for (const Socket& socket : figure_.sockets) {
      if (socket.parent != parent) continue;
      // A socket has no turn of its own. Given its parent's, Place cancels the two and writes no
      // rotation.
      const Vector3 turn = parent.empty() ? engine::kZero : figure_.Find(parent).turn;
      text += Separator(parent, text) + indent + "{ \"name\": \"" + socket.name + "\", " +
              Place(parent, socket.position, turn) + " }";
    }
    return text;
  }

  /// The figure's own children come after others.
  static std::string Separator(const std::string& parent, const std::string& text) {
    return text.empty() && !parent.empty() ? "" : ",\n";
  }

  // Both places and both turns are relative to the figure, so the parent's place is subtracted and
  // its turn undone. Without a parent they are written unchanged.
  std::string Place(const std::string& parent, Vector3 position, Vector3 turn) const {
    if (!parent.empty()) {
      const Bone& above = figure_.Find(parent);
      const auto back = glm::inverse(engine::FromEuler(above.turn));
      position = back * (position - above.position);
      turn = engine::ToEuler(back * engine::FromEuler(turn));
    }
    const std::string place = "\"position\": " + Text(position);
    // Undoing a turn can leave tiny remains, so anything below a hundredth of a degree counts as
    // none.
    return glm::length(turn) < 0.01f ? place : place + ", \"rotation\": " + Text(turn);
  }

  std::string Face(const std::string& indent) const {
    const std::string folder = engine::Lower(figure_.name) + "/" + figure_.name;
    return indent + "{ \"name\": \"Face\", \"MeshRenderer\": { \"mesh\": \"" + folder +
           "_Face\", \"sharedMaterials\": [{ \"shader\": \"BrixGame/Character/Standard_Toon_light\", \"queue\": "
           "2450, " +
           "\"values\": { \"textures\": { \"_MainTex\": \"" + folder + "_Face\" } } }] } }";
  }

  const Figure& figure_;
};

static void Put(const std::string& path, const std::string& bytes) {
  std::ofstream file(path, std::ios::binary);
  // A file that couldn't be opened fails here too, so one test does for both.
  if (!(file << bytes)) throw std::runtime_error("can't write " + path);
}

void Write(const Figure& figure, const std::string& folder) {
  const std::string start = folder + "/" + engine::Lower(figure.name) + "/";
  // Clips that no longer exist would stay behind otherwise. Everything else in the folder goes as
  // well, so keep nothing made by hand there. The name must not be empty, or this would be the
  // folder of all figures.
  std::filesystem::remove_all(start);
  std::filesystem::create_directories(start);
  Put(start + figure.name + ".template.json", TemplateText(figure).Write());
  Put(start + figure.name + "_Body.mesh.json", figure.body.Write());
  // A figure with a smile must have the normal picture too, as both are dereferenced.
  if (figure.smile) {
    Put(start + figure.name + "_Face.mesh.json", figure.face.Write());
    Put(start + figure.name + "_Face.png", engine::WritePng(*figure.normal));
    Put(start + figure.name + "_Smile.png", engine::WritePng(*figure.smile));
  }
  for (const Move& move : figure.moves) {
    Put(start + "Ani_" + figure.name + "_" + move.name + ".clip.json", WriteClip(move.bones, move.seconds, move.wrap));
  }
}

}  // namespace figures
