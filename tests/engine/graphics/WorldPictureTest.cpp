#include "PictureTest.h"

#include "engine/graphics/ClearView.h"
#include "engine/graphics/DecalProjector.h"
#include "engine/graphics/Environment.h"
#include "engine/graphics/gl/Gl.h"
#include "engine/graphics/ParticleSystem.h"
#include "engine/graphics/TrailRenderer.h"

using namespace Engine;

namespace {

constexpr Color32 Red(255, 0, 0);
constexpr Color32 Green(0, 255, 0);
constexpr Color32 Blue(0, 0, 255);
constexpr Color32 White(255, 255, 255);
constexpr Color32 Black(0, 0, 0);

class WorldPictureTest : public PictureTest {
protected:
    // Adds a narrow upright figure.
    static SkinnedMeshRenderer& AddFigure(const Vector3& position, const Color& color) {
        SceneNode& figure = NewNode("Figure");
        figure.Transform().SetPosition(position);
        const auto body = Make<Mesh>();
        body->SetPositions({{-0.2f, -1, 0}, {-0.2f, 1, 0}, {0.2f, 1, 0}, {0.2f, -1, 0}});
        body->SetSubMesh(0, {0, 1, 2, 0, 2, 3});
        body->SetBoneWeights(std::vector<BoneWeight>(4, BoneWeight{{0}, {1}}));
        body->SetBindPoses({Matrix4(1)});
        auto& renderer = figure.Add<SkinnedMeshRenderer>();
        renderer.SetMesh(body);
        renderer.SetBones({&figure.Transform()});
        renderer.SetSharedMaterial(Plain(color));
        return renderer;
    }
};

// Renders another camera just before its own object is drawn.
class Mirror final : public Component {
public:
    Handle<Camera> _camera;

    void OnWillRender(Camera& camera) override {
        if (_camera != Handle(camera))
            _camera->Render();
    }
};

}

TEST_F(WorldPictureTest, ShowsThingsWhereTheyAreAndTheNearestInFront) {
    AddBox({-2, 0, 8}, Plain(Red));
    AddBox({2, 1, 8}, Plain(Green));
    AddBox({2, 1, 12}, Plain(Blue), 2);
    const Image image = Draw();
    EXPECT_THAT(Seen(image, {-2, 0, 7.5f}), IsNear(Red));
    EXPECT_THAT(Seen(image, {2, 1, 7.5f}), IsNear(Green));
    EXPECT_THAT(Seen(image, {1.2f, 1, 11}), IsNear(Blue));
    EXPECT_THAT(Seen(image, {0, 0, 8}), IsNear(Black));
}

TEST_F(WorldPictureTest, MixesTransparentObjectsFromTheBackToTheFront) {
    AddBox({0, 0, 20}, Plain(White), 30);
    // The nearer pane is made first.
    for (const auto& [distance, color] :
        {std::pair(3.0f, Color(1, 0, 0, 0.5f)), {5.0f, Color(0, 0, 1, 0.5f)}}) {
        MeshRenderer& pane = AddBox({0, 0, distance}, Plain(color), 2);
        pane.Transform().SetLocalScale({2, 2, 0.01f});
        pane.SharedMaterial()->SetBlending(Blending::Transparent);
        // Each pane has one face, since the far side would be mixed in as well.
        pane.SetMesh(Make<Mesh>(std::vector<Vector3>{{-1, -1, 0}, {-1, 1, 0}, {1, 1, 0}, {1, -1, 0}},
            std::vector<Vector3>(), std::vector<Vector2>(), Mesh::Indices{0, 1, 2, 0, 2, 3}));
    }
    EXPECT_THAT(Seen(Draw(), {0, 0, 3}), IsNear(Color32(191, 64, 128)));
}

TEST_F(WorldPictureTest, LightsFromTheSunWithShadowsUnlessTheCameraLeavesThemOut) {
    Camera->Transform().SetPlacement({0, 8, -8}, LookRotation({0, -1, 1}));
    MeshRenderer& ground = AddBox({0, -0.5f, 0}, Make<Material>());
    ground.Transform().SetLocalScale({30, 1, 30});
    AddBox({0, 2, 0}, Make<Material>(Color32(Red)));
    SceneNode& sun = NewNode("Sun");
    sun.Transform().SetEuler({60, 90, 0});
    sun.Add<Light>().SetColor(Color::White);
    // The box is two units up, and the sun shines down towards +x.
    const Vector3 inShadow(2 / std::tan(60 * DegreesToRadians), 0, 0);
    const Vector3 inLight(-3, 0, 0);

    const Image lit = Draw();
    EXPECT_LT(Seen(lit, inShadow).G + 40, Seen(lit, inLight).G);
    EXPECT_GT(Seen(lit, inShadow).G, 60) << "light from the sky";

    Camera->Node().Add<RenderSettings>().SetRendersShadows(false);
    const Image plain = Draw();
    EXPECT_THAT(Seen(plain, inShadow), IsNear(Seen(plain, inLight)));
    EXPECT_THAT(Seen(plain, inLight), IsNear(Seen(lit, inLight)));

    Camera->Get<RenderSettings>()->SetRendersShadows(true);
    Part<ShaderGlobals>().SetKeyword("RECEIVE_SHADOW", false);
    EXPECT_THAT(Seen(Draw(), inShadow), IsNear(Seen(lit, inLight))) << "switched off everywhere";

    sun.SetActive(false);
    EXPECT_LT(Seen(Draw(), inLight).G + 40, Seen(lit, inLight).G);
}

TEST_F(WorldPictureTest, TakesValuesFromTheRendererThenTheMaterialThenAllShaders) {
    using enum ShaderPropertyType;
    const auto shader = Make<Shader>("Sum", ShaderKind::Unlit,
        std::vector<std::pair<std::string, ShaderPropertyType>>{
            {"_Red", Float}, {"_Green", Float}, {"_Blue", Float}},
        "s.Color = vec4(_Red, _Green, _Blue, 1);\n#ifdef INVERTED\ns.Color.rgb = 1.0 - s.Color.rgb;\n#endif");
    const auto material = Make<Material>(shader);
    MeshRenderer& plain = AddBox({-2, 0, 8}, material);
    MeshRenderer& special = AddBox({2, 0, 8}, material);
    shader->Defaults().SetFloat(ShaderPropertyId("_Blue"), 1);
    Part<ShaderGlobals>().SetFloat(ShaderPropertyId("_Green"), 1);
    material->SetFloat(ShaderPropertyId("_Red"), 1);
    ShaderValues block;
    block.SetFloat(ShaderPropertyId("_Red"), 0);
    special.SetPropertyBlock(block);

    const Image image = Draw();
    EXPECT_THAT(Seen(image, plain.Transform().Position()), IsNear(White));
    EXPECT_THAT(Seen(image, special.Transform().Position()), IsNear(Color32(0, 255, 255)));
    Part<ShaderGlobals>().SetKeyword("INVERTED", true);
    EXPECT_THAT(Seen(Draw(), special.Transform().Position()), IsNear(Red));

    // A renderer's own material can change without the shared one.
    plain.OwnMaterial().SetFloat(ShaderPropertyId("_Red"), 0);
    EXPECT_EQ(material->FloatOf(ShaderPropertyId("_Red")), 1);
    EXPECT_EQ(&plain.OwnMaterial(), plain.SharedMaterial().Get());
}

TEST_F(WorldPictureTest, ThingsOutOfViewAreDrawnOnlyIfTheirShadowsFallIntoIt) {
    Camera->Transform().SetPlacement({0, 8, -8}, LookRotation({0, -1, 1}));
    MeshRenderer& ground = AddBox({0, -0.5f, 0}, Make<Material>());
    ground.Transform().SetLocalScale({30, 1, 30});
    SceneNode& sun = NewNode("Sun");
    sun.Transform().SetEuler({60, 90, 0});
    sun.Add<Light>().SetColor(Color::White);
    const Vector3 middle(0);
    const int light = Seen(Draw(), middle).G;
    const std::size_t triangles = Part<Graphics>().LastFrame().Triangles;

    // The box hangs above the camera, where the light comes from.
    MeshRenderer& box = AddBox(sun.Transform().Forward() * -24.0f, Make<Material>());
    EXPECT_LT(Seen(Draw(), middle).G + 40, light);
    EXPECT_GT(Part<Graphics>().LastFrame().Triangles, triangles);

    for (const Vector3& outside : {Vector3(20, 0, 0), Vector3(0, 0, -20)}) {
        box.Transform().SetPosition(sun.Transform().Forward() * -24.0f + outside);
        Draw();
        EXPECT_EQ(Part<Graphics>().LastFrame().Triangles, triangles) << outside.x << " to the right";
    }
}

TEST_F(WorldPictureTest, ALitShaderReadsFifteenTexturesBesidesTheShadows) {
    std::vector<std::pair<std::string, ShaderPropertyType>> table;
    std::string code = "s.Sun = vec3(0);\ns.Ambient = vec3(1);\ns.Color = vec4(0, 0, 0, 1);";
    for (int i = 0; i < 15; ++i) {
        table.emplace_back(fmt::format("_Part{}", i), ShaderPropertyType::Texture);
        code += fmt::format("\ns.Color += texture(_Part{}, s.Coordinates);", i);
    }
    const auto material = Make<Material>(Make<Shader>("Parts", ShaderKind::Lit, table, code));
    for (int i = 0; i < 15; ++i) {
        const Image pixel(1, 1, Color32(i % 3 == 0 ? 40 : 0, i % 3 == 1 ? 30 : 0, i % 3 == 2 ? 20 : 0));
        material->SetTexture(
            ShaderPropertyId(table[static_cast<std::size_t>(i)].first), Make<Texture>(pixel));
    }
    NewNode("Sun").Add<Light>();
    AddBox({0, 0, 5}, material);
    EXPECT_THAT(Seen(Draw(), {0, 0, 4.5f}), IsNear(Color32(200, 150, 100)));
    EXPECT_THAT(Logged(LogLevel::Error), testing::IsEmpty());
}

TEST_F(WorldPictureTest, LogsAShaderThatCannotBeCompiled) {
    const auto broken = Make<Shader>("Broken", ShaderKind::Unlit,
        std::vector<std::pair<std::string, ShaderPropertyType>>{}, "s.Color = nonsense;");
    AddBox({0, 0, 8}, Make<Material>(broken));
    EXPECT_THAT(Seen(Draw(), {0, 0, 8}), IsNear(White));
    Draw();
    EXPECT_THAT(Logged(LogLevel::Error), testing::ElementsAre(testing::HasSubstr("'Broken'")));
}

TEST_F(WorldPictureTest, DrawsEachSubMeshInItsOwnMaterial) {
    const auto mesh = Make<Mesh>();
    mesh->SetPositions({{-1, -1, 0}, {-1, 1, 0}, {1, 1, 0}, {1, -1, 0}});
    mesh->SetSubMesh(0, {0, 1, 2});
    mesh->SetSubMesh(1, {0, 2, 3});
    MeshRenderer& renderer = AddBox({0, 0, 5}, nullptr);
    renderer.SetMesh(mesh);
    renderer.SetSharedMaterials({Plain(Red), Plain(Green)});
    Image image = Draw();
    EXPECT_THAT(Seen(image, {-0.5f, 0.5f, 5}), IsNear(Red));
    EXPECT_THAT(Seen(image, {0.5f, -0.5f, 5}), IsNear(Green));

    mesh->SetSubMesh(1, {});
    image = Draw();
    EXPECT_THAT(Seen(image, {0.5f, -0.5f, 5}), IsNear(Black));
}

TEST_F(WorldPictureTest, SkinnedMeshesFollowTheirBones) {
    const auto mesh = Make<Mesh>();
    mesh->SetPositions({{-1, -1, 0}, {-1, 1, 0}, {1, 1, 0}, {1, -1, 0}});
    mesh->SetSubMesh(0, {0, 1, 2, 0, 2, 3});
    mesh->SetBoneWeights(std::vector<BoneWeight>(4, BoneWeight{{1}, {1}}));
    SceneNode& root = NewNode("Body");
    root.Transform().SetPosition({0, 0, 10});
    SceneNode& still = root.AddChild("Hip");
    SceneNode& moving = root.AddChild("Head");
    moving.Transform().SetLocalPosition({0, 1, 0});
    const auto bindPose = [&](SceneNode& bone) {
        return glm::inverse(bone.Transform().WorldMatrix()) * root.Transform().WorldMatrix();
    };
    mesh->SetBindPoses({bindPose(still), bindPose(moving)});
    auto& renderer = root.Add<SkinnedMeshRenderer>();
    renderer.SetMesh(mesh);
    renderer.SetBones({&still.Transform(), &moving.Transform()});
    renderer.SetSharedMaterial(Plain(Red));
    EXPECT_THAT(Seen(Draw(), {0, 0, 10}), IsNear(Red));

    moving.Transform().SetLocalPosition({3, 1, 0});
    const Image image = Draw();
    EXPECT_THAT(Seen(image, {3, 0, 10}), IsNear(Red));
    EXPECT_THAT(Seen(image, {0, 0, 10}), IsNear(Black));

    // A bone's new parent moves the mesh, too, also after the bones have been set again.
    moving.SetParent(&still);
    still.Transform().SetLocalPosition({-6, 0, 0});
    EXPECT_THAT(Seen(Draw(), {-3, 0, 10}), IsNear(Red));
    renderer.SetBones({&still.Transform(), &moving.Transform()});
    still.Transform().SetLocalPosition({-3, 0, 0});
    EXPECT_THAT(Seen(Draw(), {0, 0, 10}), IsNear(Red));
    EXPECT_THAT(Seen(Draw(), {-3, 0, 10}), IsNear(Black));
}

TEST_F(WorldPictureTest, ACameraCanLookThroughSceneryWithoutCuttingFiguresOrSmallThings) {
    AddBox({0, 0, 20}, Plain(Blue), 20);
    AddBox({0, 0, 3}, Plain(Red), 3);
    SceneNode& figure = AddFigure({0, 0, 4}, Green).Node();
    EXPECT_THAT(Seen(Draw(), {0, 0, 4}), IsNear(Red));

    auto& view = Camera->Node().Add<ClearView>();
    view._cut = Plane::Through({0, 0, 5}, Axis::Forward);
    AddBox({-1.5f, 0, 5.2f}, Plain(White));
    AddBox({1.5f, 0, 5.6f}, Plain(White));
    Image image = Draw();
    EXPECT_THAT(Seen(image, {0, 0, 4}), IsNear(Green));
    EXPECT_THAT(Seen(image, {0.6f, 0, 4}), IsNear(Blue));
    EXPECT_THAT(Seen(image, {-1.5f, 0, 5.2f}), IsNear(Blue)) << "A slice of it would be left.";
    EXPECT_THAT(Seen(image, {1.5f, 0, 5.1f}), IsNear(White));

    const auto sign = Make<Sprite>(Make<Texture>(Image(4, 4, White)), Rect{0, 0, 4, 4}, Vector2(0.5f), 4.0f);
    SceneNode& writing = NewNode("Writing");
    writing.Transform().SetPosition({0.5f, 0, 4});
    writing.Add<SpriteRenderer>().SetSprite(sign);
    EXPECT_THAT(Seen(Draw(), {0.5f, 0, 4}), IsNear(Blue)) << "Writing doesn't stay without its wall.";
    writing.Transform().SetPosition({0.6f, 0, 5.2f});
    EXPECT_THAT(Seen(Draw(), {0.6f, 0, 5.2f}), IsNear(White));
    writing.SetActive(false);

    view._closest = 3.9f;
    EXPECT_THAT(Seen(Draw(), {0, 0, 4}), IsNear(Green));
    figure.Transform().SetPosition({0, 0, 3.8f});
    EXPECT_THAT(Seen(Draw(), {0, 0, 3.8f}), IsNear(Blue)) << "It would fill the view.";
}

TEST_F(WorldPictureTest, ThePlayerShinesThroughSceneryButNotThroughFigures) {
    constexpr int Body = 8;
    AddBox({0, 0, 5}, Plain(Red), 0.8f);
    AddFigure({0, 0, 8}, Green).Node().SetLayer(Body);
    // His other half, which he doesn't shine through.
    AddFigure({0, 0, 8.2f}, Blue).Node().SetLayer(Body);
    EXPECT_THAT(Seen(Draw(), {0, 0, 8}), IsNear(Red));

    auto& view = Camera->Node().Add<ClearView>();
    view._ownBody = LayerMask::Of(Body);
    view._showsHiddenBody = true;
    Image image = Draw();
    const Color32 through = Seen(image, {0, 0, 8});
    EXPECT_GT(through.G, 100);
    EXPECT_GT(through.R, 40) << "One sees that he is behind it.";
    EXPECT_EQ(through.B, 0);
    EXPECT_THAT(Seen(image, {0, 0.9f, 8}), IsNear(Green)) << "Nothing is before his head.";

    AddFigure({0, 0.9f, 7}, White);
    EXPECT_THAT(Seen(Draw(), {0, 0.9f, 8}), IsNear(White));

    SkinnedMeshRenderer& front = AddFigure({0, 0, 3}, White);
    EXPECT_THAT(Seen(Draw(), {0, 0, 8}), IsNear(White)) << "Another player stands before the scenery.";
    front.Node().SetLayer(Body);
    EXPECT_THAT(Seen(Draw(), {0, 0, 8}), IsNear(White))
        << "His backpack is behind a chair, his chest before it.";
}

TEST_F(WorldPictureTest, WhatThePlayerHoldsShinesThroughOnlyTogetherWithHim) {
    constexpr int Body = 8;
    AddBox({0, 0, 5}, Plain(Red), 0.8f);
    AddBox({0, 0, 8}, Plain(Green)).Node().SetLayer(Body);
    SkinnedMeshRenderer& player = AddFigure({0, 0, 8.5f}, Blue);
    player.Node().SetLayer(Body);
    auto& view = Camera->Node().Add<ClearView>();
    view._ownBody = LayerMask::Of(Body);
    view._showsHiddenBody = true;
    EXPECT_GT(Seen(Draw(), {0, 0, 8}).G, 100);
    player.SetEnabled(false);
    EXPECT_THAT(Seen(Draw(), {0, 0, 8}), IsNear(Red)) << "He hides in a barrel.";
}

TEST_F(WorldPictureTest, ACameraCanLeaveOutOneThingOfAMesh) {
    const auto row = Make<Mesh>();
    std::vector<Vector3> positions;
    std::vector<Vector2> places;
    Mesh::Indices indices;
    for (const float x : {-1.0f, 1.0f}) {
        const auto first = static_cast<std::uint32_t>(positions.size());
        for (const Vector2& corner : {Vector2(-0.5f, -1), {-0.5f, 1}, {0.5f, 1}, {0.5f, -1}}) {
            positions.emplace_back(x + corner.x, corner.y, 0);
            places.push_back(Vector2(x, 0) + ClearView::BeyondTextures);
        }
        for (const std::uint32_t corner : {0u, 1u, 2u, 0u, 2u, 3u})
            indices.push_back(first + corner);
    }
    MeshRenderer& renderer = AddBox({0, 0, 5}, Plain(Red));
    renderer.SetMesh(Make<Mesh>(positions, std::vector<Vector3>(), places, indices));
    auto& view = Camera->Node().Add<ClearView>();
    const std::array thing{Vector3(-1, 2, 5)};
    view.LeaveOut(thing, 1);
    Image image = Draw();
    EXPECT_THAT(Seen(image, {-1, 0, 5}), IsNear(Black));
    EXPECT_THAT(Seen(image, {1, 0, 5}), IsNear(Red));

    // It comes back gradually.
    view.LeaveOut({}, 0.1f);
    image = Draw();
    int rest = 0;
    for (float x = -1.2f; x < -0.8f; x += 0.02f)
        rest += Seen(image, {x, 0, 5}).R > 0;
    EXPECT_GT(rest, 2);
    EXPECT_LT(rest, 18);
    EXPECT_THAT(Seen(image, {1, 0, 5}), IsNear(Red));
    view.LeaveOut({}, 1);
    EXPECT_THAT(Seen(Draw(), {-1, 0, 5}), IsNear(Red));
}

TEST_F(WorldPictureTest, FromBehindAWallOneSeesTheRoomsAndNothingBesideThem) {
    AddBox({0, 0, 20}, Plain(Red), 30);
    auto& view = Camera->Node().Add<ClearView>();
    view._rooms = {PlacementMatrix({-1, 0, 4}, Quaternion(1, 0, 0, 0), {2, 2, 3})};
    view._wall = Color32(Green);
    const auto seen = [&](const Vector3& place) { return Seen(Draw(), place); };
    EXPECT_THAT(seen({-1, 0, 4}), IsNear(Red)) << "through a window of the room";
    EXPECT_THAT(seen({1, 0, 4}), IsNear(Green));

    // A second room, and a wall that fades.
    view._rooms.push_back(PlacementMatrix({1, 0, 4}, Quaternion(1, 0, 0, 0), {2, 1, 3}));
    view._wall.A = 0.5f;
    EXPECT_THAT(seen({1, 0, 4}), IsNear(Red));
    EXPECT_THAT(seen({1, 1.5f, 4}), IsNear(Color32(128, 128, 0)));

    // The near end of a room is left out, together with its side wall.
    view._wall.A = 1;
    view._cut = Plane::Through({0, 0, 5}, Axis::Forward);
    EXPECT_THAT(seen({-1.9f, 0, 3}), IsNear(Green));
    EXPECT_THAT(seen({-1, 0, 4}), IsNear(Red));
}

TEST_F(WorldPictureTest, FogHidesWhatIsFarAwayAndTheSkyIsBehindEverything) {
    Camera->SetClearMode(ClearMode::Sky);
    AddBox({-1, 0, 5}, Plain(Red));
    AddBox({40, 0, 100}, Plain(Red), 30);
    Part<Environment>().SetFog(Color32(Green), 20, 60);
    const auto sky = Make<Material>(Part<BuiltInShaders>().Sky());
    for (const char* part : {"_TopColor", "_HorizonColor", "_BottomColor"})
        sky->SetColor(ShaderPropertyId(part), Color32(Blue));
    Part<Environment>().SetSkyMaterial(sky);
    const Image image = Draw();
    EXPECT_THAT(Seen(image, {-1, 0, 4.5f}), IsNear(Red));
    EXPECT_THAT(Seen(image, {40, 0, 85}), IsNear(Green));
    EXPECT_THAT(At(image, {80, 110}), IsNear(Blue));
}

TEST_F(WorldPictureTest, CamerasDrawIntoTexturesWhenAsked) {
    AddBox({0, 1, 5}, Plain(Red)).Node().SetLayer(3);
    AddBox({0, -1, 5}, Plain(Green));
    SceneNode& node = NewNode("Portrait");
    auto& portrait = node.Add<Engine::Camera>();
    portrait.SetEnabled(false);
    portrait.SetOrthographic(true);
    portrait.SetOrthographicSize(2);
    portrait.SetClearMode(ClearMode::Color);
    portrait.SetBackgroundColor(Color::Clear);
    portrait.SetLayers(LayerMask::Of(3));
    const auto texture = Make<RenderTexture>(32, 64);
    portrait.SetTargetTexture(texture);
    portrait.Render();
    const Image image = texture->ReadPixels();
    ASSERT_EQ(image.Width(), 32);
    ASSERT_EQ(image.Height(), 64);
    EXPECT_THAT(At(image, {16, 48}), IsNear(Red));
    EXPECT_THAT(At(image, {16, 16}), IsNear(Color32(0, 0, 0, 0))) << "another layer";

    // The texture shows the picture the right way up.
    const auto shown = Plain(Color::White);
    shown->SetMainTexture(texture);
    MeshRenderer& screen = AddBox({0, 0, 2}, shown);
    screen.Node().SetLayer(1);
    const Image wall = Draw();
    EXPECT_THAT(Seen(wall, {0, 0.25f, 1.5f}), IsNear(Red));
}

TEST_F(WorldPictureTest, AnObjectMayRenderAnotherCameraBeforeItIsDrawn) {
    AddBox({-1, 0, 5}, Plain(Red));
    auto& behind = NewNode("Behind").Add<Engine::Camera>();
    behind.SetEnabled(false);
    behind.Transform().SetPosition({0, 0, 3});
    behind.SetTargetTexture(Make<RenderTexture>(16, 16));
    const auto shown = Plain(Color::White);
    shown->SetMainTexture(behind.TargetTexture());
    AddBox({1, 0, 5}, shown).Node().Add<Mirror>()._camera = behind;
    AddBox({0, 1, 5}, Plain(Green));
    const Image image = Draw();
    EXPECT_THAT(Seen(image, {-1, 0, 4.5f}), IsNear(Red));
    EXPECT_THAT(Seen(image, {0, 1, 4.5f}), IsNear(Green));
    EXPECT_THAT(At(behind.TargetTexture()->ReadPixels(), {1, 7}), IsNear(Red));
}

TEST_F(WorldPictureTest, ARenderTextureThatWasNeverDrawnIsEmpty) {
    const auto screen = Plain(Color::White);
    screen->SetMainTexture(Make<RenderTexture>(8, 8));
    AddBox({-1, 0, 5}, screen);
    AddBox({1, 0, 5}, Plain(Red));
    const Image image = Draw();
    EXPECT_EQ(Seen(image, {-1, 0, 4.5f}).R, 0);
    EXPECT_THAT(Seen(image, {1, 0, 4.5f}), IsNear(Red)) << "drawn after it";
}

TEST_F(WorldPictureTest, MirroredObjectsShowTheirOutsidesToo) {
    SceneNode& sun = NewNode("Sun");
    sun.Add<Light>().SetCastsShadows(false);
    MeshRenderer& box = AddBox({0, 0, 5}, Make<Material>());
    box.Transform().SetEuler({0, 30, 0});
    const Color32 usual = Seen(Draw(), {0, 0, 4.5f});
    box.Transform().SetLocalScale({-1, 1, 1});
    EXPECT_THAT(Seen(Draw(), {0, 0, 4.5f}), IsNear(usual));
}

TEST_F(WorldPictureTest, SpritesStretchBetweenTheirEdges) {
    Image pixels(4, 4, Blue);
    for (int i = 0; i < 4; ++i)
        pixels.At(0, i) = Red;
    const auto texture = Make<Texture>(pixels);
    texture->SetFilter(TextureFilter::Point);
    const auto sprite =
        Make<Sprite>(texture, Rect{0, 0, 4, 4}, Vector2(0, 0), 4.0f, SpriteBorder{1, 0, 0, 0});
    SceneNode& node = NewNode("Bar");
    node.Transform().SetPosition({-1, 0, 4});
    auto& renderer = node.Add<SpriteRenderer>();
    renderer.SetSprite(sprite);
    EXPECT_EQ(renderer.Size(), Vector2(1, 1));
    renderer.SetSize(Vector2(2, 0.5f));
    const Image image = Draw();
    EXPECT_THAT(Seen(image, {-0.87f, 0.25f, 4}), IsNear(Red)) << "as wide as in the picture";
    EXPECT_THAT(Seen(image, {-0.6f, 0.25f, 4}), IsNear(Blue));
    EXPECT_THAT(Seen(image, {0.9f, 0.25f, 4}), IsNear(Blue));
    EXPECT_THAT(Seen(image, {0, 0.6f, 4}), IsNear(Black));
}

TEST_F(WorldPictureTest, TrailsShowWhereTheirObjectHasBeenForAWhile) {
    SceneNode& node = NewNode("Bullet");
    auto& trail = node.Add<TrailRenderer>();
    trail._startWidth = trail._endWidth = 0.5f;
    trail._endColor = Color::White;
    trail.SetEmitting(false);
    node.Transform().SetPosition({0, 3, 8});
    Turn(0.1);
    node.Transform().SetPosition({-2, 0, 8});
    trail.SetEmitting(true);
    Turn(0.1);
    node.Transform().SetPosition({2, 0, 8});
    Turn(0.1);
    Image image = Draw();
    EXPECT_THAT(Seen(image, {0, 0, 8}), IsNear(White));
    EXPECT_THAT(Seen(image, {-1, 1.5f, 8}), IsNear(Black)) << "did not emit there";
    Turn(1.5);
    image = Draw();
    EXPECT_THAT(Seen(image, {0, 0, 8}), IsNear(Black));
}

TEST_F(WorldPictureTest, EdgesAreSmoothUnlessSwitchedOff) {
    AddBox({0, 0, 5}, Plain(White)).Transform().SetEuler({0, 0, 30});
    const auto countGray = [](const Image& image) {
        return std::ranges::count_if(
            image.Pixels(), [](const Color32& color) { return color.R > 0 && color.R < 255; });
    };
    EXPECT_GT(countGray(Draw()), 20);
    Part<Graphics>().SetSmoothEdges(false);
    const Image image = Draw();
    EXPECT_EQ(countGray(image), 0);
    EXPECT_THAT(Seen(image, {0, 0, 4.5f}), IsNear(White));
}

TEST_F(WorldPictureTest, AFigureHasASoftRoundShadowOnTheGroundAndOnSteps) {
    Camera->Transform().SetPlacement({0, 6, 0}, LookRotation({0, -1, 0}, Axis::Forward));
    AddBox({0, -5, 0}, Plain(White), 10);
    AddBox({5, -4.7f, 0}, Plain(White), 10); // a step up, from x = 0 on
    SceneNode& figure = NewNode("Figure");
    const auto foot = Make<Mesh>();
    foot->SetPositions({{0, 0.2f, 0.2f}, {0, 0.2f, 0.4f}, {-0.2f, 0.2f, 0.4f}, {-0.2f, 0.2f, 0.2f}});
    foot->SetSubMesh(0, {0, 3, 2, 0, 2, 1});
    foot->SetBoneWeights(std::vector<BoneWeight>(4, BoneWeight{{0}, {1}}));
    foot->SetBindPoses({Matrix4(1)});
    auto& body = figure.Add<SkinnedMeshRenderer>();
    body.SetMesh(foot);
    body.SetBones({&figure.Transform()});
    body.SetSharedMaterial(Plain(Red));
    auto& shadow = figure.Add<DecalProjector>();
    shadow._size = {2, 2, 2};
    Image image = Draw();
    EXPECT_THAT(Seen(image, {-0.2f, 0, 0}), IsNear(Color32(128, 128, 128)));
    EXPECT_THAT(Seen(image, {0.2f, 0.3f, 0}), IsNear(Color32(128, 128, 128))) << "on the step";
    EXPECT_THAT(Seen(image, {-0.1f, 0.2f, 0.3f}), IsNear(Red)) << "not on the figure itself";
    const Color32 rim = Seen(image, {-0.7f, 0, 0});
    EXPECT_TRUE(rim.R > 150 && rim.R < 240) << "soft";
    EXPECT_THAT(Seen(image, {-0.8f, 0, 0.8f}), IsNear(White)) << "round";
    EXPECT_THAT(Seen(image, {-1.2f, 0, 0}), IsNear(White));

    // The ground is too far below the figure.
    figure.Transform().SetPosition({0, 2, 0});
    image = Draw();
    EXPECT_THAT(Seen(image, {-0.2f, 0, 0}), IsNear(White));
    figure.Transform().SetPosition({});

    // The shadow is the same in a part of the screen.
    Camera->SetViewRectangle({0.5f, 0.25f, 0.5f, 0.5f});
    EXPECT_THAT(Seen(Draw(), {-0.2f, 0, 0}), IsNear(Color32(128, 128, 128)));
}

TEST_F(WorldPictureTest, FlatTrailsLieOnTheGround) {
    SceneNode& node = NewNode("Wheel");
    auto& trail = node.Add<TrailRenderer>();
    trail._liesFlat = true;
    trail._startWidth = trail._endWidth = 1;
    trail._endColor = Color::White;
    node.Transform().SetPosition({-2, -1, 8});
    Turn(0.1);
    node.Transform().SetPosition({2, -1, 8});
    Turn(0.1);
    const Image fromTheSide = Draw();
    EXPECT_THAT(Seen(fromTheSide, {0, -0.7f, 8}), IsNear(Black)) << "a band that faces the camera is here";
    Camera->Transform().SetPlacement({0, 5, 8}, LookRotation({0, -1, 0}, Axis::Forward));
    const Image fromAbove = Draw();
    EXPECT_THAT(Seen(fromAbove, {0, -1, 8.4f}), IsNear(White));
    EXPECT_THAT(Seen(fromAbove, {0, -1, 8.6f}), IsNear(Black));
}

TEST_F(WorldPictureTest, UnchangedDataIsNotUploadedAgain) {
    const auto material = Plain(Red);
    std::vector<MeshRenderer*> boxes;
    for (int i = 0; i < 30; ++i)
        boxes.push_back(
            &AddBox({static_cast<float>(i % 6) - 3, static_cast<float>(i / 6) - 2, 10}, material, 0.5f));
    const auto list = Make<DrawList>();
    list->AddRectangle({0, 0, 10, 10}, Blue);
    const auto turn = [&] {
        Part<Graphics>().Show(list);
        Turn();
        return Part<Graphics>().LastFrame();
    };
    EXPECT_GT(turn().UploadedBytes, 0u);
    const Graphics::Statistics again = turn();
    EXPECT_EQ(again.UploadedBytes, 0u);
    EXPECT_EQ(again.DrawCalls, 2) << "equal boxes are drawn at once";
    boxes[3]->Transform().SetPosition({0, 0, 9});
    EXPECT_GT(turn().UploadedBytes, 0u);
    EXPECT_EQ(turn().UploadedBytes, 0u);

    // Each camera has shadows of its own.
    NewNode("Sun").Add<Light>();
    auto& other = NewNode("Other").Add<Engine::Camera>();
    other.SetTargetTexture(Make<RenderTexture>(16, 16));
    other.Transform().SetPosition({200, 0, 0});
    EXPECT_GT(turn().UploadedBytes, 0u);
    EXPECT_EQ(turn().UploadedBytes, 0u);
}

TEST_F(WorldPictureTest, TexturesOfDestroyedObjectsAreFreedEvenWithoutAViewer) {
    const auto countCopies = [] {
        constexpr GLuint Most = 1000;
        int count = 0;
        for (GLuint name = 1; name < Most; ++name)
            count += glIsTexture(name);
        return count;
    };
    Part<Graphics>().SetWatched(false);
    Turn();
    const int before = countCopies();
    for (int i = 0; i < 3; ++i) {
        const auto picture = Make<RenderTexture>(16, 16);
        const auto list = Make<DrawList>();
        list->AddTexture({0, 0, 16, 16}, Make<Texture>(Image(8, 8, Color32(200, 210, 230))), Color32());
        Part<Graphics>().Paint(*list, *picture);
        EXPECT_GT(countCopies(), before);
    }
    Turn();
    EXPECT_EQ(countCopies(), before);
}

TEST_F(WorldPictureTest, AParticleCloseToTheCameraDoesNotHideTheView) {
    auto& drops = NewNode("Drops").Add<ParticleSystem>();
    drops.Stop();
    const auto showAt = [&](float distance) {
        Particle drop{.Position = {0, 0, distance}, .StartLifetime = 100, .RemainingLifetime = 100};
        drops.SetParticles({drop});
        return Seen(Draw(), drop.Position);
    };
    EXPECT_THAT(showAt(5), IsNear(White));
    EXPECT_THAT(showAt(0.4f), IsNear(Black));
}
