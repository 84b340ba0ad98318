#pragma once

#include "physics/CharacterMotor.h"
#include "physics/Rigidbody.h"
#include "physics/Solid.h"

namespace Engine::Detail {

// Moves the capsule of a character motor in one of its steps: it slides among the solids around it, and its
// velocity changes with what it hits.
class MotorMove {
public:
    explicit MotorMove(CharacterMotor& motor)
        : _motor(motor) {}

    // Reads the capsule for this pose and collects all solids within this reach of it.
    void Begin(
        const Vector3& position, const Quaternion& rotation, float reach, IMotorController& controller);

    // Moves the capsule out of the solids that it overlaps, except bodies that move freely.
    void ResolveOverlaps();

    // Finds the ground within this distance below. The capsule goes down to it if it is stable.
    GroundReport FindGround(float reach);

    // Moves the capsule for the given time along ground with this normal, and up and down steps. The velocity
    // changes with what the capsule hits.
    void Walk(const Vector3& ground, Vector3& velocity, float seconds);
    // Moves the capsule for the given time through the air; with mayLand, it may land on ground. The velocity
    // changes with what the capsule hits.
    void Fly(bool mayLand, Vector3& velocity, float seconds);

    Vector3 Position() const { return _position; }

private:
    struct Hit {
        const Detail::Solid* Solid = nullptr;
        ClosestPoint Contact;
        Vector3d FaceNormal{0};
        // The share of the motion up to the hit.
        double Fraction = 1;
    };

    // A surface that limits a motion. One that yields moves at this speed against its normal.
    struct Obstacle {
        Vector3d Normal;
        double Speed = 0;
    };

    struct Push {
        Rigidbody* Body = nullptr;
        Vector3 Impulse;
        Vector3 Position;
    };

    // The end of a motion along obstacles, with what it hit on its way.
    struct SlideResult {
        Vector3d Position;
        Vector3d Velocity;
        std::vector<Obstacle> Obstacles;
        std::vector<MotorHit> Hits;
        std::vector<Push> Pushes;
        bool IsBlocked = false;
    };

    void FindSolidsWithin(float reach);

    Segment CoreAt(const Vector3d& position) const { return _core.MovedBy(position); }

    // Finds what a motion hits first. What takes less than the share `grazing` of the motion doesn't count.
    std::optional<Hit> Sweep(const Vector3d& from, const Vector3d& motion, double grazing = 0) const;

    bool IsWalkable(const Vector3d& normal) const { return glm::dot(normal, _up) >= _steepestSlopeCosine; }

    bool IsStable(const Hit& hit, const Vector3d& position) const;
    bool HasStepBelow(const Vector3d& position, const Vector3d& point) const;
    MotorHit ReportOf(const Hit& hit, bool isStable) const;

    SlideResult Slide(const Vector3d& from, const Vector3d& wanted, const Vector3d& velocity,
        std::optional<Vector3d> ground, bool mayLand) const;
    Obstacle PushOrBlock(const Hit& hit, SlideResult& result) const;
    std::optional<SlideResult> TryStepUp(const Vector3d& motion, const Vector3d& velocity,
        const Vector3d& ground, const SlideResult& blocked) const;
    // The part of a motion or a velocity that the obstacles allow. Where there is ground, the result is
    // parallel to it.
    Vector3d LimitMotion(
        const Vector3d& motion, std::vector<Obstacle> obstacles, const std::optional<Vector3d>& ground) const;
    Vector3d LimitVelocity(const Vector3d& speed, const std::vector<Obstacle>& obstacles,
        const std::optional<Vector3d>& ground) const;
    // Moves the capsule to the end of the slide, pushes the bodies that it hit and reports its hits. Returns
    // the remaining velocity.
    Vector3 Apply(const SlideResult& result);

    Vector3d Horizontal(const Vector3d& motion) const { return motion - _up * glm::dot(motion, _up); }

    // The motion along the ground that has the same horizontal part.
    Vector3d ProjectOntoGround(const Vector3d& ground, const Vector3d& motion) const {
        const Vector3d across = Horizontal(motion);
        return across - _up * (glm::dot(across, ground) / glm::dot(_up, ground));
    }

    CharacterMotor& _motor;
    IMotorController* _controller = nullptr;
    // All solids within this reach of the capsule.
    std::vector<Solid> _solids;
    float _reach = 0;
    Vector3d _position{0};
    // The core of the capsule, relative to the object's position.
    Segment _core;
    double _radius = 0;
    Vector3d _up{0, 1, 0};
    double _steepestSlopeCosine = 0;
    double _highestStep = 0;
};

}
