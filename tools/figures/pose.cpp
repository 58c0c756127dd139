/*
 * Turns a pose into turns and places for bones, keyed by each bone's path in the figure. Body and
 * arm angles go in nearly as given, while each leg is solved backwards: the hips give the upper
 * end, the foot's place gives the ankle, and knee, thigh and foot angles follow from the two bone
 * lengths.
 */
#include "tools/figures/pose.h"

#include <algorithm>
#include <cmath>

namespace figures {

using engine::FromEuler;
using engine::kDegrees;
using engine::Quaternion;

void Puppet::Turn(Bones& bones, const std::string& bone, Vector3 degrees) const {
  bones.turns[figure_.PathOf(bone)] = degrees;
}

void Puppet::Place(Bones& bones, const std::string& bone, Vector3 offset) const {
  // Places count from the parent, so its rest position is taken off, and a zero offset leaves the
  // bone at rest.
  const Bone& found = figure_.Find(bone);
  const Vector3 above = found.parent.empty() ? engine::kZero : figure_.Find(found.parent).position;
  bones.places[figure_.PathOf(bone)] = found.position - above + offset;
}

Bones Puppet::Move(const Pose& pose) const {
  Bones bones;
  Place(bones, "Bip01", pose.place);
  Turn(bones, "Bip01", pose.turn);
  Place(bones, "Bip01 Pelvis", pose.hips);
  Turn(bones, "Bip01 Pelvis", pose.tilt);
  Turn(bones, "Bip01 Spine", pose.belly);
  Turn(bones, "Bip01 Spine1", pose.chest);
  Turn(bones, "Bip01 Head", pose.head);
  Turn(bones, "Tail", {pose.tail, 0, 0});
  MoveArm(bones, pose.right, true);
  MoveArm(bones, pose.left, false);
  MoveLeg(bones, pose, pose.right_foot, true);
  MoveLeg(bones, pose, pose.left_foot, false);
  return bones;
}

void Puppet::MoveArm(Bones& bones, const Pose::Arm& arm, bool is_right) const {
  const float side = is_right ? 1 : -1;
  const std::string which = is_right ? "R" : "L";
  Turn(bones, "Arm" + which, {-arm.swing, -arm.turn * side, arm.raise * side});
  Turn(bones, "Forearm" + which, {-arm.elbow, arm.twist * side, 0});
  Turn(bones, "Hand" + which, {arm.hand, 0, 0});
}

static float Near(float degrees) { return degrees > 180 ? degrees - 360 : degrees; }

void Puppet::MoveLeg(Bones& bones, const Pose& pose, const Pose::Foot& foot, bool is_right) const {
  const std::string which = is_right ? "R" : "L";
  const Bone &leg = figure_.Find("Leg" + which), &shin = figure_.Find("Shin" + which),
             &ankle = figure_.Find("Foot" + which), &pelvis = figure_.Find("Bip01 Pelvis");
  const float upper = glm::distance(leg.position, shin.position), lower = glm::distance(shin.position, ankle.position);

  // From the hip to the ankle, as the hips see it.
  const Quaternion tilt = FromEuler(pose.tilt);
  const Vector3 hip = pelvis.position + pose.hips + tilt * (leg.position - pelvis.position);
  Vector3 place = foot.place;
  if (!is_right) place.x = -place.x;
  Vector3 way = glm::inverse(tilt) * (ankle.position + place - hip);
  // A foot out of reach stops just short of a straight leg, on the same line from the hip.
  const float length = std::min(glm::length(way), (upper + lower) * 0.999f);
  way = glm::normalize(way) * length;

  // The law of cosines gives the angle inside the knee: with both bones and the length at 0.4 it
  // is 60, so the knee bends by 120.
  const float cosine = (upper * upper + lower * lower - length * length) / (2 * upper * lower);
  const float knee = 180 - std::acos(std::clamp(cosine, -1.0f, 1.0f)) * kDegrees;
  const Vector3 bent = Vector3(0, -upper, 0) + FromEuler({knee, 0, 0}) * Vector3(0, -lower, 0);
  // Roll brings the bent leg sideways to way.x; pitch then turns about x, which leaves that alone.
  const float roll = std::asin(std::clamp(way.x / -bent.y, -1.0f, 1.0f)) * kDegrees;
  const float down = bent.y * std::cos(roll / kDegrees);
  const float pitch = (std::atan2(way.z, way.y) - std::atan2(bent.z, down)) * kDegrees;

  // A pitch of 340 comes out as -20.
  const Vector3 thigh{Near(std::fmod(pitch + 720, 360.0f)), 0, roll};
  Turn(bones, "Leg" + which, thigh);
  Turn(bones, "Shin" + which, {knee, 0, 0});
  // Undoing all turns above the foot keeps the sole's angle free of hips and knee.
  const Quaternion above = tilt * FromEuler(thigh) * FromEuler({knee, 0, 0});
  const Vector3 sole =
      engine::ToEuler(glm::inverse(above) * FromEuler({foot.toes, is_right ? foot.out : -foot.out, 0}));
  Turn(bones, "Foot" + which, {Near(sole.x), Near(sole.y), Near(sole.z)});
}

}  // namespace figures
