/*
 * Turns distance fields, which are negative inside a shape, into the meshes of a car. HollowOut
 * derives the outside, the cabin and the wheel wells from a solid shape, so it has to run before
 * BuildMeshes reads them. BuildMeshes polygonizes the shell, cuts it into paint, trim and glass,
 * and then takes the doors out of a copy. Wheels, seats, steering wheels and windscreens are
 * separate meshes, which a caller can store in the Coachwork beforehand.
 */
#include "content/vehicles/Coachwork.h"

namespace Content::Vehicles {

using namespace Engine;
using namespace Sculpting;

namespace {

constexpr float Detail = 0.045f;
constexpr float PaneDepth = 0.02f;
constexpr float GapWidth = 0.013f;

constexpr Color Lining(0.3f, 0.27f, 0.28f);
constexpr Color Shadow(0.13f, 0.12f, 0.14f);
constexpr Color Rubber(0.17f, 0.17f, 0.19f);
constexpr Color Alloy(0.86f, 0.85f, 0.82f);

// Signed distance to a rounded rectangle; the first term counts outside, the second one inside.
// With halfSize (0.2, 0.84) and rounding 0.12, the middle gives -0.08 - 0.12 = -0.2, and a point
// 0.3 along x gives 0.22 - 0.12 = 0.1. The rounding must not exceed the smaller half size, or the
// shape shrinks.
float Rounded(const Vector2& point, const Vector2& halfSize, float rounding) {
    const Vector2 out = glm::abs(point) - halfSize + rounding;
    return Length(glm::max(out, Vector2(0))) + std::min(std::max(out.x, out.y), 0.0f) - rounding;
}

// Paints a narrow dark line where the field is 0.
SculptedMesh WithGap(SculptedMesh mesh, const Field& field) {
    // Two cuts, half the width to either side of the outline, leave a ring in between. Only the
    // ring is painted before the three pieces are joined again.
    Halves inner = Cut(mesh, Offset(field, -GapWidth / 2));
    Halves outer = Cut(inner.Outside, Offset(field, GapWidth / 2));
    outer.Inside.Paint(Shadow);
    return std::move(inner.Inside.Add(outer.Inside).Add(outer.Outside));
}

Field OutlineOf(const DoorPair& doors) {
    return OnFlanks(SideProfile(doors.Center, doors.HalfSize, doors.Rounding));
}

// Cuts a door out of a body. `side` is 1 for the right door, -1 for the left one.
DoorMeshes TakeDoor(PanelMeshes& body, const DoorPair& doors, float side) {
    const auto onSide = [side](Field field) {
        // A value of 1 means outside, so the door on the other flank stays in the body.
        return [side, field = std::move(field)](
                   const Vector3& point) { return point.x * side < 0 ? 1.0f : field(point); };
    };
    const auto take = [](SculptedMesh& mesh, const Field& field) {
        Halves halves = Cut(mesh, field);
        mesh = std::move(halves.Outside);
        return std::move(halves.Inside);
    };
    DoorMeshes door;
    // WithGap has painted its line around the same outline, so this cut splits it lengthwise: door
    // and body each keep a dark edge of half its width.
    door.Panel.Paint = take(body.Paint, onSide(OutlineOf(doors)));
    door.Panel.Trim = take(body.Trim, onSide(OutlineOf(doors)));
    // The whole pane opens with the door, although it reaches higher than the outline.
    constexpr float Above = 1;
    // Raising the centre and the half height by 1 each leaves the lower edge in place and lifts
    // the upper one by 2. A door from 0.35 to 1.21 takes the glass from 0.35 to 3.21.
    door.Panel.Glass = take(body.Glass, onSide(OnFlanks(SideProfile(doors.Center + Vector2(Above, 0),
                                            doors.HalfSize + Vector2(Above, 0), 0))));
    for (const SculptedMesh::Vertex& vertex : door.Panel.Paint.Vertices) {
        // The zero vector means that no vertex has been chosen yet. Without this test, a door that
        // lies wholly behind z = 0 would keep its hinge at the origin.
        if (door.Hinge == Vector3() || vertex.Position.z > door.Hinge.z)
            door.Hinge = vertex.Position;
    }
    const Matrix4 toHinge = PlacementMatrix(-door.Hinge, Quaternion(), Vector3(1));
    for (SculptedMesh* const mesh : {&door.Panel.Paint, &door.Panel.Trim, &door.Panel.Glass})
        *mesh = Moved(std::move(*mesh), toHinge);
    return door;
}

}

Field Disc(const Vector3& center, float radius, float halfWidth, float rounding) {
    return [=](const Vector3& point) {
        const Vector3 offset = point - center;
        // The same formula as in Rounded, applied to the distance from the x axis and the distance
        // along it.
        const Vector2 out(Length(Vector2(offset.y, offset.z)) - radius + rounding,
            std::abs(offset.x) - halfWidth + rounding);
        return Length(glm::max(out, Vector2(0))) + std::min(std::max(out.x, out.y), 0.0f) - rounding;
    };
}

Field SideProfile(const Vector2& center, const Vector2& halfSize, float rounding) {
    return
        [=](const Vector3& point) { return Rounded(Vector2(point.y, point.z) - center, halfSize, rounding); };
}

Field FrontProfile(const Vector2& center, const Vector2& halfSize, float rounding) {
    return
        [=](const Vector3& point) { return Rounded(Vector2(point.x, point.y) - center, halfSize, rounding); };
}

Field OnFlanks(Field shape) {
    return [shape = std::move(shape)](
               const Vector3& point) { return std::abs(point.x) < 0.5f ? 1.0f : shape(point); };
}

void Coachwork::HollowOut(const Field& shape, const Field& cabin, const WheelLayout& layout) {
    constexpr float Wall = 0.09f;
    std::vector<Field> arches;
    std::vector<Field> flares;
    for (const float z : {layout.FrontAxle, layout.RearAxle}) {
        const float radius = layout.WheelRadius;
        for (const float x : {layout.Track, -layout.Track}) {
            // With a track of 0.68, the arch spans x from 0.508 to 0.988. It therefore opens
            // through the flank, while a wheel of the default width ends at 0.78.
            arches.push_back(Disc({x * 1.1f, radius + 0.02f, z}, radius + 0.085f, 0.24f, 0.05f));
            flares.push_back(Disc({x, radius + 0.04f, z}, radius + 0.17f, 0.15f, 0.1f));
        }
    }
    const float sill = layout.WheelRadius * 0.8f;
    const Field wheels = Union(std::move(arches));
    const Field bulges = Intersect(Union(std::move(flares)), HalfSpace({0, sill, 0}, {0, -1, 0}), 0.04f);
    // The flares are added before the wheels are subtracted; the other way round, they would fill
    // the arches again.
    Outside = Subtract(Union(shape, bulges, 0.1f), wheels, 0.03f);
    // The wheels are grown by 0.06 here, which leaves a wall between the cabin and the arches.
    Cabin = Subtract(Intersect(Offset(shape, -Wall), cabin, 0.05f), Offset(wheels, 0.06f), 0.03f);
    // Slightly larger than the arches, so that their surface lies inside this field when
    // BuildMeshes cuts along it.
    WheelWells = Offset(wheels, 0.02f);
}

BodyMeshes BuildMeshes(const Coachwork& coachwork) {
    const Field solid = Subtract(coachwork.Outside, coachwork.Cabin, 0.02f);
    SculptedMesh shell = Polygonize(solid, coachwork.Box, Detail);
    // Occlusion goes into the vertex colours while the shell is still whole. Later steps that keep
    // it multiply the colour instead of replacing it.
    BakeOcclusion(shell, solid, 0.16f, 0.45f);
    // The mesh cuts the corners of the cabin, so the lining includes what is slightly outside of it.
    const Field hollow = Offset(coachwork.Cabin, 0.04f);
    // Windows are cut through the whole wall, including its inner side.
    shell = Hemmed(CutAway(shell, coachwork.Windows), 0.03f);
    // The lining is split off first, then the wheel wells, so that the gaps below are drawn on the
    // painted outside alone.
    Halves walls = Cut(shell, hollow);
    Halves outside = Cut(walls.Outside, coachwork.WheelWells);
    for (const Field& gap : coachwork.Gaps)
        outside.Outside = WithGap(std::move(outside.Outside), gap);
    for (const DoorPair& doors : coachwork.Doors)
        outside.Outside = WithGap(std::move(outside.Outside), OutlineOf(doors));

    SculptedMesh trim = std::move(walls.Inside);
    trim.Paint([](const SculptedMesh::Vertex& vertex) { return vertex.Color * Lining; });
    outside.Inside.Paint([](const SculptedMesh::Vertex& vertex) { return vertex.Color * Shadow; });
    trim.Add(outside.Inside);
    if (coachwork.Accent) {
        Halves accent = Cut(outside.Outside, coachwork.Accent);
        accent.Inside.Paint(
            [&](const SculptedMesh::Vertex& vertex) { return vertex.Color * coachwork.AccentColor; });
        trim.Add(accent.Inside);
        outside.Outside = std::move(accent.Outside);
    }
    for (const Fitting& fitting : coachwork.Fittings) {
        const Field shape = Intersect(Offset(coachwork.Outside, fitting.Height), fitting.Region, 0.03f);
        // The grown body is solid, so what lies deeper than 0.01 below the surface is cut away as
        // hidden. The remaining 0.01 lets the fitting reach into the paint without a slit.
        SculptedMesh mesh =
            CutAway(Polygonize(shape, coachwork.Box, 0.035f), Offset(coachwork.Outside, -0.01f));
        mesh.Paint(fitting.Color);
        trim.Add(mesh);
    }

    const SculptedMesh glass =
        Cut(Polygonize(Offset(coachwork.Outside, -PaneDepth), coachwork.Box, Detail), coachwork.Windows)
            .Inside;
    BodyMeshes meshes{.Closed = {outside.Outside, trim, glass}, .Wheel = coachwork.Wheel};
    // TakeDoor removes what it returns, so it works on a copy and the closed body stays whole.
    meshes.Doorless = meshes.Closed;
    for (const DoorPair& doors : coachwork.Doors) {
        for (const float side : {-1.0f, 1.0f})
            meshes.Doors.push_back(TakeDoor(meshes.Doorless, doors, side));
    }
    // Furniture has to come after the doors are taken out. The city car's cushions reach x = 0.56,
    // beyond the 0.5 where OnFlanks begins, so the door cut would take pieces of them along.
    for (PanelMeshes* const body : {&meshes.Closed, &meshes.Doorless}) {
        body->Trim.Add(coachwork.Furniture);
        body->Glass.Add(coachwork.Windscreen);
    }
    return meshes;
}

// The indices stay as they are, so a mirroring placement would turn the triangles inside out.
SculptedMesh Moved(SculptedMesh mesh, const Matrix4& placement) {
    for (SculptedMesh::Vertex& vertex : mesh.Vertices) {
        vertex.Position = TransformPoint(placement, vertex.Position);
        vertex.Normal = Normalized(TransformVector(placement, vertex.Normal));
    }
    return mesh;
}

SculptedMesh MakeWheel(const WheelShape& shape) {
    const float half = shape.Width / 2;
    const float rim = shape.Radius * shape.Rim;
    Field wheel = Disc(Vector3(0), shape.Radius, half, 0.05f);
    // The tyre bulges around a slightly recessed rim.
    wheel = Subtract(wheel, Disc({half, 0, 0}, rim, 0.025f, 0.02f), 0.02f);
    wheel = Subtract(wheel, Disc({-half, 0, 0}, rim, 0.06f, 0.02f), 0.02f);
    std::vector<Field> holes;
    for (int i = 0; i < shape.Spokes; ++i) {
        const Quaternion turn =
            AngleAxis(360.0f * static_cast<float>(i) / static_cast<float>(shape.Spokes), Axis::Right);
        // The ellipsoids are dents, not holes: with a width of 0.2 they end at x = 0.03, well
        // inside the wheel. Five spokes place them 72 degrees apart.
        holes.push_back(Ellipsoid(
            turn * Vector3(half - 0.02f, rim * 0.62f, 0), Vector3(0.05f, rim * 0.24f, rim * 0.24f)));
    }
    const Field gaps = Union(std::move(holes));
    wheel = Subtract(wheel, gaps, 0.01f);
    if (shape.HasKnobs) {
        wheel = [wheel, half, radius = shape.Radius](const Vector3& point) {
            constexpr float Knobs = 18;
            // One side is shifted by half a period, so that the grooves of both sides alternate.
            const float angle =
                std::atan2(point.y, point.z) + (point.x > 0 ? 0 : std::numbers::pi_v<float> / Knobs);
            // Adding to the distance moves the surface inwards, here by up to 0.016. The factors
            // limit this to the outer part of the tyre and leave a smooth rib along its middle.
            const float groove = 0.016f * SmoothStep(0.1f, 0.5f, std::sin(angle * Knobs)) *
                                 SmoothStep(0.8f, 0.95f, Length(Vector2(point.y, point.z)) / radius);
            return wheel(point) + groove * SmoothStep(half * 0.1f, half * 0.3f, std::abs(point.x));
        };
    }
    const float reach = shape.Radius + 0.04f;
    SculptedMesh mesh = Polygonize(
        wheel, Bounds::Between({-half - 0.04f, -reach, -reach}, {half + 0.04f, reach, reach}), 0.024f);
    mesh.Paint(Rubber);
    // The disc reaches only 0.07 inwards from the outer side, so the inner side of the wheel stays
    // dark.
    mesh = Painted(mesh, Disc({half, 0, 0}, rim + 0.004f, 0.07f, 0), Alloy);
    return Painted(mesh, Offset(gaps, -0.004f), Shadow);
}

SculptedMesh MakeWindscreen(const Field& surface, const Field& part, const Bounds& box) {
    SculptedMesh screen = Cut(Polygonize(surface, box, Detail), part).Inside;
    SculptedMesh inner = screen;
    // The copy needs both reversed normals, for its lighting, and reversed triangles, so that it
    // faces the other way.
    for (SculptedMesh::Vertex& vertex : inner.Vertices)
        vertex.Normal = -vertex.Normal;
    for (std::size_t i = 0; i < inner.Indices.size(); i += 3)
        std::swap(inner.Indices[i], inner.Indices[i + 1]);
    return std::move(screen.Add(inner));
}

SculptedMesh MakeSeat(const Vector3& point, const Color& color, Headrest headrest) {
    const Matrix4 leaning = PlacementMatrix({0, 0, -0.2f}, FromEuler(-10, 0, 0), Vector3(1));
    const bool isHigh = headrest == Headrest::With;
    // The back ends at twice this value minus 0.04. The high one reaches 0.6 and so meets the
    // headrest, which starts at 0.58.
    const float back = isHigh ? 0.32f : 0.25f;
    std::vector<Field> cushions{RoundedBox({0, -0.09f, 0.04f}, {0.23f, 0.08f, 0.24f}, 0.07f),
        Transformed(RoundedBox({0, back - 0.04f, 0}, {0.22f, back, 0.07f}, 0.065f), leaning)};
    if (isHigh)
        cushions.push_back(Transformed(RoundedBox({0, 0.66f, 0}, {0.12f, 0.08f, 0.05f}, 0.05f), leaning));
    const Field seat = Union(std::move(cushions), 0.03f);
    SculptedMesh mesh =
        Polygonize(seat, Bounds::Between({-0.3f, -0.25f, -0.5f}, {0.3f, 0.85f, 0.35f}), 0.04f);
    BakeOcclusion(mesh, seat);
    mesh.Paint([&](const SculptedMesh::Vertex& vertex) { return vertex.Color * color; });
    return Moved(std::move(mesh), PlacementMatrix(point, Quaternion(), Vector3(1)));
}

SculptedMesh MakeSteeringWheel(const Vector3& middle) {
    const Field wheel =
        Union({Torus(Vector3(0), 0.15f, 0.017f), Ellipsoid({0, -0.01f, 0}, {0.05f, 0.02f, 0.05f}),
                  Capsule({-0.15f, 0, 0}, 0.012f, {0.15f, 0, 0}, 0.012f),
                  Capsule({0, 0, 0}, 0.012f, {0, 0, -0.15f}, 0.012f),
                  Capsule({0, 0, 0}, 0.02f, {0, -0.24f, 0}, 0.02f)},
            0.01f);
    // The bars are only 0.024 thick, so this needs a much finer step than Detail. The bounds have
    // to enclose the column, which ends at -0.26.
    SculptedMesh mesh =
        Polygonize(wheel, Bounds::Between({-0.2f, -0.3f, -0.2f}, {0.2f, 0.05f, 0.2f}), 0.014f);
    mesh.Paint(Rubber);
    return Moved(std::move(mesh), PlacementMatrix(middle, FromEuler(-55, 0, 0), Vector3(1)));
}

}
