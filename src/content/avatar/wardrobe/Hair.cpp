#include "content/avatar/wardrobe/Clothes.h"
#include "content/avatar/wardrobe/Tailoring.h"
#include "engine/values/Random.h"

namespace Content::Avatar {

using namespace Engine;
using namespace Sculpting;
using AvatarAssembly::Recipe;

namespace {

constexpr Vector3 HeadCenter(0, 1.93f, -0.015f);

// The point on the head's surface in a direction, raised by `lift`. Heading 0 looks to the front and 90 to
// the figure's right; `up` goes from -90 to 90.
Vector3 OnHead(float heading, float up, float lift) {
    const Vector3 way = AngleAxis(heading, Axis::Up) * AngleAxis(-up, Axis::Right) * Axis::Forward;
    Vector3 point = HeadCenter;
    const Field& head = Body().Head;
    for (int i = 0; i < 20; ++i)
        point -= way * head(point) * 0.9f;
    return point + way * lift;
}

// A lock of hair along the head, between two elevations at a heading, in degrees.
struct Lock {
    float Heading;
    float From;
    float To;
    float Width = 0.07f;
    // Distance of the tip from the head, and the angle by which it is turned aside.
    float Lift = 0.02f;
    float Turn = 0;
};

Field Model(const Lock& lock) {
    constexpr int Parts = 4;
    std::vector<Field> parts;
    const auto at = [&](int part) {
        const float share = static_cast<float>(part) / Parts;
        return OnHead(lock.Heading + lock.Turn * share * share, Lerp(lock.From, lock.To, share),
            Lerp(0.0f, lock.Lift, share * share));
    };
    const auto widthAt = [&](int part) {
        const float share = static_cast<float>(part) / Parts;
        return lock.Width * (1 - 0.75f * share * share * share);
    };
    for (int part = 0; part < Parts; ++part)
        parts.push_back(Capsule(at(part), widthAt(part), at(part + 1), widthAt(part + 1)));
    return Union(std::move(parts));
}

// Hair that covers the head like a cap, down to these heights in front, at the sides and behind.
Field Cap(float thickness, float front, float side, float back) {
    const Field& head = Body().Head;
    return Intersect(
        Offset(head, thickness),
        [=](const Vector3& point) {
            const float ahead = point.z / 0.28f;
            const float edge = ahead > 0 ? Lerp(side, front, SmoothStep(0, 0.75f, ahead))
                                         : Lerp(side, back, SmoothStep(0, 0.7f, -ahead));
            return (edge - point.y) * 0.8f;
        },
        0.03f);
}

constexpr Bounds WholeHead = {{0, 1.95f, -0.02f}, {0.46f, 0.5f, 0.46f}};

// The half space above a plane that is higher in front, like the rims of hats.
Field AboveHatLine(float height) {
    return HalfSpace({0, height, 0}, Normalized(Vector3(0, -1, 0.42f)));
}

// The hair that hats cover. At the forehead it reaches below the rim: of a fringe, only loose tips would be
// seen there.
Field UnderHat() {
    return [line = AboveHatLine(2.0f)](
               const Vector3& point) { return line(point) - 0.12f * SmoothStep(0.17f, 0.25f, point.z); };
}

// Hair that lies flat along a hat's rim, so that it doesn't poke through the hat.
Field FlatUnderRim(const Field& hair) {
    return Intersect(
        hair,
        [line = AboveHatLine(1.975f), &head = Body().Head](const Vector3& point) {
            return (head(point) - 0.068f) * 0.4f - std::max(std::abs(line(point)) - 0.035f, 0.0f);
        },
        0.01f);
}

Recipe MakeHair(const Field& shape, const Bounds& box = WholeHead, float size = 0.026f) {
    const Field hair = FlatUnderRim(shape);
    SculptedMesh mesh = Polygonize(hair, box, size, 0.002f);
    BakeOcclusion(mesh, Union(hair, Body().Whole), 0.1f, 0.75f);
    for (SculptedMesh::Vertex& vertex : mesh.Vertices) {
        vertex.Hair = 1;
        // Hair is lighter towards the top.
        const float light = Lerp(0.92f, 1.12f, SmoothStep(1.8f, 2.25f, vertex.Position.y));
        vertex.Color = vertex.Color * Color(light, light, light);
        vertex.Weights = WeightedTo(Bone::Head);
    }
    Halves halves = Cut(mesh, UnderHat());
    return {{MakePiece(halves.Inside, Region::Crown), MakePiece(halves.Outside)}};
}

Recipe MakeTousled() {
    std::vector<Field> locks{Cap(0.035f, 2.08f, 1.93f, 1.76f)};
    Random random(3);
    for (int i = 0; i < 9; ++i) {
        const float heading = -64 + static_cast<float>(i) * 15;
        locks.push_back(Model({heading, 78, 30 - std::abs(heading - 10) * 0.1f + random.Range(-4.0f, 4.0f),
            0.062f, 0.035f, 26}));
    }
    for (int i = 0; i < 11; ++i) {
        const float heading = 84 + static_cast<float>(i) * 19;
        locks.push_back(
            Model({heading, 74, -6 + random.Range(-8.0f, 6.0f), 0.075f, 0.04f, random.Range(-14.0f, 14.0f)}));
    }
    return MakeHair(Union(std::move(locks), 0.022f));
}

Recipe MakeBob() {
    std::vector<Field> locks{Cap(0.045f, 2.04f, 1.66f, 1.62f)};
    for (int i = 0; i < 8; ++i)
        locks.push_back(Model({-49 + static_cast<float>(i) * 14, 80, 17, 0.06f, 0.022f, 0}));
    for (int i = 0; i < 13; ++i)
        locks.push_back(Model({70 + static_cast<float>(i) * 18.4f, 76, -44, 0.082f, 0.05f, 0}));
    return MakeHair(Union(std::move(locks), 0.024f));
}

Recipe MakeCurls() {
    std::vector<Field> curls{Cap(0.05f, 2.06f, 1.88f, 1.74f)};
    Random random(5);
    constexpr int Count = 74;
    const Field brim = UnderHat();
    for (int i = 0; i < Count; ++i) {
        // A golden-angle spiral spreads the curls evenly, from the top down.
        const float height = 1 - 1.42f * (static_cast<float>(i) + 0.5f) / Count;
        const float heading = static_cast<float>(i) * 137.5f;
        const float up = std::asin(height) * RadiansToDegrees;
        const float ahead = std::cos(heading * DegreesToRadians);
        if (up < Lerp(-24, 27, SmoothStep(-0.1f, 0.6f, ahead)))
            continue;
        // Near a hat's rim the curls lie flat, so that the hat covers those that it cuts through.
        const bool isUnderBrim = std::abs(brim(OnHead(heading, up, 0.045f))) < 0.15f;
        curls.push_back(
            Sphere(OnHead(heading, up, isUnderBrim ? -0.01f : 0.045f), random.Range(0.068f, 0.088f)));
    }
    // The outermost curls at the sides reach beyond the box of the other hair.
    return MakeHair(Mirrored(Union(std::move(curls), 0.018f)), {{0, 1.95f, -0.02f}, Vector3(0.5f)});
}

Recipe MakeBuns() {
    std::vector<Field> locks{
        Cap(0.04f, 2.06f, 1.86f, 1.72f), Mirrored(Sphere({0.2f, 2.24f, -0.06f}, 0.115f))};
    for (int i = 0; i < 8; ++i)
        locks.push_back(Model({-52 + static_cast<float>(i) * 15, 80, 22, 0.058f, 0.022f, 0}));
    return MakeHair(Union(std::move(locks), 0.02f));
}

Recipe MakeQuiff() {
    std::vector<Field> locks{Cap(0.03f, 2.1f, 1.92f, 1.78f)};
    for (int i = 0; i < 6; ++i) {
        const float side = static_cast<float>(i) - 2.5f;
        locks.push_back(
            Capsule({side * 0.055f, 2.19f, 0.16f}, 0.06f, {side * 0.075f + 0.03f, 2.33f, 0.2f}, 0.05f));
        locks.push_back(Capsule({side * 0.055f, 2.22f, 0.0f}, 0.07f, {side * 0.06f, 2.3f, 0.1f}, 0.06f));
    }
    return MakeHair(Union(std::move(locks), 0.022f));
}

Recipe MakePonytail() {
    // The tail begins below the rims of hats.
    std::vector<Field> locks{Cap(0.036f, 2.07f, 1.88f, 1.74f), Sphere({0, 1.76f, -0.3f}, 0.05f),
        Capsule({0, 1.74f, -0.34f}, 0.055f, {0, 1.63f, -0.41f}, 0.085f),
        Capsule({0, 1.63f, -0.41f}, 0.085f, {0, 1.41f, -0.38f}, 0.03f)};
    for (int i = 0; i < 7; ++i)
        locks.push_back(Model({-46 + static_cast<float>(i) * 15, 80, 24, 0.058f, 0.024f, 18}));
    return MakeHair(
        Union(std::move(locks), 0.02f), Bounds::Between({-0.46f, 1.36f, -0.58f}, {0.46f, 2.45f, 0.42f}));
}

}

void AddHair(AvatarAssembly::Wardrobe& wardrobe) {
    wardrobe.AddRecipe("Tousled", MakeTousled);
    wardrobe.AddRecipe("Bob", MakeBob);
    wardrobe.AddRecipe("Curls", MakeCurls);
    wardrobe.AddRecipe("Buns", MakeBuns);
    wardrobe.AddRecipe("Quiff", MakeQuiff);
    wardrobe.AddRecipe("Ponytail", MakePonytail);
}

}
