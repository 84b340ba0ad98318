#pragma once

#include "physics/CharacterMotor.h"
#include "physics/Rigidbody.h"
#include "physics/Solid.h"

namespace Engine::Detail {

// How a character motor gets about in one of its steps: where its capsule gets among the solids around it,
// and what becomes of its speed.
class MotorMove {
public:
    explicit MotorMove(CharacterMotor& motor)
        : _motor(motor) {}

    // Takes in the capsule, as it stands there, and all solids within this reach.
    void Begin(
        const Vector3& position, const Quaternion& rotation, float reach, IMotorController& controller);

    // Gives way to what has moved into the capsule.
    void LeaveOverlaps();

    // The ground within this distance; the capsule goes down to it if it is stable.
    GroundReport FindGround(float reach);

    // Goes along ground with this normal, up and down steps, or through the air until there is ground to land
    // on.
    void Walk(const Vector3& ground, Vector3& velocity, float seconds);
    void Fly(bool mayLand, Vector3& velocity, float seconds);

    Vector3 Position() const { return _position; }

private:
    struct Hit {
        const Solid* What = nullptr;
        Nearness Where;
        Point Face{0};
        // Of the way that led there.
        double Part = 1;
    };

    // What stops a way, unless it goes itself at this speed against its normal.
    struct Obstacle {
        Point Normal;
        double Speed = 0;
    };

    struct Push {
        Rigidbody* Body = nullptr;
        Vector3 Impulse;
        Vector3 Spot;
    };

    // Where a way leads, what it meets, and what is left of the speed.
    struct Course {
        Point Position;
        Point Velocity;
        std::vector<Obstacle> Obstacles;
        std::vector<MotorHit> Hits;
        std::vector<Push> Pushes;
        bool IsBlocked = false;
    };

    Line CoreAt(const Point& position) const { return _core.MovedBy(position); }

    std::optional<Hit> Sweep(const Point& from, const Point& way) const;

    bool IsLevel(const Point& normal) const { return glm::dot(normal, _up) >= _leastLevel; }

    bool IsStable(const Hit& hit, const Point& position) const;
    bool HasStepBelow(const Point& position, const Point& spot) const;
    MotorHit Report(const Hit& hit, bool isStable) const;

    Course Slide(const Point& from, const Point& wanted, const Point& velocity, std::optional<Point> ground,
        bool mayLand) const;
    Obstacle Stop(const Hit& hit, Course& course) const;
    std::optional<Course> StepUp(
        const Point& way, const Point& velocity, const Point& ground, const Course& blocked) const;
    // What obstacles leave of a way or of a speed; on ground, it stays on that.
    Point BendWay(
        const Point& way, std::vector<Obstacle> obstacles, const std::optional<Point>& ground) const;
    Point BendSpeed(
        const Point& speed, const std::vector<Obstacle>& obstacles, const std::optional<Point>& ground) const;
    // Goes there; gives the speed that is left.
    Vector3 Take(const Course& course);

    Point Across(const Point& way) const { return way - _up * glm::dot(way, _up); }

    // The way that looks like this from above, and keeps to the ground.
    Point Along(const Point& ground, const Point& way) const {
        const Point across = Across(way);
        return across - _up * (glm::dot(across, ground) / glm::dot(_up, ground));
    }

    CharacterMotor& _motor;
    IMotorController* _controller = nullptr;
    std::vector<Solid> _solids;
    Point _position{0};
    // Of the capsule, as seen from its object's place.
    Line _core;
    double _radius = 0;
    Point _up{0, 1, 0};
    double _leastLevel = 0;
    double _highestStep = 0;
};

}
