#include "engine/graphics/Primitives.h"

namespace Engine {

namespace {

constexpr int Segments = 48;

// A point of an outline that is turned about the y axis.
struct OutlinePoint {
    float Radius;
    float Height;
    // The normal, outwards and up.
    Vector2 Normal;
};

// The surface that the outline leaves when it is turned. It goes from the top down.
void AddTurned(std::vector<Vector3>& positions, std::vector<Vector3>& normals,
    std::vector<Vector2>& coordinates, Mesh::Indices& indices, const std::vector<OutlinePoint>& outline) {
    const auto first = static_cast<std::uint32_t>(positions.size());
    const auto rows = static_cast<std::uint32_t>(outline.size());
    for (const OutlinePoint& point : outline) {
        const auto row = static_cast<float>(&point - outline.data());
        for (int segment = 0; segment <= Segments; ++segment) {
            const float part = static_cast<float>(segment) / Segments;
            const float angle = part * 360 * DegreesToRadians;
            const float x = std::sin(angle);
            const float z = std::cos(angle);
            positions.emplace_back(point.Radius * x, point.Height, point.Radius * z);
            normals.emplace_back(point.Normal.x * x, point.Normal.y, point.Normal.x * z);
            coordinates.emplace_back(1 - part, 1 - row / static_cast<float>(rows - 1));
        }
    }
    for (std::uint32_t row = 0; row + 1 < rows; ++row) {
        for (std::uint32_t segment = 0; segment < Segments; ++segment) {
            const std::uint32_t upper = first + row * (Segments + 1) + segment;
            const std::uint32_t lower = upper + Segments + 1;
            indices.insert(indices.end(), {upper, lower + 1, upper + 1, upper, lower, lower + 1});
        }
    }
}

Ref<Mesh> MakeTurned(const std::vector<std::vector<OutlinePoint>>& outlines) {
    std::vector<Vector3> positions;
    std::vector<Vector3> normals;
    std::vector<Vector2> coordinates;
    Mesh::Indices indices;
    for (const auto& outline : outlines)
        AddTurned(positions, normals, coordinates, indices, outline);
    return Make<Mesh>(std::move(positions), std::move(normals), std::move(coordinates), std::move(indices));
}

}

Ref<Mesh> MakeCapsule(float radius, float height) {
    constexpr int RowsOfCap = 8;
    const float middle = std::max(height / 2 - radius, 0.0f);
    std::vector<OutlinePoint> outline;
    for (int row = 0; row <= 2 * RowsOfCap; ++row) {
        const float angle = static_cast<float>(row) / (2 * RowsOfCap) * 180 * DegreesToRadians;
        const Vector2 normal(std::sin(angle), std::cos(angle));
        if (row <= RowsOfCap)
            outline.push_back({radius * normal.x, radius * normal.y + middle, normal});
        if (row >= RowsOfCap && (row > RowsOfCap || middle > 0))
            outline.push_back({radius * normal.x, radius * normal.y - middle, normal});
    }
    return MakeTurned({outline});
}

const Ref<Mesh>& Primitives::Box() {
    if (_box)
        return _box;
    std::vector<Vector3> positions;
    std::vector<Vector3> normals;
    std::vector<Vector2> coordinates;
    Mesh::Indices indices;
    for (const Vector3& normal :
        {Axis::Right, -Axis::Right, Axis::Up, -Axis::Up, Axis::Forward, -Axis::Forward}) {
        const Vector3 up = normal.y == 0 ? Axis::Up : Axis::Forward;
        const Vector3 right = Cross(up, -normal);
        const auto first = static_cast<std::uint32_t>(positions.size());
        for (const Vector2& corner : {Vector2(0, 0), Vector2(0, 1), Vector2(1, 1), Vector2(1, 0)}) {
            positions.push_back(normal * 0.5f + right * (corner.x - 0.5f) + up * (corner.y - 0.5f));
            normals.push_back(normal);
            coordinates.push_back(corner);
        }
        indices.insert(indices.end(), {first, first + 1, first + 2, first, first + 2, first + 3});
    }
    return _box = Make<Mesh>(
               std::move(positions), std::move(normals), std::move(coordinates), std::move(indices));
}

const Ref<Mesh>& Primitives::Sphere() {
    return _sphere ? _sphere : _sphere = MakeCapsule(0.5f, 1);
}

const Ref<Mesh>& Primitives::Capsule() {
    return _capsule ? _capsule : _capsule = MakeCapsule(0.5f, 2);
}

const Ref<Mesh>& Primitives::Cylinder() {
    const Vector2 up(0, 1);
    const Vector2 out(1, 0);
    return _cylinder ? _cylinder
                     : _cylinder = MakeTurned({{{0, 0.5f, up}, {0.5f, 0.5f, up}},
                           {{0.5f, 0.5f, out}, {0.5f, -0.5f, out}}, {{0.5f, -0.5f, -up}, {0, -0.5f, -up}}});
}

const Ref<Mesh>& Primitives::Plane() {
    if (!_plane) {
        _plane = Make<Mesh>(
            std::vector<Vector3>{{-0.5f, 0, -0.5f}, {-0.5f, 0, 0.5f}, {0.5f, 0, 0.5f}, {0.5f, 0, -0.5f}},
            std::vector<Vector3>(4, Axis::Up), std::vector<Vector2>{{0, 0}, {0, 1}, {1, 1}, {1, 0}},
            Mesh::Indices{0, 1, 2, 0, 2, 3});
    }
    return _plane;
}

}
