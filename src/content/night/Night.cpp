#include "content/night/Night.h"

#include "activities/shooter/ChampionCamera.h"
#include "activities/shooter/highscore/HighScoreView.h"
#include "activities/shooter/ShooterGameController.h"
#include "content/building/Furniture.h"
#include "content/building/Site.h"
#include "content/items/HoldableItems.h"
#include "content/items/Weapons.h"
#include "content/things/Absence.h"
#include "content/things/Dispensers.h"
#include "content/toolkit/Look.h"
#include "content/toolkit/Names.h"
#include "content/town/Lanterns.h"
#include "engine/core/Runtime.h"
#include "engine/graphics/BuiltInShaders.h"
#include "engine/graphics/ParticleSystem.h"
#include "engine/ui/WorldText.h"
#include "foundation/scene/FaceToCamera.h"
#include "navigation/NavigationMesh.h"
#include "physics/BoxCollider.h"
#include "ui/localization/LocalizeText.h"

namespace Content::Night {

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using namespace Shooter;
using Quenlow::Zimbary::Localization::LocalizeWorldText;

namespace {

constexpr Color32 Planks(98, 74, 92);
constexpr Color32 Canopy(88, 128, 172);
constexpr Color32 Slate(48, 46, 74);
constexpr Color32 Moonlight(226, 232, 250);

// Position of the western high-score board, beside the players who arrive but outside their view of the
// square.
constexpr Vector3 ChampionPlace(-8.6f, 0.04f, -6.6f);

// --- Sky and mist ---

void AddMoon(Scene& scene) {
    SceneNode& moon = scene.Add("Moon");
    moon.Transform().SetLocalPosition({-46, 62, 118});
    auto& disc = AddShape(moon, "Disc", Part<Primitives>().Sphere(), Moonlight, {{}, Vector3(13)})
                     .Require<MeshRenderer>();
    const auto glow = Make<Material>(Part<BuiltInShaders>().Unlit());
    glow->SetMainColor(Color(Moonlight));
    disc.SetSharedMaterial(glow);
    disc.SetCastsShadows(false);
}

// A cloud is a flat picture, which shows a sharp edge wherever it cuts through something. So it fades out
// near the camera, where the player's figure is, and towards the ground.
Ref<Material> MakeMistMaterial() {
    using enum ShaderPropertyType;
    const auto shader = Make<Shader>("Mist", ShaderKind::Screen,
        std::vector<std::pair<std::string, ShaderPropertyType>>{{"_MainTex", Texture}}, R"(
    s.Color.a *= smoothstep(5.0, 10.0, distance(Eye.xyz, s.Position));
    s.Color.a *= smoothstep(0.0, 0.6, s.Position.y);)");
    const auto material = Make<Material>(shader);
    material->SetBlending(Blending::Transparent);
    return material;
}

// Adds large, soft clouds that drift over the ground.
void AddMist(Scene& scene) {
    SceneNode& node = scene.Add("Mist");
    node.Transform().SetLocalPosition({0, 0.5f, 0});
    node.Transform().SetLocalEuler({-90, 0, 0});
    auto& clouds = node.Add<ParticleSystem>();
    clouds.SetSharedMaterial(MakeMistMaterial());
    ParticleSettings& mist = clouds._settings;
    mist.Rate = 3;
    mist.Burst = 30;
    mist.MaximumCount = 44;
    mist.StartLifetime = {12, 16};
    mist.StartSpeed = {0.02f, 0.06f};
    mist.StartSize = {5, 9};
    mist.StartColor = Color(0.72f, 0.78f, 0.98f, 0.1f);
    mist.EndColor = Color(0.72f, 0.78f, 0.98f, 0);
    mist.ConeAngle = 80;
    mist.ConeRadius = 24;
}

// --- Texts ---

WorldText& AddWriting(
    SceneNode& parent, std::string name, const Vector3& place, const Vector2& size, float letters) {
    auto& text = parent.AddChild(std::move(name)).Add<WorldText>();
    text.Transform().SetLocalPosition(place);
    text.SetSize(size);
    text.SetFontSize(letters);
    text.SetColor(Color(Moonlight));
    text.SetAlignment(Alignment::MiddleCenter);
    return text;
}

void SetLocalizedText(WorldText& text, const char* key) {
    text.Node().Add<LocalizeWorldText>()._localizationFields = {{text, {key, ""}, {}}};
}

// --- The cart ---

// Adds the cart that offers weapons and rainwear. Its front faces -z.
void AddCart(SceneNode& cart) {
    constexpr float Top = 0.92f;
    Building building(cart);
    const Site site(building);
    site.Box(Planks, {-1.3f, 0.36f, -0.4f}, {1.3f, Top, 0.4f}, 0.03f)
        .Box(Wood, {-1.4f, Top, -0.5f}, {1.4f, Top + 0.07f, 0.5f}, 0.02f)
        .Solid({-1.4f, 0, -0.5f}, {1.4f, 1, 0.5f}, UntouchableLayer);
    for (const float side : {-1.0f, 1.0f}) {
        site.At({side * 0.85f, 0.34f, -0.44f})
            .Tilted({90, 0, 0})
            .Cylinder(Wood, 0.34f, -0.05f, 0.05f, 0.02f, 18);
        site.Box(Wood, {side * 1.28f - 0.04f, Top, 0.34f}, {side * 1.28f + 0.04f, 2.5f, 0.42f});
    }
    // A striped roof, and the sign below it.
    constexpr int Stripes = 7;
    for (int i = 0; i < Stripes; ++i) {
        const float width = 3.1f / Stripes;
        const float x = width * static_cast<float>(i) - 1.55f;
        site.At({0, 2.46f, 0})
            .Tilted({-12, 0, 0})
            .Box(i % 2 == 0 ? Canopy : White, {x, 0, -0.75f}, {x + width, 0.05f, 0.6f}, 0.01f);
    }
    site.Box(Slate, {-1.2f, 1.38f, 0.35f}, {1.2f, 2.22f, 0.4f}, 0.02f)
        .Box(Canopy, {-1.24f, 1.36f, 0.39f}, {1.24f, 2.24f, 0.415f});
    building.Finish();

    SetLocalizedText(AddWriting(cart, "Title", {0, 2.06f, 0.33f}, {2.3f, 0.24f}, 0.19f), "HuntSignTitle");
    SetLocalizedText(AddWriting(cart, "Rules", {0, 1.68f, 0.33f}, {2.25f, 0.56f}, 0.115f), "HuntSignText");

    // A sample of each kind of thing. The pistol is in the middle, where players don't hide it on arrival.
    AddBox(cart, "Pistol", {240, 140, 90}, {{0, 1.08f, -0.05f}, {0.42f, 0.12f, 0.08f}, {0, 24, 0}});
    AddShape(cart, "Tank", Part<Primitives>().Sphere(), {120, 206, 226},
        {{0.04f, 1.2f, -0.03f}, {0.18f, 0.14f, 0.14f}});
    for (const float x : {-1.06f, -0.8f})
        AddShape(cart, "Balloon", Part<Primitives>().Sphere(), {232, 104, 120},
            {{x, 1.1f, 0.4f * (x + 0.92f)}, {0.2f, 0.18f, 0.2f}});
    AddBox(cart, "Coat", {240, 196, 72}, {{0.92f, 1.06f, 0}, {0.5f, 0.14f, 0.4f}, {0, -14, 0}});
    AddBox(cart, "Collar", {224, 170, 52}, {{0.92f, 1.14f, -0.08f}, {0.3f, 0.04f, 0.16f}, {0, -14, 0}});

    AsThing(cart);

    // A tap anywhere on the cart offers everything. The collider reaches out towards players who arrive, and
    // taps pass the counter's own collider, so that its far end is in their reach, too.
    SceneNode& gear = cart.AddChild("Gear");
    auto& surface = gear.Add<BoxCollider>();
    surface.SetCenter({0, 1.6f, -0.35f});
    surface.SetSize({3.1f, 2.6f, 1.7f});
    surface.SetTrigger(true);
    OfferHuntingGear(gear);
}

// --- The champion ---

void AddBoard(SceneNode& board) {
    constexpr float Bottom = 0.7f;
    constexpr float Top = 2.9f;
    Building building(board);
    const Site site(building);
    for (const float side : {-1.0f, 1.0f})
        site.Box(Wood, {side * 0.78f - 0.05f, 0, -0.05f}, {side * 0.78f + 0.05f, 3, 0.05f});
    site.Box(Slate, {-0.76f, Bottom, -0.03f}, {0.76f, Top, 0.03f}, 0.02f)
        // Seen from behind, the slate would be a black hole in the night.
        .Box(Canopy, {-0.74f, Bottom - 0.02f, 0.02f}, {0.74f, Top, 0.045f})
        .Box({236, 190, 88}, {-0.84f, Top, -0.06f}, {0.84f, Top + 0.09f, 0.06f}, 0.02f)
        .Solid({-0.84f, 0, -0.08f}, {0.84f, 3, 0.08f}, WallLayer);
    building.Finish();

    SetLocalizedText(AddWriting(board, "Title", {0, 2.74f, -0.05f}, {1.4f, 0.2f}, 0.16f), "HuntChampion");
    auto& view = board.Add<HighScore::HighScoreView>();
    SceneNode& portrait = board.AddChild("Portrait");
    portrait.Transform().SetLocalPosition({0, 1.86f, -0.05f});
    view._playerThumb = portrait.Add<SpriteRenderer>();
    view._playerThumb->SetSize(Vector2(1.4f, 1.4f));
    view._playerName = AddWriting(board, "Name", {0, 1.06f, -0.05f}, {1.4f, 0.2f}, 0.16f);
    KeepOnOneLine(*view._playerName);
    view._score = AddWriting(board, "Score", {0, 0.86f, -0.05f}, {1.4f, 0.18f}, 0.14f);
    view._score->SetColor(Color(Color32(250, 214, 110)));
    view._scoreKey = {"HuntChampionScore", "{0}"};
    WorldText& empty = AddWriting(board, "Empty", {0, 1.8f, -0.05f}, {1.2f, 1.4f}, 0.17f);
    SetLocalizedText(empty, "HuntNoChampion");
    view._emptyState = empty.Node();
}

// Adds the camera that moves up to the western board to show the champion.
void AddChampionCamera(Scene& scene) {
    auto& track = scene.Add("ChampionTrack").Add<DollyTrack>();
    track._points = {{-3, 1.2f, -7.6f}, {-4, 1.5f, -6.9f}, {-4.9f, 1.8f, -6.2f}};
    SceneNode& node = scene.Add("ChampionCamera");
    auto& camera = node.Add<VirtualCamera>();
    camera._lens.FieldOfView = 42;
    SceneNode& target = scene.Add("ChampionTarget");
    target.Transform().SetLocalPosition(ChampionPlace + Axis::Up * 1.8f);
    camera._lookAt = target.Transform();
    auto& cart = node.Add<DollyCart>();
    cart._track = track;
    auto& champion = node.Add<ChampionCamera>();
    champion._zoomCamera = camera;
    champion._zoomCart = cart;
}

// --- The hunt ---

void AddZone(Scene& scene) {
    constexpr Vector3 Size(56, 12, 56);
    SceneNode& zone = scene.Add("Zone");
    zone.SetLayer(UntouchableLayer);
    auto& collider = zone.Add<BoxCollider>();
    collider.SetSize(Size);
    collider.SetCenter({0, Size.y / 2 - 2, 0});
    collider.SetTrigger(true);
    auto& hunt = zone.Add<ShooterGameController>();
    hunt._pistolId = AssetOf(BuildWaterPistol).Id();
    hunt._machineGunId = AssetOf(BuildBubbleBlaster).Id();
    hunt._shotgunId = AssetOf(BuildGardenShower).Id();
    hunt._availableInThemes = {Theme};
}

void AddGround(Scene& scene) {
    auto& ground = scene.Add("Ground").Add<NavigationMesh>();
    ground._size = {52, 6, 52};
    ground._agentRadius = 0.35f;
}

}

void BuildNight(Scene& scene) {
    AddLanterns(scene.Add("Lanterns"));
    AddMoon(scene);
    AddMist(scene);
    // The boards ask the hunt's controller for the record, so it comes first.
    AddZone(scene);
    // The birds sleep. On the café's terrace, sleepwalkers below it would strike players unseen, so no pad
    // leads there.
    scene.Add("Absence").Add<Absence>()._names = {"Birds", "Pad"};
    // Two boards: players who arrive see one of them behind the fountain, in the middle of the square.
    for (const Place& place :
        {Place{ChampionPlace, Vector3(1), {0, -97, 0}}, {{0, 0.04f, 4.5f}, Vector3(1), {}}}) {
        SceneNode& board = scene.Add("Champion");
        board.Transform().SetLocalPosition(place.Position);
        board.Transform().SetLocalEuler(place.Euler);
        AddBoard(board);
    }
    AddChampionCamera(scene);
    SceneNode& cart = scene.Add("Cart");
    // Right before the spawn points, so that its rules are the first thing that players see.
    cart.Transform().SetLocalPosition({0, 0.04f, -4.9f});
    AddCart(cart);
    AddGround(scene);
}

Enemy::RouteManager& AddRoutes(SceneNode& parent) {
    // The waypoints of each route, as an angle around the fountain (clockwise from north) and a distance from
    // it. They keep away from the south, where players arrive and wake up.
    using Way = std::vector<Vector2>;
    const std::vector<Way> ways{
        {{90, 6.4f}, {45, 6.6f}, {0, 6.4f}, {315, 6.6f}, {270, 6}, {270, 3.5f}, {315, 3.45f}, {0, 3.5f},
            {45, 3.45f}, {90, 3.5f}},
        {{2, 7.5f}, {4, 12.6f}, {27, 14.3f}, {21.5f, 17.7f}, {0, 16.5f}},
        {{273, 12.5f}, {275, 6.3f}, {315, 6.6f}, {0, 6.4f}, {315, 7}, {266, 6.5f}, {267, 12.5f}},
        {{90, 3.5f}, {45, 3.45f}, {0, 3.5f}, {315, 3.45f}, {270, 3.5f}, {270, 6.2f}, {300, 6.6f}, {340, 7.2f},
            {4, 12.6f}, {0, 7.4f}, {45, 6.8f}, {90, 6.3f}},
    };
    SceneNode& node = parent.AddChild("Routes");
    auto& routes = node.Add<Enemy::RouteManager>();
    for (const Way& way : ways) {
        auto& route = node.AddChild("Route").Add<Enemy::Route>();
        for (const Vector2& point : way) {
            SceneNode& place = route.Node().AddChild("Waypoint");
            place.Transform().SetLocalPosition(
                AngleAxis(point.x, Axis::Up) * Vector3(0, 0, point.y) + Vector3(0, 0.04f, 0));
            route._waypoints.push_back(place.Transform());
        }
        routes._routes.push_back(route);
    }
    return routes;
}

}
