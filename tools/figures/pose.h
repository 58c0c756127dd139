#pragma once

#include "tools/figures/figure.h"

namespace figures {

/// How a person stands, as one would say it. Angles are in degrees, places in metres for somebody of usual height.
struct Pose {
  struct Arm {
    float swing = 4;   // forwards
    float raise = 10;  // to the side
    float elbow = 16;
    float turn = 0;   // across the chest
    float twist = 0;  // of the forearm
    float hand = 0;   // bends down
  };
  struct Foot {
    Vector3 place{0, 0, 0};  // from where it stands at rest
    float toes = 0;          // down
    float out = 6;
  };

  Vector3 place{0, 0, 0}, turn{0, 0, 0};  // of the whole figure
  Vector3 hips{0, 0, 0}, tilt{0, 0, 0};   // the feet stay where they are
  Vector3 belly{0, 0, 0}, chest{0, 0, 0}, head{0, 0, 0};
  Arm right, left;
  Foot right_foot, left_foot;
  float tail = 0;  // of hair that hangs from the head

  // For poses that differ in a few things: Stand().Bend(20).Right({.raise = 120}).
  Pose At(Vector3 where) const { return With(&Pose::place, where); }
  Pose Turned(Vector3 degrees) const { return With(&Pose::turn, degrees); }
  Pose Hips(Vector3 where) const { return With(&Pose::hips, where); }
  Pose Tilt(Vector3 degrees) const { return With(&Pose::tilt, degrees); }
  Pose Belly(Vector3 degrees) const { return With(&Pose::belly, degrees); }
  Pose Chest(Vector3 degrees) const { return With(&Pose::chest, degrees); }
  Pose Head(Vector3 degrees) const { return With(&Pose::head, degrees); }
  Pose Right(Arm arm) const { return With(&Pose::right, arm); }
  Pose Left(Arm arm) const { return With(&Pose::left, arm); }
  Pose Arms(Arm arm) const { return Right(arm).Left(arm); }
  Pose RightFoot(Foot foot) const { return With(&Pose::right_foot, foot); }
  Pose LeftFoot(Foot foot) const { return With(&Pose::left_foot, foot); }
  Pose Feet(Foot foot) const { return RightFoot(foot).LeftFoot(foot); }

 private:
  template <class T>
  Pose With(T Pose::*part, T value) const {
    Pose changed = *this;
    changed.*part = value;
    return changed;
  }
};

/// Turns poses into what the bones of a person do: the legs reach for where the feet are.
class Puppet {
 public:
  explicit Puppet(const Figure& figure) : figure_(figure) {}
  Bones Move(const Pose& pose) const;

 private:
  void MoveArm(Bones& bones, const Pose::Arm& arm, bool is_right) const;
  void MoveLeg(Bones& bones, const Pose& pose, const Pose::Foot& foot, bool is_right) const;
  void Turn(Bones& bones, const std::string& bone, Vector3 degrees) const;
  void Place(Bones& bones, const std::string& bone, Vector3 offset) const;

  Figure figure_;
};

}  // namespace figures
