#include "physics/Solid.h"

#include <limits>

namespace Engine::Detail {

namespace {

// Nearer than this is a touch.
constexpr double Touch = 1e-7;
// Who goes along a surface does not run into it: the smallest share of a way that counts as going there.
constexpr double Grazing = 1e-5;

Point NearestOn(const Line& line, const Point& point) {
    const Point way = line.End - line.Start;
    const double length = glm::dot(way, way);
    return length == 0 ? line.Start
                       : line.Start + way * glm::clamp(glm::dot(point - line.Start, way) / length, 0.0, 1.0);
}

// The point of a shape that is nearest to another one, which may itself be in the shape.
Point NearestIn(const Solid::Box& box, const Point& point) {
    const Point inside = glm::clamp((point - box.Center) * box.Axes, -box.HalfSize, box.HalfSize);
    return box.Center + box.Axes * inside;
}

Point NearestIn(const Solid::Triangle& triangle, const Point& point) {
    const auto& corners = triangle.Corners;
    const Point inPlane = point - triangle.Front * glm::dot(point - corners[0], triangle.Front);
    Point nearest = inPlane;
    double shortest = std::numeric_limits<double>::infinity();
    for (std::size_t i = 0; i < 3; ++i) {
        const Line edge{corners[i], corners[(i + 1) % 3]};
        const Point outwards = glm::cross(edge.End - edge.Start, triangle.Front);
        if (glm::dot(inPlane - edge.Start, outwards) <= 0)
            continue;
        const Point onEdge = NearestOn(edge, inPlane);
        const double distance = glm::distance(onEdge, inPlane);
        if (distance < shortest) {
            shortest = distance;
            nearest = onEdge;
        }
    }
    return nearest;
}

Point NearestIn(const Solid::Round& round, const Point& point) {
    return NearestOn(round.Core, point);
}

// The shortest way out for a line that runs through a shape.
Nearness WayOut(const Solid::Box& box, const Line& line) {
    const Point start = (line.Start - box.Center) * box.Axes;
    const Point end = (line.End - box.Center) * box.Axes;
    Nearness way;
    way.Distance = -std::numeric_limits<double>::infinity();
    for (int axis = 0; axis < 3; ++axis) {
        for (const double side : {1.0, -1.0}) {
            const double distance = std::min(start[axis] * side, end[axis] * side) - box.HalfSize[axis];
            if (distance > way.Distance)
                way = {line.Start, box.Axes[axis] * side, distance};
        }
    }
    return way;
}

Nearness WayOut(const Solid::Triangle& triangle, const Line& line) {
    const double start = glm::dot(line.Start - triangle.Corners[0], triangle.Front);
    const double end = glm::dot(line.End - triangle.Corners[0], triangle.Front);
    return {line.Start, triangle.Front, std::min(start, end)};
}

Nearness WayOut(const Solid::Round&, const Line& line) {
    const Point way = line.End - line.Start;
    const Point across = glm::cross(way, Point(0, 0, 1));
    return {line.Start, glm::length(across) > Touch ? glm::normalize(across) : Point(1, 0, 0), 0};
}

template <class Shape>
Nearness Nearest(const Shape& shape, const Line& line) {
    const Point along = line.End - line.Start;
    // How fast the distance grows along the line: it first shrinks, then grows.
    const auto growth = [&](double part) {
        const Point point = line.Start + along * part;
        return glm::dot(point - NearestIn(shape, point), along);
    };
    double part = 0;
    if (growth(0) < 0) {
        double beyond = 1;
        part = growth(1) <= 0 ? 1 : 0;
        for (double step = 0.5; part < 1 && step > 1e-10; step /= 2) {
            const double middle = (part + beyond) / 2;
            (growth(middle) < 0 ? part : beyond) = middle;
        }
    }
    const Point point = line.Start + along * part;
    const Point spot = NearestIn(shape, point);
    const double distance = glm::distance(point, spot);
    return distance > Touch ? Nearness{spot, (point - spot) / distance, distance} : WayOut(shape, line);
}

}

std::optional<Nearness> Solid::NearestTo(const Line& line) const {
    Nearness nearness = std::visit([&](const auto& shape) { return Nearest(shape, line); }, _shape);
    if (const auto* triangle = std::get_if<Triangle>(&_shape)) {
        if (glm::dot(nearness.Normal, triangle->Front) < -Touch)
            return {};
    } else if (const auto* round = std::get_if<Round>(&_shape)) {
        nearness.Spot += nearness.Normal * round->Radius;
        nearness.Distance -= round->Radius;
    }
    return nearness;
}

Point Solid::FaceAt(const Nearness& nearness, const Point& up) const {
    if (const auto* triangle = std::get_if<Triangle>(&_shape))
        return triangle->Front;
    const auto* box = std::get_if<Box>(&_shape);
    if (!box)
        return nearness.Normal;
    Point face = nearness.Normal;
    double best = -1;
    const Point normal = nearness.Normal * box->Axes;
    for (int axis = 0; axis < 3; ++axis) {
        // The spot lies on those faces that the normal has a share of.
        const Point candidate = box->Axes[axis] * (normal[axis] < 0 ? -1.0 : 1.0);
        if (std::abs(normal[axis]) > 1e-6 && glm::dot(candidate, up) > best) {
            best = glm::dot(candidate, up);
            face = candidate;
        }
    }
    return face;
}

std::optional<Meeting> Meet(const Solid& solid, const Line& line, const Point& way, double distance) {
    constexpr int Rounds = 24;
    const double grazing = glm::length(way) * Grazing;
    Meeting meeting;
    // The distance to something convex shrinks ever more slowly, so that this never goes too far.
    for (int round = 0; round < Rounds; ++round) {
        const auto nearness = solid.NearestTo(line.MovedBy(way * meeting.Part));
        if (!nearness)
            return {};
        const double approach = -glm::dot(way, nearness->Normal);
        if (approach <= grazing)
            return {};
        meeting.Where = *nearness;
        const double left = nearness->Distance - distance;
        if (left <= Touch)
            return meeting;
        meeting.Part += left / approach;
        if (meeting.Part > 1)
            return {};
    }
    return meeting;
}

std::optional<Point> Fit(const Point& wanted, const std::vector<Limit>& limits) {
    const auto keepsToAll = [&](const Point& way) {
        return std::ranges::all_of(
            limits, [&](const Limit& limit) { return glm::dot(limit.Normal, way) >= limit.Least - Touch; });
    };
    if (keepsToAll(wanted))
        return wanted;
    // How far the wanted way falls short of a limit.
    const auto lack = [&](const Limit& limit) { return limit.Least - glm::dot(limit.Normal, wanted); };
    for (const Limit& limit : limits) {
        const Point way = wanted + limit.Normal * lack(limit);
        if (lack(limit) > 0 && keepsToAll(way))
            return way;
    }
    std::optional<Point> best;
    const auto consider = [&](const Point& way) {
        if (keepsToAll(way) && (!best || glm::distance(way, wanted) < glm::distance(*best, wanted)))
            best = way;
    };
    // Along the crease of two limits, or in the corner of three.
    constexpr double Parallel = 1e-6;
    for (std::size_t a = 0; a < limits.size(); ++a) {
        for (std::size_t b = 0; b < a; ++b) {
            const Point& first = limits[a].Normal;
            const Point& second = limits[b].Normal;
            const double shared = glm::dot(first, second);
            const double spread = 1 - shared * shared;
            if (spread < Parallel)
                continue;
            const double lackA = lack(limits[a]);
            const double lackB = lack(limits[b]);
            consider(
                wanted + (first * (lackA - shared * lackB) + second * (lackB - shared * lackA)) / spread);
            for (std::size_t c = 0; c < b; ++c) {
                const glm::dmat3 normals = glm::transpose(glm::dmat3(first, second, limits[c].Normal));
                if (std::abs(glm::determinant(normals)) > Parallel)
                    consider(
                        glm::inverse(normals) * Point(limits[a].Least, limits[b].Least, limits[c].Least));
            }
        }
    }
    return best;
}

}
