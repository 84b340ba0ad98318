#include "content/houses/Street.h"

#include "content/building/Furniture.h"
#include "content/building/Walls.h"
#include "content/toolkit/Commands.h"
#include "content/toolkit/Look.h"
#include "engine/ui/WorldText.h"
#include "physics/BoxCollider.h"
#include "things/houses/Neighborhood.h"
#include "things/slots/SimpleSlot.h"

namespace Content {

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using namespace Tone;
using Entities::Behaviours::EntityBehaviour;
using House::LandPlot;

namespace {

constexpr float Half = PlotSide / 2;
// Height of the plots' ground above the meadow.
constexpr float Ground = 0.05f;
constexpr Color32 Sand(236, 214, 168);

void BuildBuildCommand(SerializedInteractionCommand& command) {
    Configure(command, "CommandBuild", "Build a house here", Leaf);
}

// Shows flat ground, which needs no shadows.
void FinishFlat(SceneNode& parent, const Building& building) {
    Show(parent, "Flat", building.Outside, Paint(Color32(Color::White))).SetCastsShadows(false);
}

// --- The street ---

void AddPavement(const Site& site) {
    constexpr float Slab = 1.5f;
    constexpr int Across = static_cast<int>(StreetWidth / Slab);
    const int rows = static_cast<int>((StreetEnd - StreetStart) / Slab);
    for (int row = 0; row < rows; ++row) {
        for (int i = 0; i < Across; ++i) {
            const float x = -StreetWidth / 2 + Slab * static_cast<float>(i);
            const float z = StreetStart + Slab * static_cast<float>(row);
            site.Box(
                Varied(Paving, row * 5 + i * 3, 0.025f), {x, -0.1f, z}, {x + Slab, 0.03f, z + Slab}, 0.012f);
        }
        for (const float side : {-1.0f, 1.0f}) {
            const float x = side * (StreetWidth / 2 + 0.15f);
            const float z = StreetStart + Slab * static_cast<float>(row);
            site.Box(Varied(Stone, row, 0.04f), {x - 0.15f, -0.1f, z}, {x + 0.15f, 0.07f, z + Slab}, 0.03f);
        }
    }
    site.Solid({-StreetWidth / 2 - 0.3f, -0.5f, StreetStart}, {StreetWidth / 2 + 0.3f, 0.03f, StreetEnd});
}

constexpr float Edge = StreetWidth / 2 + 0.75f;

void AddRoadside(const Site& site) {
    for (const Vector2& lamp : StreetLamps())
        AddStreetLamp(site.At({lamp.x, 0, lamp.y}));
    int number = 0;
    for (const float z : {43.0f, 61.0f}) {
        for (const float side : {-1.0f, 1.0f})
            AddTree(site.At({side * (Edge + 3.2f), 0, z}), 1.25f, ++number);
    }
    for (const float side : {-1.0f, 1.0f})
        AddHedge(site.At({side > 0 ? Edge + 1 : -Edge - 4, 0, 22.6f}), 3, 0.8f);
}

// --- Free plots: what grows or lies there depends on the kind of ground ---

void AddFlag(const Site& site, const Color32& color) {
    site.Cylinder(Oak, 0.025f, 0, 1.5f, 0.01f, 8)
        .Hexahedron(color,
            {Vector3(0.02f, 1.42f, -0.01f), {0.42f, 1.3f, -0.01f}, {0.02f, 1.44f, -0.01f},
                {0.42f, 1.32f, -0.01f}, {0.02f, 1.16f, 0.01f}, {0.42f, 1.28f, 0.01f}, {0.02f, 1.18f, 0.01f},
                {0.42f, 1.3f, 0.01f}},
            0);
}

void AddLawn(const Site& site) {
    constexpr float Inset = Half - 0.5f;
    AddHedge(site.At({-Inset, 0, Inset}), 2 * Inset);
    AddHedge(site.At({-Inset, 0, Inset}, 90), 2 * Inset);
    AddHedge(site.At({Inset, 0, -Inset}, -90), 2 * Inset);
    AddHedge(site.At({-Inset, 0, -Inset}), Inset - 2.2f);
    AddHedge(site.At({2.2f, 0, -Inset}), Inset - 2.2f);
    for (int i = 0; i < 3; ++i)
        AddFlowerBed(
            site.At({-4.4f + 3.2f * static_cast<float>(i), 0, 4.6f - 1.2f * static_cast<float>(i % 2)}), 2.4f,
            i);
    AddBush(site.At({5.4f, 0, 3.8f}), 1.3f, 2);
    AddBush(site.At({-5.6f, 0, 1}), 1.1f, 5);
}

void AddBeach(const Site& site) {
    // A path of planks, with tufts of grass in the sand beside it.
    for (int i = 0; i < 15; ++i) {
        const float z = -7.9f + 0.62f * static_cast<float>(i);
        const float lean = 0.06f * std::sin(static_cast<float>(i) * 2.4f);
        site.Box(Varied({196, 164, 126}, i, 0.08f), {-0.95f + lean, -0.02f, z},
            {0.95f + lean, 0.05f, z + 0.52f}, 0.02f);
    }
    for (int i = 0; i < 14; ++i) {
        const auto number = static_cast<float>(i);
        const Site tuft =
            site.At({5.6f * std::cos(number * 2.4f), 0, 1.8f + 4.8f * std::sin(number * 2.4f + 0.6f)});
        for (int blade = 0; blade < 7; ++blade)
            tuft.At({0, 0, 0}, 51.0f * static_cast<float>(blade) + number * 20)
                .Tilted({blade % 2 == 0 ? 24.0f : 12.0f, 0, 0})
                .At({0, 0.25f, 0})
                .Ellipsoid(Varied({168, 178, 112}, i + blade, 0.1f), {0.03f, 0.3f, 0.014f}, 6);
    }
    for (const float side : {-1.0f, 1.0f}) {
        for (int i = 0; i < 5; ++i) {
            const float z = -7.8f + 2.2f * static_cast<float>(i);
            site.At({side * 1.5f, 0, z}).Cylinder(Varied(Oak, i, 0.1f), 0.06f, 0, 0.62f, 0.02f, 10);
            if (i < 4)
                site.Box({226, 214, 190}, {side * 1.5f - 0.016f, 0.46f, z},
                    {side * 1.5f + 0.016f, 0.49f, z + 2.2f}, 0.008f);
        }
    }
    AddFlag(site.At({3.4f, 0, 4.2f}), Terracotta);
}

void AddYard(const Site& site) {
    constexpr float Inset = Half - 0.7f;
    constexpr std::array Colors = {Terracotta, Dusk, Mustard, Sage};
    int number = 0;
    for (const Vector2& place : {Vector2(-Inset, -Inset), Vector2(Inset, -Inset), Vector2(-Inset, Inset),
             Vector2(Inset, Inset), Vector2(-2.6f, -Inset), Vector2(2.6f, -Inset)}) {
        AddPot(
            site.At({place.x, 0, place.y}), Colors[static_cast<std::size_t>(number) % Colors.size()], 1.4f);
        ++number;
    }
    // A pile of planks and a stack of bricks.
    const Site pile = site.At({3.6f, 0, 3.8f}, 24);
    for (int layer = 0; layer < 3; ++layer) {
        for (int i = 0; i < 5 - layer; ++i) {
            const float x = 0.34f * (static_cast<float>(i) - static_cast<float>(4 - layer) / 2);
            const float y = 0.16f * static_cast<float>(layer);
            pile.Box(
                Varied(Oak, layer * 5 + i, 0.1f), {x - 0.15f, y, -1.6f}, {x + 0.15f, y + 0.15f, 1.6f}, 0.02f);
        }
    }
    pile.Solid({-0.9f, 0, -1.6f}, {0.9f, 0.48f, 1.6f});
    const Site bricks = site.At({-3.9f, 0, 4.2f}, -14);
    for (int layer = 0; layer < 4; ++layer) {
        for (int i = 0; i < 4; ++i) {
            const float x = 0.33f * (static_cast<float>(i) - 1.5f);
            const float y = 0.16f * static_cast<float>(layer);
            for (const float z : {-0.33f, 0.0f, 0.33f})
                bricks.Box(Varied({184, 110, 88}, layer * 7 + i + static_cast<int>(z * 9), 0.1f),
                    {x - 0.155f, y, z - 0.155f}, {x + 0.155f, y + 0.15f, z + 0.155f}, 0.015f);
        }
    }
    bricks.Solid({-0.66f, 0, -0.5f}, {0.66f, 0.62f, 0.5f});
}

void AddGround(const Site& site, TerrainType type) {
    switch (type) {
    case TerrainType::Grass: {
        constexpr int Stripes = 8;
        constexpr float Width = PlotSide / Stripes;
        for (int i = 0; i < Stripes; ++i) {
            const float x = -Half + Width * static_cast<float>(i);
            site.Box(i % 2 == 0 ? Color32(150, 192, 112) : Color32(138, 180, 104), {x, -0.2f, -Half},
                {x + Width, Ground, Half}, 0.01f);
        }
        break;
    }
    case TerrainType::Sand:
        site.Box(Sand, {-Half, -0.2f, -Half}, {Half, Ground, Half}, 0.05f);
        break;
    case TerrainType::HighCity: {
        constexpr int Slabs = 10;
        constexpr float Side = PlotSide / Slabs;
        for (int i = 0; i < Slabs * Slabs; ++i) {
            const float x = -Half + Side * static_cast<float>(i % Slabs);
            const float z = -Half + Side * static_cast<float>(i / Slabs);
            site.Box(
                Varied({206, 198, 188}, i * 3, 0.04f), {x, -0.2f, z}, {x + Side, Ground, z + Side}, 0.015f);
        }
        break;
    }
    }
    site.Solid({-Half, -0.5f, -Half}, {Half, Ground, Half});
}

// Adds the row of trees behind each house.
void AddBackdrop(const Site& site, TerrainType type) {
    constexpr float Back = Half - 1.5f;
    for (int i = 0; i < 4; ++i) {
        const auto number = static_cast<float>(i);
        const Site place = site.At({-6.6f + 4.4f * number, Ground, Back + 0.5f * std::sin(number * 2.6f)});
        if (type == TerrainType::Grass)
            AddTree(place, 1.3f + 0.25f * std::cos(number * 2), i);
        else if (type == TerrainType::Sand)
            AddPalm(place, 4.2f + 0.7f * std::cos(number * 2.2f), i);
        else
            AddPoplar(place, 5 + 0.6f * std::cos(number * 2.4f), i);
    }
}

// Adds a sign with the picture of a house and the plot's number. A tap on it lets the player build a house
// there.
House::HouseConstruction& AddSign(SceneNode& plot, int number) {
    SceneNode& sign = plot.AddChild("Sign");
    sign.Transform().SetLocalPosition({1.2f, Ground, -Half + 1.3f});
    Building building(sign);
    const Site site(building);
    for (const float x : {-0.5f, 0.5f})
        site.Box(Oak, {x - 0.05f, 0, -0.03f}, {x + 0.05f, 1.75f, 0.07f}, 0.02f);
    site.Box(White, {-0.72f, 0.75f, -0.09f}, {0.72f, 1.68f, -0.02f}, 0.04f)
        .Box(Leaf, {-0.66f, 0.81f, -0.105f}, {0.66f, 1.62f, -0.05f}, 0.03f);
    const Site picture = site.At({-0.31f, 1.2f, -0.11f});
    picture.Box(White, {-0.17f, -0.24f, -0.012f}, {0.17f, 0.04f, 0.02f}, 0.01f)
        .Box(Leaf, {-0.05f, -0.24f, -0.02f}, {0.05f, -0.06f, 0}, 0.004f)
        .Hexahedron(White,
            {Vector3(-0.26f, 0.03f, -0.014f), {0.26f, 0.03f, -0.014f}, {0, 0.28f, -0.014f},
                {0, 0.28f, -0.014f}, {-0.26f, 0.03f, 0.02f}, {0.26f, 0.03f, 0.02f}, {0, 0.28f, 0.02f},
                {0, 0.28f, 0.02f}},
            0.01f);
    building.Finish();
    auto& text = sign.AddChild("Number").Add<WorldText>();
    text.Transform().SetLocalPosition({0.3f, 1.21f, -0.115f});
    text.SetSize({0.7f, 0.6f});
    text.SetFontSize(0.46f);
    text.SetBold(true);
    text.SetText(fmt::format("{}", number));
    text.SetColor(Color32(White));
    text.SetAlignment(Alignment::MiddleCenter);
    auto& collider = sign.Add<BoxCollider>();
    collider.SetCenter({0, 0.9f, 0});
    collider.SetSize({1.46f, 1.8f, 0.22f});
    auto& construction = sign.Add<House::HouseConstruction>();
    construction._command = Ref(&AssetOf(BuildBuildCommand));
    return construction;
}

// Adds a camera above the street, from where the whole house is in view.
VirtualCamera& AddView(SceneNode& plot) {
    SceneNode& node = plot.AddChild("View");
    node.SetActive(false);
    const Vector3 position(4.5f, 5.4f, -16.5f);
    node.Transform().SetLocalPosition(position);
    node.Transform().SetLocalRotation(LookRotation(Vector3(0, 2.2f, 0) - position));
    auto& camera = node.Add<VirtualCamera>();
    camera._lens = {50, 0.3f, 400};
    return camera;
}

LandPlot& AddPlot(SceneNode& street, std::size_t index) {
    const Plot& plot = Plots[index];
    SceneNode& node = street.AddChild(fmt::format("Plot {}", NumberOf(index)));
    node.Transform().SetLocalPosition(plot.Middle);
    node.Transform().SetLocalEuler({0, plot.Degrees, 0});
    auto& land = node.Add<LandPlot>();
    land._type = plot.Type;
    land._triggeredScreenKey = "Houses";
    land._construction = AddSign(node, NumberOf(index));
    land._camera = AddView(node);

    Building ground(node);
    AddGround(Site(ground), plot.Type);
    FinishFlat(node, ground);
    Building trees(node);
    AddBackdrop(Site(trees), plot.Type);
    trees.Finish();

    SceneNode& growth = node.AddChild("Free");
    growth.Transform().SetLocalPosition({0, Ground, 0});
    land._terrainObject = growth;
    Building free(growth);
    const Site site(free);
    switch (plot.Type) {
    case TerrainType::Grass:
        AddLawn(site);
        break;
    case TerrainType::Sand:
        AddBeach(site);
        break;
    case TerrainType::HighCity:
        AddYard(site);
        break;
    }
    free.Finish();

    SceneNode& slot = node.AddChild("Slot");
    slot.Transform().SetLocalPosition({0, Ground, 0});
    auto& entity = slot.Add<EntityBehaviour>();
    entity._id = fmt::format("plot-{}", index + 1);
    slot.Add<SlotSystem::SimpleSlot>();
    land._slot = entity;

    SceneNode& arrival = node.AddChild("Arrival");
    arrival.Transform().SetLocalPosition({0, 0.1f, -Half - 2});
    land._teleportPivot = arrival.Transform();
    return land;
}

}

std::vector<Vector2> StreetLamps() {
    std::vector<Vector2> lamps;
    for (const float z : {24.2f, 43.0f, 61.0f, 79.8f}) {
        for (const float side : {-1.0f, 1.0f})
            lamps.emplace_back(side * Edge, z);
    }
    return lamps;
}

void BuildStreet(SceneNode& street) {
    Building pavement(street);
    AddPavement(Site(pavement));
    FinishFlat(street, pavement);
    Building roadside(street);
    AddRoadside(Site(roadside));
    roadside.Finish();
    std::vector<Handle<LandPlot>> plots;
    for (std::size_t i = 0; i < Plots.size(); ++i)
        plots.emplace_back(AddPlot(street, i));
    street.Add<House::Neighborhood>()._terrains = std::move(plots);
}

}
