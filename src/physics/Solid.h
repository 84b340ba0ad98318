#pragma once

#include "engine/physics/Collider.h"

#include <array>
#include <optional>
#include <variant>
#include <vector>

namespace Engine::Detail {

// Character motors compute in double precision, so that a standing character does not jitter.
using Vector3d = glm::dvec3;

// The core of a capsule: from the centre of one cap to the centre of the other. For a sphere both are the
// same.
struct Segment {
    Vector3d Start;
    Vector3d End;

    Segment MovedBy(const Vector3d& motion) const { return {Start + motion, End + motion}; }
};

// The point of a solid that is closest to a segment.
struct ClosestPoint {
    // On the surface of the solid.
    Vector3d Position;
    // The unit vector from the surface towards the segment.
    Vector3d Normal;
    // Negative if the segment passes through the solid: the depth of the penetration along the normal.
    double Distance = 0;
};

// A convex piece of a collider, as a character motor sees it: a box, a capsule or sphere, or a triangle,
// which is solid only from its front.
class Solid {
public:
    struct Box {
        Vector3d Center;
        glm::dmat3 Axes;
        Vector3d HalfSize;
    };

    struct Triangle {
        std::array<Vector3d, 3> Corners;
        Vector3d Normal;
    };

    struct Capsule {
        Segment Core;
        double Radius;
    };

    using Shape = std::variant<Box, Triangle, Capsule>;

    Solid(Collider& collider, Shape shape)
        : _collider(&collider)
        , _shape(std::move(shape)) {}

    // Stays valid until the end of the frame, even if the collider is destroyed.
    Collider& Owner() const { return *_collider; }

    // None if the segment is behind a triangle.
    std::optional<ClosestPoint> ClosestTo(const Segment& segment) const;

    // The normal of the solid's surface at a closest point. Where several faces of a box meet, it is that of
    // the most level one: on the edge of a step, the normal of its top.
    Vector3d FaceNormalAt(const ClosestPoint& closest, const Vector3d& up) const;

private:
    Collider* _collider;
    Shape _shape;
};

// Where a moving capsule first touches a solid.
struct SweepHit {
    // The share of the motion up to the contact.
    double Fraction = 0;
    ClosestPoint Contact;
};

// Sweeps a capsule with this core and radius along a motion. None if it doesn't reach the solid, or if it
// already touches it but moves away.
std::optional<SweepHit> SweepCapsule(
    const Solid& solid, const Segment& segment, const Vector3d& motion, double radius);

// A condition on a motion: it must lead at least this far along the normal.
struct Constraint {
    Vector3d Normal;
    double Minimum = 0;
};

// The motion closest to the wanted one that satisfies all constraints, or none if no motion does.
std::optional<Vector3d> SolveConstraints(const Vector3d& wanted, const std::vector<Constraint>& constraints);

}
