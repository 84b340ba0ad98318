#include "engine/graphics/Primitives.h"

#include "engine/core/Runtime.h"
#include "engine/graphics/StandIns.h"

namespace Engine {

namespace {

// How many triangles round shapes have.
struct Fineness {
    int Segments;
    int RowsOfCap;

    // The largest distance of the flat sides from the true circle, for a shape that is one unit across.
    float Error() const {
        return 0.5f * (1 - std::cos(180 * DegreesToRadians / static_cast<float>(Segments)));
    }
};

constexpr Fineness Fine = {48, 8};
constexpr Fineness InDistance = {16, 4};
constexpr Fineness InShadows = {12, 3};

// A point of an outline, which is rotated about the y axis.
struct OutlinePoint {
    float Radius;
    float Height;
    // The normal: x points outwards, y up.
    Vector2 Normal;
};

// Adds the surface that the outline describes when it is rotated. The outline goes from the top down.
void AddRotated(std::vector<Vector3>& positions, std::vector<Vector3>& normals,
    std::vector<Vector2>& coordinates, Mesh::Indices& indices, const std::vector<OutlinePoint>& outline,
    int segmentCount) {
    const auto segments = static_cast<std::uint32_t>(segmentCount);
    const auto first = static_cast<std::uint32_t>(positions.size());
    const auto rows = static_cast<std::uint32_t>(outline.size());
    for (const OutlinePoint& point : outline) {
        const auto row = static_cast<float>(&point - outline.data());
        for (int segment = 0; segment <= segmentCount; ++segment) {
            const float part = static_cast<float>(segment) / static_cast<float>(segmentCount);
            // The ring ends exactly where it began, so that the surface is closed.
            const float angle = segment == segmentCount ? 0 : part * 360 * DegreesToRadians;
            const float x = std::sin(angle);
            const float z = std::cos(angle);
            positions.emplace_back(point.Radius * x, point.Height, point.Radius * z);
            normals.emplace_back(point.Normal.x * x, point.Normal.y, point.Normal.x * z);
            coordinates.emplace_back(1 - part, 1 - row / static_cast<float>(rows - 1));
        }
    }
    for (std::uint32_t row = 0; row + 1 < rows; ++row) {
        for (std::uint32_t segment = 0; segment < segments; ++segment) {
            const std::uint32_t upper = first + row * (segments + 1) + segment;
            const std::uint32_t lower = upper + segments + 1;
            indices.insert(indices.end(), {upper, lower + 1, upper + 1, upper, lower, lower + 1});
        }
    }
}

Ref<Mesh> MakeRotated(const std::vector<std::vector<OutlinePoint>>& outlines, const Fineness& fineness) {
    std::vector<Vector3> positions;
    std::vector<Vector3> normals;
    std::vector<Vector2> coordinates;
    Mesh::Indices indices;
    for (const auto& outline : outlines)
        AddRotated(positions, normals, coordinates, indices, outline, fineness.Segments);
    return Make<Mesh>(std::move(positions), std::move(normals), std::move(coordinates), std::move(indices));
}

Ref<Mesh> MakeCapsule(float radius, float height, const Fineness& fineness) {
    const int rowsOfCap = fineness.RowsOfCap;
    const float middle = std::max(height / 2 - radius, 0.0f);
    std::vector<OutlinePoint> outline;
    for (int row = 0; row <= 2 * rowsOfCap; ++row) {
        const float angle =
            static_cast<float>(row) / static_cast<float>(2 * rowsOfCap) * 180 * DegreesToRadians;
        const Vector2 normal(std::sin(angle), std::cos(angle));
        if (row <= rowsOfCap)
            outline.push_back({radius * normal.x, radius * normal.y + middle, normal});
        if (row >= rowsOfCap && (row > rowsOfCap || middle > 0))
            outline.push_back({radius * normal.x, radius * normal.y - middle, normal});
    }
    return MakeRotated({outline}, fineness);
}

Ref<Mesh> MakeCylinder(const Fineness& fineness) {
    const Vector2 up(0, 1);
    const Vector2 out(1, 0);
    return MakeRotated({{{0, 0.5f, up}, {0.5f, 0.5f, up}}, {{0.5f, 0.5f, out}, {0.5f, -0.5f, out}},
                           {{0.5f, -0.5f, -up}, {0, -0.5f, -up}}},
        fineness);
}

// Gives the mesh that the function makes, with simpler ones for the distance and for shadows.
template <class F>
Ref<Mesh> WithStandIns(const F& make) {
    const Ref<Mesh> mesh = make(Fine);
    Part<StandIns>().Add(
        *mesh, {{{make(InDistance), InDistance.Error()}}, {make(InShadows), InShadows.Error()}});
    return mesh;
}

}

Ref<Mesh> MakeCapsule(float radius, float height) {
    return MakeCapsule(radius, height, Fine);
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
    if (!_sphere)
        _sphere = WithStandIns([](const Fineness& fineness) { return MakeCapsule(0.5f, 1, fineness); });
    return _sphere;
}

const Ref<Mesh>& Primitives::Capsule() {
    if (!_capsule)
        _capsule = WithStandIns([](const Fineness& fineness) { return MakeCapsule(0.5f, 2, fineness); });
    return _capsule;
}

const Ref<Mesh>& Primitives::Cylinder() {
    if (!_cylinder)
        _cylinder = WithStandIns(MakeCylinder);
    return _cylinder;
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
