/*
 * Computes how far a capsule can move before it touches a convex solid, and which motion comes
 * closest to a wanted one under a set of limits. FindClosest searches along the capsule's core
 * with the ClosestIn overloads and turns to FindPenetration once the core reaches the shape.
 * ClosestTo adapts the result to the kind of solid, and SweepCapsule asks it again after each
 * advance. SolveConstraints works on planes alone and needs unit normals.
 */
#include "physics/Solid.h"

#include <limits>

namespace Engine::Detail {

namespace {

// Distances below this count as contact.
constexpr double ContactTolerance = 1e-7;
// A motion hits a surface only if at least this share of it points into the surface.
constexpr double GrazingShare = 1e-5;

Vector3d ClosestOn(const Segment& segment, const Vector3d& point) {
    const Vector3d along = segment.End - segment.Start;
    const double squaredLength = glm::dot(along, along);
    // The core of a sphere has no length, and the division below would fail.
    if (squaredLength == 0)
        return segment.Start;
    return segment.Start +
           along * glm::clamp(glm::dot(point - segment.Start, along) / squaredLength, 0.0, 1.0);
}

// The point of a shape that is closest to the given one; the given point itself if it lies inside.
Vector3d ClosestIn(const Solid::Box& box, const Vector3d& point) {
    // A vector times the matrix is the same as the transposed matrix times the vector. For
    // perpendicular unit axes this is the inverse, so it leads into the box's own axes; the next
    // line leads back.
    const Vector3d inside = glm::clamp((point - box.Center) * box.Axes, -box.HalfSize, box.HalfSize);
    return box.Center + box.Axes * inside;
}

Vector3d ClosestIn(const Solid::Triangle& triangle, const Vector3d& point) {
    const auto& corners = triangle.Corners;
    const Vector3d inPlane = point - triangle.Normal * glm::dot(point - corners[0], triangle.Normal);
    Vector3d nearest = inPlane;
    double shortest = std::numeric_limits<double>::infinity();
    for (std::size_t i = 0; i < 3; ++i) {
        const Segment edge{corners[i], corners[(i + 1) % 3]};
        // Points out of the triangle only if the corners run counterclockwise around Normal. With
        // an edge along X and the normal along Z it is -Y, while the inside lies towards +Y.
        const Vector3d outwards = glm::cross(edge.End - edge.Start, triangle.Normal);
        if (glm::dot(inPlane - edge.Start, outwards) <= 0)
            continue;
        const Vector3d onEdge = ClosestOn(edge, inPlane);
        // Near a corner the point can be outside two edges at once, so the nearer result counts.
        // If it is outside none, the point in the plane itself is the answer.
        const double distance = glm::distance(onEdge, inPlane);
        if (distance < shortest) {
            shortest = distance;
            nearest = onEdge;
        }
    }
    return nearest;
}

Vector3d ClosestIn(const Solid::Capsule& capsule, const Vector3d& point) {
    return ClosestOn(capsule.Core, point);
}

// The move that frees a segment which passes through a shape: along Normal, by -Distance.
ClosestPoint FindPenetration(const Solid::Box& box, const Segment& segment) {
    const Vector3d start = (segment.Start - box.Center) * box.Axes;
    const Vector3d end = (segment.End - box.Center) * box.Axes;
    ClosestPoint shallowest;
    shallowest.Distance = -std::numeric_limits<double>::infinity();
    for (int axis = 0; axis < 3; ++axis) {
        for (const double side : {1.0, -1.0}) {
            // The end that lies deeper decides, since the whole segment must get out through this
            // face. With half size 1 and ends at 0.5 and 3, the positive side gives 0.5 - 1 = -0.5
            // and the negative side -3 - 1 = -4, so the way out is the positive side, by 0.5.
            const double distance = std::min(start[axis] * side, end[axis] * side) - box.HalfSize[axis];
            if (distance > shallowest.Distance)
                shallowest = {segment.Start, box.Axes[axis] * side, distance};
        }
    }
    return shallowest;
}

ClosestPoint FindPenetration(const Solid::Triangle& triangle, const Segment& segment) {
    const double start = glm::dot(segment.Start - triangle.Corners[0], triangle.Normal);
    const double end = glm::dot(segment.End - triangle.Corners[0], triangle.Normal);
    return {segment.Start, triangle.Normal, std::min(start, end)};
}

ClosestPoint FindPenetration(const Solid::Capsule&, const Segment& segment) {
    // The cores touch or cross, so there is no direction between them, and one across the segment
    // is chosen. A segment along Z, or one without length, gives no cross product and takes X. The
    // distance of 0 becomes minus the radius in ClosestTo.
    const Vector3d across = glm::cross(segment.End - segment.Start, Vector3d(0, 0, 1));
    return {segment.Start,
        glm::length(across) > ContactTolerance ? glm::normalize(across) : Vector3d(1, 0, 0), 0};
}

template <class Shape>
ClosestPoint FindClosest(const Shape& shape, const Segment& segment) {
    const Vector3d along = segment.End - segment.Start;
    // The derivative of the squared distance along the segment, up to a factor. The shape is convex, so it
    // changes its sign only once, from negative to positive.
    const auto slope = [&](double part) {
        const Vector3d point = segment.Start + along * part;
        return glm::dot(point - ClosestIn(shape, point), along);
    };
    double part = 0;
    if (slope(0) < 0) {
        double upper = 1;
        // If the distance still falls at the far end, that end is the closest and the loop is
        // skipped. Otherwise the minimum lies between, and 33 halvings narrow it down.
        part = slope(1) <= 0 ? 1 : 0;
        for (double step = 0.5; part < 1 && step > 1e-10; step /= 2) {
            const double middle = (part + upper) / 2;
            (slope(middle) < 0 ? part : upper) = middle;
        }
    }
    const Vector3d point = segment.Start + along * part;
    const Vector3d onShape = ClosestIn(shape, point);
    const double distance = glm::distance(point, onShape);
    // At contact the difference of the two points is too short to give a direction, so the normal
    // must come from the shape instead.
    return distance > ContactTolerance ? ClosestPoint{onShape, (point - onShape) / distance, distance}
                                       : FindPenetration(shape, segment);
}

}

std::optional<ClosestPoint> Solid::ClosestTo(const Segment& segment) const {
    ClosestPoint closest = std::visit([&](const auto& shape) { return FindClosest(shape, segment); }, _shape);
    if (const auto* triangle = std::get_if<Triangle>(&_shape)) {
        // Drops segments behind the triangle. The tolerance keeps those level with its plane,
        // beside an edge. A penetrating segment gets the triangle's own normal and so is never
        // dropped here.
        if (glm::dot(closest.Normal, triangle->Normal) < -ContactTolerance)
            return {};
    } else if (const auto* capsule = std::get_if<Capsule>(&_shape)) {
        // Until here the capsule counted as its bare core. At distance 1 from the core, a radius
        // of 0.3 leaves 0.7; a point within the radius gets a negative distance.
        closest.Position += closest.Normal * capsule->Radius;
        closest.Distance -= capsule->Radius;
    }
    return closest;
}

Vector3d Solid::FaceNormalAt(const ClosestPoint& closest, const Vector3d& up) const {
    if (const auto* triangle = std::get_if<Triangle>(&_shape))
        return triangle->Normal;
    const auto* box = std::get_if<Box>(&_shape);
    if (!box)
        return closest.Normal;
    Vector3d face = closest.Normal;
    double best = -1;
    const Vector3d normal = closest.Normal * box->Axes;
    for (int axis = 0; axis < 3; ++axis) {
        // The point lies on the faces to which the normal has a component.
        const Vector3d candidate = box->Axes[axis] * (normal[axis] < 0 ? -1.0 : 1.0);
        // For the normal (0.7, 0.7, 0) on an upright box with up along Y, the X face scores 0 and
        // the Y face 1, so the top wins. A face that points straight down scores -1, which doesn't
        // beat the start value, and the closest point's normal remains.
        if (std::abs(normal[axis]) > 1e-6 && glm::dot(candidate, up) > best) {
            best = glm::dot(candidate, up);
            face = candidate;
        }
    }
    return face;
}

std::optional<SweepHit> SweepCapsule(
    const Solid& solid, const Segment& segment, const Vector3d& motion, double radius) {
    constexpr int Rounds = 24;
    const double leastApproach = glm::length(motion) * GrazingShare;
    SweepHit hit;
    // Conservative advancement: the solid is convex, so a step as long as the remaining distance allows at
    // the present rate of approach never goes too far.
    for (int round = 0; round < Rounds; ++round) {
        const auto closest = solid.ClosestTo(segment.MovedBy(motion * hit.Fraction));
        if (!closest)
            return {};
        // How much of the distance the whole motion would close if the normal stayed the same.
        const double approach = -glm::dot(motion, closest->Normal);
        // Also catches a motion of zero length, so the division below never gets a zero.
        if (approach <= leastApproach)
            return {};
        hit.Contact = *closest;
        const double gap = closest->Distance - radius;
        // A capsule that already overlaps the solid and moves further in ends here in the first
        // round, with a fraction of 0.
        if (gap <= ContactTolerance)
            return hit;
        // With a gap of 1 and an approach of 4, the next quarter of the motion is free.
        hit.Fraction += gap / approach;
        if (hit.Fraction > 1)
            return {};
    }
    // If the rounds run out, the fraction reached so far counts as the hit.
    return hit;
}

std::optional<Vector3d> SolveConstraints(const Vector3d& wanted, const std::vector<Constraint>& constraints) {
    const auto satisfiesAll = [&](const Vector3d& motion) {
        return std::ranges::all_of(constraints, [&](const Constraint& constraint) {
            return glm::dot(constraint.Normal, motion) >= constraint.Minimum - ContactTolerance;
        });
    };
    if (satisfiesAll(wanted))
        return wanted;
    // By how much the wanted motion falls short of a constraint.
    const auto shortfall = [&](const Constraint& constraint) {
        return constraint.Minimum - glm::dot(constraint.Normal, wanted);
    };
    for (const Constraint& constraint : constraints) {
        const Vector3d motion = wanted + constraint.Normal * shortfall(constraint);
        // Moving straight onto one violated plane is the shortest way to satisfy it. If the others
        // agree, no better motion exists and the search can end. For the wanted motion (1, -1, 0),
        // normal (0, 1, 0) and minimum 0, this gives (1, 0, 0).
        if (shortfall(constraint) > 0 && satisfiesAll(motion))
            return motion;
    }
    std::optional<Vector3d> best;
    const auto consider = [&](const Vector3d& motion) {
        if (satisfiesAll(motion) && (!best || glm::distance(motion, wanted) < glm::distance(*best, wanted)))
            best = motion;
    };
    // Along the edge between two constraint planes, or in the corner of three.
    constexpr double Parallel = 1e-6;
    for (std::size_t a = 0; a < constraints.size(); ++a) {
        for (std::size_t b = 0; b < a; ++b) {
            const Vector3d& first = constraints[a].Normal;
            const Vector3d& second = constraints[b].Normal;
            const double shared = glm::dot(first, second);
            // The squared sine of the angle between the planes. Near zero they are almost parallel
            // and have no usable edge.
            const double spread = 1 - shared * shared;
            if (spread < Parallel)
                continue;
            const double shortfallA = shortfall(constraints[a]);
            const double shortfallB = shortfall(constraints[b]);
            // The shortest correction that meets both minimums exactly. The shared part is taken
            // off because a push along one normal also moves along the other.
            consider(wanted + (first * (shortfallA - shared * shortfallB) +
                                  second * (shortfallB - shared * shortfallA)) /
                                  spread);
            for (std::size_t c = 0; c < b; ++c) {
                // The matrix is built from columns, so it is transposed to make the normals its
                // rows. Times a motion, it then gives the three values that must equal the
                // minimums.
                const glm::dmat3 normals = glm::transpose(glm::dmat3(first, second, constraints[c].Normal));
                if (std::abs(glm::determinant(normals)) > Parallel)
                    consider(glm::inverse(normals) * Vector3d(constraints[a].Minimum, constraints[b].Minimum,
                                                         constraints[c].Minimum));
            }
        }
    }
    return best;
}

}
