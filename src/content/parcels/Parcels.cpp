#include "content/parcels/Parcels.h"

#include "activities/delivery/DeliveryActivity.h"
#include "avatar/screens/EditAvatarMovementProvider.h"
#include "content/avatar/View.h"
#include "content/building/Furniture.h"
#include "content/building/Walls.h"
#include "content/items/HoldableItems.h"
#include "content/parcels/Lighthouse.h"
#include "content/parcels/Places.h"
#include "content/parcels/Rounds.h"
#include "content/toolkit/Commands.h"
#include "content/toolkit/Look.h"
#include "content/town/SquareHouses.h"
#include "engine/graphics/BuiltInShaders.h"
#include "engine/graphics/Shell.h"
#include "engine/ui/Tween.h"
#include "engine/ui/WorldText.h"
#include "physics/BoxCollider.h"
#include "ui/localization/LocalizeText.h"

namespace Content::Parcels {

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using namespace Quenlow::Zimbary::Gameplay::Delivery;
using namespace Tone;
using Entities::Behaviours::EntityBehaviour;

namespace {

constexpr Color32 Uniform(58, 96, 148);
constexpr Color32 Yellow(238, 190, 82);

EntityBehaviour& MakeEntity(SceneNode& node, const char* id) {
    auto& entity = node.Add<EntityBehaviour>();
    entity._id = id;
    entity._manualRegister = true;
    return entity;
}

// Adds a trigger that only the player's body enters: taps ignore it.
void AddZone(SceneNode& node, const Vector3& size) {
    node.SetLayer(UntouchableLayer);
    auto& zone = node.Add<BoxCollider>();
    zone.SetTrigger(true);
    zone.SetCenter({0, size.y / 2, 0});
    zone.SetSize(size);
}

// --- Rings of light ---

// The mesh of an open cylinder that fades out softly towards its top, and below towards the ground.
Ref<Mesh> MakeLight() {
    constexpr int Sides = 40;
    // Heights with their opacities.
    constexpr std::array<std::pair<float, std::uint8_t>, 5> Rows{
        {{0, 0}, {0.06f, 118}, {0.3f, 62}, {0.6f, 20}, {1, 0}}};
    std::vector<Vector3> positions;
    std::vector<Color32> colors;
    Mesh::Indices indices;
    for (int i = 0; i <= Sides; ++i) {
        const float angle = 2 * std::numbers::pi_v<float> * static_cast<float>(i) / Sides;
        for (const auto& [height, opacity] : Rows) {
            positions.emplace_back(std::sin(angle), height, std::cos(angle));
            colors.emplace_back(255, 255, 255, opacity);
        }
    }
    constexpr auto Next = static_cast<std::uint32_t>(Rows.size());
    for (std::uint32_t side = 0; side < Sides; ++side) {
        for (std::uint32_t row = 0; row + 1 < Next; ++row) {
            const std::uint32_t first = side * Next + row;
            // Triangles in both directions, visible from inside and outside.
            for (const std::uint32_t corner :
                {0u, 1u, Next, Next, 1u, Next + 1, 0u, Next, 1u, Next, Next + 1, 1u})
                indices.push_back(first + corner);
        }
    }
    const std::size_t count = positions.size();
    const auto mesh = Make<Mesh>(std::move(positions), std::vector<Vector3>(count, Axis::Up),
        std::vector<Vector2>(count), std::move(indices));
    mesh->SetColors(std::move(colors));
    return mesh;
}

struct Glow {
    const Ref<Mesh> Wall = MakeLight();
    const Ref<Material> Gold = Make<Material>(Part<BuiltInShaders>().Unlit());

    Glow() {
        Gold->SetMainColor(Color32(255, 206, 92));
        Gold->SetBlending(Blending::Transparent);
    }
};

// Adds a ring of light that marks a place. It rises and sinks, and hides nothing that stands in it.
void AddRing(SceneNode& spot) {
    const Glow& glow = Part<Glow>();
    SceneNode& wall = spot.AddChild("Light");
    wall.Transform().SetLocalPosition({0, 0.06f, 0});
    auto& renderer = wall.Add<MeshRenderer>();
    renderer.SetMesh(glow.Wall);
    renderer.SetSharedMaterial(glow.Gold);
    renderer.SetCastsShadows(false);
    auto& breath = wall.Add<ScaleTween>();
    breath._from = Vector3(1, 0.5f, 1);
    breath._to = Vector3(1, 1.25f, 1);
    breath._duration = 1.1f;
    breath._easing = Easing::InOutSine;
    breath._loops = -1;
    breath._alternates = true;
    breath._playsWhenEnabled = true;
}

Handle<DeliverySpot> AddDoor(SceneNode& parcels, const Door& door) {
    SceneNode& node = parcels.AddChild(door.Id);
    node.Transform().SetLocalPosition(door.Position);
    AddZone(node, {1.7f, 2, 1.7f});
    AddRing(node);
    auto& spot = node.Add<DeliverySpot>();
    spot._buildingType = door.Building;
    spot._entity = MakeEntity(node, door.Id);
    return spot;
}

void AddSign(SceneNode& parcels, const Sign& sign) {
    SceneNode& node = parcels.AddChild(sign.TextKey);
    node.Transform().SetLocalPosition(sign.Position);
    node.Transform().SetLocalEuler({0, sign.Degrees, 0});
    // It vanishes together with its house.
    node.Add<StandingThing>()._foot = PlaceOfSquareHouse(sign.Degrees);
    Building board(node);
    Site(board)
        .Box(Yellow, {-1.06f, -0.26f, -0.05f}, {1.06f, 0.26f, 0.12f}, 0.03f)
        .Box(Uniform, {-1.01f, -0.21f, -0.07f}, {1.01f, 0.21f, 0.1f}, 0.02f);
    board.Finish();
    auto& text = node.AddChild("Text").Add<WorldText>();
    text.Transform().SetLocalPosition({0, 0, -0.085f});
    text.SetSize({2, 0.4f});
    text.SetFontSize(0.3f);
    text.SetBold(true);
    text.SetColor(Color32(White));
    text.SetAlignment(Alignment::MiddleCenter);
    text.Node().Add<Quenlow::Zimbary::Localization::LocalizeWorldText>()._localizationFields = {
        {text, {sign.TextKey, ""}, {}}};
}

// --- The postwoman ---

void AddFigure(SceneNode& postwoman) {
    constexpr Color32 Skin(214, 158, 122);
    constexpr Color32 Hair(72, 46, 40);
    SceneNode& figure = postwoman.AddChild("Figure");
    figure.Transform().SetLocalPosition({0.1f, 0, -0.5f});
    figure.Transform().SetLocalEuler({0, 180, 0});
    figure.Add<Quenlow::Zimbary::Gameplay::Avatar::Screens::EditAvatarMovementProvider>();
    SceneNode& view = figure.AddChild("View");
    auto& character = Content::Avatar::BuildView(view, figure, figure);
    character.ChangeDna({0, Skin, Hair});
    Content::Avatar::Dress(*view.GetInChildren<AvatarAssembly::AssembledAvatar>(Inactive::Included),
        {Skin, Hair,
            {{"Hair", "Ponytail"}, {"Hat", "Cap"}, {"Top", "Vest"}, {"Legs", "Jeans"},
                {"Shoes", "Sneakers"}}});
}

void AddEnvelope(const Site& site) {
    site.Box(White, {-0.14f, 0, -0.008f}, {0.14f, 0.19f, 0.008f}, 0.004f)
        .Box(Terracotta, {0.07f, 0.12f, -0.012f}, {0.12f, 0.17f, 0}, 0.002f);
}

void AddParcel(const Site& site, const Vector3& size, int number) {
    const Vector3 half(size.x / 2, size.y, size.z / 2);
    site.Box(Varied({206, 164, 118}, number, 0.1f), {-half.x, 0, -half.z}, half, 0.015f)
        .Box(number % 2 == 0 ? Terracotta : Uniform, {-0.025f, -0.002f, -half.z - 0.004f},
            {0.025f, half.y + 0.004f, half.z + 0.004f}, 0.003f);
}

// A cart with two large wheels, a box full of post, and a push bar.
void AddCart(const Site& site) {
    constexpr float Side = 0.5f;
    constexpr float End = 0.72f;
    site.Box(Yellow, {-End, 0.42f, -Side}, {End, 1, -Side + 0.06f}, 0.02f)
        .Box(Yellow, {-End, 0.42f, Side - 0.06f}, {End, 1, Side}, 0.02f)
        .Box(Yellow, {-End, 0.42f, -Side}, {-End + 0.06f, 1, Side}, 0.02f)
        .Box(Yellow, {End - 0.06f, 0.42f, -Side}, {End, 1, Side}, 0.02f)
        .Box(Walnut, {-End - 0.01f, 0.4f, -Side - 0.01f}, {End + 0.01f, 0.5f, Side + 0.01f}, 0.01f)
        .Box(Uniform, {-End - 0.02f, 0.95f, -Side - 0.02f}, {End + 0.02f, 1.02f, -Side + 0.08f}, 0.015f)
        .Box(Uniform, {-End - 0.02f, 0.95f, Side - 0.08f}, {End + 0.02f, 1.02f, Side + 0.02f}, 0.015f)
        .Solid({-End, 0, -Side}, {End, 1.1f, Side});
    // A letter as the emblem of the post.
    const Site sign = site.At({0, 0.58f, -Side - 0.02f});
    sign.Box(White, {-0.24f, 0, -0.012f}, {0.24f, 0.28f, 0.02f}, 0.01f);
    for (const float way : {-1.0f, 1.0f})
        sign.At({way * 0.115f, 0.2f, -0.016f})
            .Tilted({0, 0, way * 32})
            .Box(Uniform, {-0.135f, -0.011f, -0.008f}, {0.135f, 0.011f, 0.008f}, 0.002f);
    for (const float side : {-1.0f, 1.0f}) {
        const Site wheel = site.At({0.1f, 0.4f, side * (Side + 0.09f)}).Tilted({90, 0, 0});
        wheel.Lathe(Coal,
            {{0.4f, 0.035f}, {0.4f, 0.035f}, {0.4f, -0.035f}, {0.4f, -0.035f}, {0.34f, -0.035f},
                {0.34f, -0.035f}, {0.34f, 0.035f}, {0.34f, 0.035f}, {0.4f, 0.035f}},
            26);
        for (int spoke = 0; spoke < 4; ++spoke)
            wheel.At({0, 0, 0}, 45 * static_cast<float>(spoke))
                .Box(Oak, {-0.35f, -0.015f, -0.018f}, {0.35f, 0.015f, 0.018f}, 0.005f);
        wheel.Cylinder(Uniform, 0.07f, -0.05f, 0.05f, 0.01f, 12);
        site.Tilted({0, 0, 0}).Hexahedron(Oak,
            {Vector3(-End - 0.7f, 0.98f, side * 0.36f - 0.025f), {-End, 0.6f, side * 0.36f - 0.025f},
                {-End - 0.7f, 1.03f, side * 0.36f - 0.025f}, {-End, 0.66f, side * 0.36f - 0.025f},
                {-End - 0.7f, 0.98f, side * 0.36f + 0.025f}, {-End, 0.6f, side * 0.36f + 0.025f},
                {-End - 0.7f, 1.03f, side * 0.36f + 0.025f}, {-End, 0.66f, side * 0.36f + 0.025f}},
            0.01f);
    }
    site.Box(Oak, {-End - 0.73f, 0.97f, -0.42f}, {-End - 0.67f, 1.04f, 0.42f}, 0.02f);
    site.Box(Oak, {-End + 0.06f, 0, -0.03f}, {-End + 0.12f, 0.42f, 0.03f}, 0.01f);
    AddParcel(site.At({0.36f, 0.72f, 0.12f}, 8), {0.5f, 0.46f, 0.44f}, 0);
    AddParcel(site.At({-0.16f, 0.7f, 0.16f}, -14), {0.4f, 0.36f, 0.36f}, 1);
    AddParcel(site.At({0.34f, 1.18f, 0.1f}, -20), {0.3f, 0.2f, 0.26f}, 3);
    for (int i = 0; i < 9; ++i) {
        const auto number = static_cast<float>(i);
        AddEnvelope(site.At({-0.5f + 0.09f * number, 0.9f, -0.28f + 0.05f * std::sin(number * 2.2f)}, 90)
                .Tilted({4 * std::sin(number * 1.7f), 0, 6 * std::cos(number * 2.9f)}));
    }
}

GatheringSpot& AddNewspapers(SceneNode& postwoman) {
    SceneNode& node = postwoman.AddChild("Newspapers");
    node.Transform().SetLocalPosition({-2.6f, 0, -0.5f});
    node.SetActive(false);
    Building pile(node);
    const Site site(pile);
    for (const auto& [x, z, count] : {std::tuple(-0.28f, 0.0f, 9), {0.3f, 0.06f, 6}}) {
        for (int i = 0; i < count; ++i) {
            const float turn = 5 * std::sin(static_cast<float>(i) * 2.6f + x);
            const Site paper = site.At({x, 0.045f * static_cast<float>(i), z}, turn);
            paper.Box(Varied({240, 236, 226}, i, 0.04f), {-0.24f, 0, -0.17f}, {0.24f, 0.04f, 0.17f}, 0.012f);
            if (i + 1 < count)
                continue;
            paper.Box(Coal, {-0.2f, 0.03f, 0.08f}, {0.2f, 0.043f, 0.13f}, 0.002f)
                .Box(Stone, {-0.2f, 0.03f, -0.13f}, {-0.02f, 0.043f, 0.05f}, 0.002f);
            for (int line = 0; line < 4; ++line) {
                const float z2 = -0.12f + 0.045f * static_cast<float>(line);
                paper.Box({150, 146, 142}, {0.02f, 0.03f, z2}, {0.2f, 0.042f, z2 + 0.02f}, 0.002f);
            }
        }
        site.At({x, 0, z}).Box(Terracotta, {-0.02f, 0, -0.18f},
            {0.02f, 0.045f * static_cast<float>(count) + 0.004f, 0.18f}, 0.003f);
    }
    pile.Finish();
    AddRing(node);
    auto& collider = node.Add<BoxCollider>();
    collider.SetTrigger(true);
    collider.SetCenter({0, 0.25f, 0});
    collider.SetSize({1.2f, 0.5f, 0.6f});
    auto& spot = node.Add<GatheringSpot>();
    spot._gatherCommand = Ref(&AssetOf(BuildTakeCommand));
    spot._item = Ref(&AssetOf(BuildNewspapers));
    return spot;
}

// Adds the zone around the postwoman. While the player is in it, a tap on her or her cart offers a round.
DeliveryStart& AddStart(SceneNode& postwoman) {
    SceneNode& node = postwoman.AddChild("Zone");
    AddZone(node, {18, 2.4f, 18});
    SceneNode& talk = node.AddChild("Talk");
    // Unlike the zone, this object takes taps.
    talk.SetLayer(0);
    auto& collider = talk.Add<BoxCollider>();
    collider.SetTrigger(true);
    collider.SetCenter({0.4f, 0.95f, -0.1f});
    collider.SetSize({2.6f, 1.9f, 1.5f});
    auto& button = talk.Add<StartQuestButton>();
    button._startCommand = Ref(&AssetOf(BuildRoundCommand));
    auto& start = node.Add<DeliveryStart>();
    start._button = button;
    return start;
}

}

void BuildParcels(SceneNode& parcels) {
    SceneNode& lighthouse = parcels.AddChild("Lighthouse");
    lighthouse.Transform().SetLocalPosition(LighthousePosition);
    lighthouse.Transform().SetLocalEuler({0, LighthouseDegrees, 0});
    BuildLighthouse(lighthouse);

    for (const Sign& sign : Signs)
        AddSign(parcels, sign);

    SceneNode& postwoman = parcels.AddChild("Postwoman");
    postwoman.Transform().SetLocalPosition(PostwomanPosition);
    postwoman.Transform().SetLocalEuler({0, PostwomanDegrees, 0});
    Building things(postwoman);
    AddCart(Site(things).At({1.1f, 0, 0.3f}, 12));
    Site(things).Solid({-0.25f, 0, -0.75f}, {0.45f, 1.8f, -0.25f});
    things.Finish();
    AddFigure(postwoman);

    auto& activity = postwoman.Add<DeliveryActivity>();
    activity._questGiverEntity = MakeEntity(postwoman, "parcels-postwoman");
    activity._availableDeliveries = {
        AssetOf(BuildLettersRound), AssetOf(BuildIceCreamRound), AssetOf(BuildNewspapersRound)};
    activity._start = AddStart(postwoman);
    activity._gathering = {AddNewspapers(postwoman)};
    for (const Door& door : Doors)
        activity._spots.push_back(AddDoor(parcels, door));
}

}
