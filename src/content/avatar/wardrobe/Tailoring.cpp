#include "content/avatar/wardrobe/Tailoring.h"

#include "content/avatar/Anatomy.h"

namespace Content::Avatar {

using namespace Engine;
using namespace Sculpting;

SculptedMesh Sew(const Field& shape, const Field& extent, const Bounds& box, const Color& color, float size) {
    SculptedMesh mesh = Cut(Polygonize(shape, box, size), extent).Inside;
    BakeOcclusion(mesh, Union(Intersect(shape, extent), Body().Whole));
    mesh.Paint([&](const SculptedMesh::Vertex& vertex) { return vertex.Color * color; });
    return Hemmed(std::move(mesh), HemThickness);
}

SculptedMesh Lined(const SculptedMesh& garment, const Field& extent) {
    constexpr float Thickness = 0.006f;
    SculptedMesh lining = extent ? Cut(garment, extent).Inside : garment;
    for (SculptedMesh::Vertex& vertex : lining.Vertices) {
        vertex.Position -= vertex.Normal * Thickness;
        vertex.Normal = -vertex.Normal;
        vertex.Color = vertex.Color * Color(0.6f, 0.6f, 0.6f);
    }
    for (std::size_t i = 0; i < lining.Indices.size(); i += 3)
        std::swap(lining.Indices[i], lining.Indices[i + 1]);
    SculptedMesh lined = garment;
    return lined.Add(lining);
}

SculptedMesh Hanging(SculptedMesh garment) {
    const float hip = BindPointOf(Bone::LeftThigh).y;
    for (SculptedMesh::Vertex& vertex : garment.Vertices) {
        const Vector3& point = vertex.Position;
        if (point.y > hip + 0.05f)
            continue;
        const float legs = SmoothStep(hip + 0.07f, hip - 0.11f, point.y);
        const float right = SmoothStep(-0.16f, 0.16f, point.x);
        const auto number = [](Bone bone) { return static_cast<std::uint16_t>(Number(bone)); };
        vertex.Weights = {{number(Bone::Hips), number(Bone::LeftThigh), number(Bone::RightThigh)},
            {1 - legs, legs * (1 - right), legs * right}};
    }
    return garment;
}

SculptedMesh Sew(const Shirt& shirt, const Color& color) {
    const BodyShapes& body = Body();
    const Field torso = Union(body.Trunk, body.Legs, 0.05f);
    const auto middle = [&torso, shirt](const Vector3& point) {
        return torso(point) - shirt.Thickness - shirt.HemWidth * SmoothStep(1.25f, shirt.Hem, point.y);
    };
    const auto arms = [&body, shirt](const Vector3& point) {
        return body.Arms(point) - shirt.Thickness * 0.85f -
               shirt.SleeveWidth * SmoothStep(0, shirt.Sleeves, DistanceAlongArm(point));
    };
    // The neckline is lower in front.
    const Field neck = Capsule({0, 1.455f, 0.03f}, shirt.Neckline, {0, 1.8f, -0.03f}, shirt.Neckline);
    const auto extent = [&neck, shirt](const Vector3& point) {
        const float sleeve = ArmRegion(point) < 0 ? DistanceAlongArm(point) - shirt.Sleeves : -1.0f;
        return std::max({shirt.Hem - point.y, sleeve, -neck(point)});
    };
    const float reach = 0.3f + std::max(shirt.Sleeves, 0.0f) * 0.66f + shirt.SleeveWidth;
    const Bounds box = Bounds::Between(
        {-reach, std::min(shirt.Hem - 0.08f, 1.28f - shirt.Sleeves), -0.29f}, {reach, 1.6f, 0.29f});
    return Sew(Union(middle, arms, 0.06f), extent, box, color);
}

std::vector<std::string> HiddenBy(const Shirt& shirt) {
    std::vector<std::string> hidden{Region::Trunk};
    if (shirt.Sleeves > UpperArmEnd + 0.03f)
        hidden.emplace_back(Region::UpperArms);
    if (shirt.Sleeves > ForearmEnd + 0.03f)
        hidden.emplace_back(Region::Forearms);
    return hidden;
}

SculptedMesh Sew(const Trousers& trousers, const Color& color) {
    const BodyShapes& body = Body();
    // Trousers are thin at the waist, so that shirts lie over them.
    const auto thicknessAt = [trousers](float height) {
        return Lerp(trousers.Thickness, 0.01f, SmoothStep(0.8f, 0.92f, height)) +
               trousers.HemWidth * SmoothStep(0.85f, trousers.Hem, height);
    };
    const Field whole = Union(body.Trunk, body.Legs, 0.05f);
    const auto shape = [&](const Vector3& point) { return whole(point) - thicknessAt(point.y); };
    const Bounds box =
        Bounds::Between({-0.4f, trousers.Hem - 0.1f, -0.28f}, {0.4f, trousers.Waist + 0.1f, 0.28f});
    return Sew(shape, HeightSlice(trousers.Hem, trousers.Waist), box, color);
}

std::vector<std::string> HiddenBy(const Trousers& trousers) {
    std::vector<std::string> hidden{Region::Hips};
    if (trousers.Hem < ThighStart - 0.03f)
        hidden.emplace_back(Region::Thighs);
    if (trousers.Hem < ShinStart - 0.03f)
        hidden.emplace_back(Region::Shins);
    return hidden;
}

Field HeightSlice(float low, float high) {
    return [=](const Vector3& point) { return std::max(low - point.y, point.y - high); };
}

}
