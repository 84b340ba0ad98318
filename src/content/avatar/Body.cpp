#include "content/avatar/Body.h"

#include "content/avatar/Face.h"

namespace Content::Avatar {

using namespace Engine;
using namespace Sculpting;

namespace {

// The colour of the underwear that is part of the body.
constexpr Color Underwear(0.93f, 0.91f, 0.87f);

// The right hand, hanging from its wrist with the palm towards the leg.
Field ModelHand() {
    const Field palm = Ellipsoid({0, -0.07f, 0.005f}, {0.036f, 0.068f, 0.058f});
    std::vector<Field> fingers;
    for (const float z : {-0.036f, -0.012f, 0.013f, 0.037f}) {
        const float length = 0.17f - std::abs(z - 0.006f) * 0.75f;
        fingers.push_back(Capsule({0, -0.1f, z}, 0.0175f, {-0.012f, -length, z * 1.05f}, 0.0155f));
    }
    const Field thumb = Capsule({-0.005f, -0.045f, 0.035f}, 0.021f, {-0.022f, -0.105f, 0.08f}, 0.0165f);
    return Union({palm, Union(std::move(fingers), 0.008f), thumb,
                     Capsule({0, 0.03f, 0}, 0.04f, {0, -0.04f, 0}, 0.034f)},
        0.028f);
}

Field ModelHead() {
    const Field skull = Union({Ellipsoid({0, 1.95f, -0.015f}, {0.305f, 0.29f, 0.285f}),
                                  Ellipsoid({0, 1.79f, 0.02f}, {0.28f, 0.19f, 0.24f}),
                                  Ellipsoid({0, 1.68f, 0.1f}, {0.12f, 0.08f, 0.11f})},
        0.12f);
    return Union(skull, Ellipsoid({0, 1.795f, 0.272f}, {0.034f, 0.024f, 0.028f}), 0.045f);
}

Field ModelEar() {
    return Subtract(Ellipsoid({0.305f, 1.84f, -0.02f}, {0.034f, 0.066f, 0.048f}),
        Ellipsoid({0.344f, 1.842f, 0.004f}, {0.018f, 0.042f, 0.028f}), 0.02f);
}

BodyShapes Model() {
    BodyShapes body;
    const auto at = [](Bone bone) { return BindPointOf(bone); };
    body.Trunk = Union({Ellipsoid({0, 1.3f, -0.005f}, {0.178f, 0.19f, 0.13f}),
                           Ellipsoid({0, 1.12f, 0.01f}, {0.175f, 0.2f, 0.14f}),
                           Ellipsoid({0, 0.97f, -0.004f}, {0.195f, 0.14f, 0.15f}),
                           Capsule({-0.11f, 1.405f, -0.01f}, 0.065f, {0.11f, 1.405f, -0.01f}, 0.065f)},
        0.1f);
    body.Neck = Capsule({0, 1.38f, -0.015f}, 0.09f, {0, 1.7f, -0.01f}, 0.075f);
    const Vector3 shoulder = at(Bone::RightArm);
    const Vector3 elbow = at(Bone::RightForearm);
    const Vector3 wrist = at(Bone::RightHand);
    body.Arms =
        Mirrored(Union(Capsule(shoulder, 0.072f, elbow, 0.056f), Capsule(elbow, 0.056f, wrist, 0.043f)));
    body.Hands = Mirrored(Transformed(ModelHand(), BindPoseOf(Bone::RightHand)));
    const Vector3 hip = at(Bone::RightThigh);
    const Vector3 knee = at(Bone::RightShin);
    const Vector3 ankle = at(Bone::RightFoot);
    body.Legs =
        Mirrored(Union(Union(Capsule(hip, 0.112f, knee, 0.077f), Capsule(knee, 0.077f, ankle, 0.052f)),
            Ellipsoid(Lerp(knee, ankle, 0.3f) + Vector3(0, 0, -0.02f), {0.066f, 0.13f, 0.066f}), 0.03f));
    const Vector3 sole(ankle.x, ModelGround, ankle.z);
    body.Feet =
        Mirrored(Intersect(Union({Ellipsoid(sole + Vector3(0, 0.05f, 0.03f), {0.062f, 0.06f, 0.09f}),
                                     Ellipsoid(sole + Vector3(0.012f, 0.032f, 0.13f), {0.07f, 0.05f, 0.1f})},
                               0.05f),
            HalfSpace({0, ModelGround + 0.002f, 0}, {0, -1, 0}), 0.02f));
    body.Head = ModelHead();
    body.Whole =
        Union(Union(Union(Union(body.Trunk, body.Neck, 0.06f), Union(body.Arms, body.Hands, 0.02f), 0.07f),
                  Union(body.Legs, body.Feet, 0.04f), 0.05f),
            body.Head, 0.03f);
    return body;
}

SculptedMesh AsSkin(SculptedMesh mesh) {
    BakeOcclusion(mesh, Body().Whole);
    for (SculptedMesh::Vertex& vertex : mesh.Vertices)
        vertex.Skin = 1;
    return mesh;
}

SculptedMesh ModelHeadSkin() {
    SculptedMesh head = AsSkin(
        Polygonize(Body().Whole, Bounds::Between({-0.34f, 1.47f, -0.34f}, {0.34f, 2.28f, 0.36f}), 0.026f));
    head.Paint([](const SculptedMesh::Vertex& vertex) {
        const Vector3 place(std::abs(vertex.Position.x), vertex.Position.y, vertex.Position.z);
        const float rosy = SmoothStep(0.105f, 0.02f, Distance(place, {0.185f, 1.765f, 0.2f})) +
                           0.6f * SmoothStep(0.06f, 0.01f, Distance(place, {0, 1.79f, 0.3f}));
        return vertex.Color * Lerp(Color::White, Color(1, 0.85f, 0.81f), rosy);
    });
    const SculptedMesh ear =
        AsSkin(Polygonize(ModelEar(), Bounds::Between({0.27f, 1.75f, -0.1f}, {0.36f, 1.93f, 0.05f}), 0.014f));
    return std::move(head.Add(WithMirrorImage(ear)).Add(ModelFace()));
}

SculptedMesh ModelHands() {
    const Vector3 wrist = BindPointOf(Bone::RightHand);
    const Bounds box =
        Bounds::Between(wrist + Vector3(-0.1f, -0.2f, -0.09f), wrist + Vector3(0.2f, 0.1f, 0.13f));
    const SculptedMesh hand = Polygonize(Body().Whole, box, 0.012f, 0.0014f);
    return AsSkin(WithMirrorImage(
        CutAway(hand, [](const Vector3& point) { return DistanceAlongArm(point) - ForearmEnd - 0.03f; })));
}

}

const BodyShapes& Body() {
    static const BodyShapes body = Model();
    return body;
}

AvatarAssembly::Race MakeAdam() {
    AvatarAssembly::Race race;
    race.Body.push_back(MakePiece(ModelHeadSkin()));
    race.Body.push_back(MakePiece(ModelHands()));

    SculptedMesh rest = AsSkin(Polygonize(
        Body().Whole, Bounds::Between({-0.56f, ModelGround - 0.05f, -0.24f}, {0.56f, 1.54f, 0.24f}), 0.036f));
    const auto take = [&rest](const Field& field) {
        Halves halves = Cut(rest, field);
        rest = std::move(halves.Outside);
        return std::move(halves.Inside);
    };
    const auto add = [&race](const SculptedMesh& mesh, const char* region) {
        race.Body.push_back(MakePiece(mesh, region));
    };
    const auto upTo = [](float height) { return HalfSpace({0, height, 0}, Axis::Up); };
    const auto armUpTo = [](float length) {
        return [length](const Vector3& point) { return DistanceAlongArm(point) - length; };
    };
    const Halves arms = Cut(take(ArmRegion), armUpTo(UpperArmEnd));
    add(arms.Inside, Region::UpperArms);
    // The forearms overlap the hands, which begin a little before ForearmEnd.
    add(Cut(arms.Outside, armUpTo(ForearmEnd + 0.08f)).Inside, Region::Forearms);
    add(take(upTo(ShinStart)), Region::Feet);
    add(take(upTo(ThighStart)), Region::Shins);
    add(take(upTo(HipStart)), Region::Thighs);
    const auto dress = [](SculptedMesh mesh) {
        for (SculptedMesh::Vertex& vertex : mesh.Vertices) {
            vertex.Color = vertex.Color * Underwear;
            vertex.Skin = 0;
        }
        return mesh;
    };
    add(dress(take(upTo(TrunkStart))), Region::Hips);
    add(dress(take(upTo(1.36f))), Region::Trunk);
    add(CutAway(rest, HalfSpace({0, 1.51f, 0}, {0, -1, 0})), "");

    for (std::size_t i = 0; i < BoneCount; ++i) {
        const auto bone = static_cast<Bone>(i);
        race.Bones.push_back({std::string(NameOf(bone)), {RestPointOf(bone)}});
    }
    return race;
}

AvatarAssembly::Race MakePip() {
    AvatarAssembly::Race race = MakeAdam();
    const auto rest = [&race](Bone bone) -> Skeleton::Place& { return race.Bones[Number(bone)].Rest; };
    rest(Bone::LeftThigh).Scale = rest(Bone::RightThigh).Scale = Vector3(PipLegs);
    Skeleton::Place& hips = rest(Bone::Hips);
    hips.Position.y -= (hips.Position.y + RestPointOf(Bone::LeftThigh).y) * (1 - PipLegs);
    rest(Bone::Head).Scale = Vector3(1.1f);
    return race;
}

AvatarAssembly::Piece MakePiece(const SculptedMesh& mesh, std::string region) {
    AvatarAssembly::Piece piece;
    for (const SculptedMesh::Vertex& vertex : mesh.Vertices) {
        piece.Positions.push_back(vertex.Position);
        piece.Normals.push_back(vertex.Normal);
        piece.Coordinates.emplace_back(vertex.Skin, vertex.Hair);
        piece.Colors.emplace_back(vertex.Color);
        piece.Weights.push_back(vertex.Weights == BoneWeight() ? WeightsAt(vertex.Position) : vertex.Weights);
    }
    piece.Indices = mesh.Indices;
    for (std::size_t i = 0; i < BoneCount; ++i) {
        const auto bone = static_cast<Bone>(i);
        piece.Bones.emplace_back(NameOf(bone));
        piece.BindPoses.push_back(glm::inverse(BindPoseOf(bone)));
    }
    piece.Region = std::move(region);
    return piece;
}

}
