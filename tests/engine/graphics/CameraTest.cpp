/*
 * Checks how a camera converts between screen, viewport and world, which camera counts as the main
 * one, and which objects each camera draws. The fixture fixes the screen at 800 by 400, so
 * expected numbers follow from an aspect ratio of 2. For drawing, the tests place objects, let the
 * engine turn, and then look at what a Witness recorded or at whether a renderer was seen. Records
 * add up over a test, so the later checks compare counts.
 */
#include "engine/graphics/Camera.h"
#include "engine/device/DeviceInfo.h"
#include "engine/graphics/Primitives.h"
#include "engine/graphics/Renderer.h"
#include "engine/scene/Scene.h"
#include "support/EngineTest.h"

using namespace Engine;

namespace {

class CameraTest : public EngineTest {
protected:
    CameraTest() { Part<DeviceInfo>().SetScreenSize(800, 400); }

    static Camera& AddCamera(const std::string& name) {
        SceneNode& node = NewNode(name);
        node.SetTag("MainCamera");
        return node.Add<Camera>();
    }
};

// Records which cameras are about to draw its object.
class Witness final : public Component {
public:
    std::vector<std::string> _cameras;

    // An object that it destroys then.
    Handle<SceneNode> _victim;

    // Destroying an object here happens while cameras are at work on the scene, which the engine
    // has to withstand.
    void OnWillRender(Camera& camera) override {
        _cameras.push_back(camera.Name());
        if (_victim)
            DestroyNow(*_victim);
    }
};

MATCHER_P2(IsAt, point, tolerance, "") {
    // Converts the point once, so that callers can pass any type that turns into a Vector3. The
    // comparison includes the tolerance itself, so a tolerance of 0 asks for the exact point.
    const Vector3 expected = point;
    *result_listener << fmt::format("which is ({}, {}, {})", arg.x, arg.y, arg.z);
    return Distance(arg, expected) <= tolerance;
}

}

TEST_F(CameraTest, FindsPointsOnTheScreenAndBack) {
    Camera& camera = AddCamera("Camera");
    camera.Transform().SetPlacement({3, 4, 5}, FromEuler(20, 130, 0));
    // The scale must not change what the camera sees: the checks below expect the distances of an
    // unscaled camera.
    camera.Node().Transform().SetLocalScale({2, 3, 4});
    for (const bool isOrthographic : {false, true}) {
        camera.SetOrthographic(isOrthographic);
        const Vector3 forward = camera.Transform().Forward();
        // The third coordinate is the distance ahead in world units, not a depth between 0 and 1.
        EXPECT_THAT(
            camera.WorldToViewport(Vector3(3, 4, 5) + forward * 10.0f), IsAt(Vector3(0.5f, 0.5f, 10), 1e-4f));
        EXPECT_THAT(
            camera.WorldToScreen(Vector3(3, 4, 5) + forward * 10.0f), IsAt(Vector3(400, 200, 10), 1e-2f));
        const Vector3 point(120, 333, 25);
        const Vector3 world = camera.ScreenToWorld(point);
        EXPECT_THAT(camera.WorldToScreen(world), IsAt(point, 1e-2f));
        // The ray through the point meets it, and so does what is drawn.
        const Ray ray = camera.ScreenToRay(Vector2(point));
        EXPECT_NEAR(Length(ray.Direction), 1, 1e-5f);
        EXPECT_THAT(ray.At(Distance(ray.Origin, world)), IsAt(world, 1e-3f));
        const Vector4 drawn = camera.ProjectionMatrix() * camera.ViewMatrix() * Vector4(world, 1);
        // Dividing by w gives coordinates from -1 to 1 across the screen: 120 / 400 - 1 = -0.7 and
        // 333 / 200 - 1 = 0.665.
        EXPECT_NEAR(drawn.x / drawn.w, point.x / 400 - 1, 1e-4f);
        EXPECT_NEAR(drawn.y / drawn.w, point.y / 200 - 1, 1e-4f);
    }
    camera.SetOrthographic(false);
    // At distance 0 a perspective view shrinks to a point, the camera's own position, and must not
    // give invalid numbers.
    EXPECT_THAT(camera.ViewportToWorld({0.5f, 0.5f, 0}), IsAt(Vector3(3, 4, 5), 0.0f));
}

TEST_F(CameraTest, HasItsFieldOfViewInItsPartOfTheScreen) {
    Camera& camera = AddCamera("Camera");
    camera.SetFieldOfView(90);
    // The angle is the vertical one: 10 ahead, 90 degrees reach 10 * tan(45°) = 10 up, and twice
    // that sideways.
    EXPECT_THAT(camera.ViewportToWorld({1, 1, 10}), IsAt(Vector3(20, 10, 10), 1e-4f));
    camera.SetViewRectangle({0.5f, 0, 0.5f, 1});
    EXPECT_EQ(camera.PixelRectangle(), (Rect{400, 0, 400, 400}));
    // The right half of the screen is square, so its lower left corner lies as far left as down.
    EXPECT_THAT(camera.ScreenToWorld({400, 0, 10}), IsAt(Vector3(-10, -10, 10), 1e-4f));
    camera.SetTargetTexture(Make<RenderTexture>(100, 50));
    camera.SetViewRectangle({0, 0, 1, 1});
    EXPECT_THAT(camera.WorldToScreen({0, 0, 10}), IsAt(Vector3(50, 25, 10), 1e-4f));
}

TEST_F(CameraTest, TheMainCameraIsTheFirstThatIsOn) {
    EXPECT_FALSE(Camera::Main());
    NewNode("Other").Add<Camera>();
    // A camera without the tag does not count as the main one.
    EXPECT_FALSE(Camera::Main());
    Camera& first = AddCamera("First");
    Camera& second = AddCamera("Second");
    EXPECT_EQ(Camera::Main().Get(), &first);
    first.Node().SetActive(false);
    EXPECT_EQ(Camera::Main().Get(), &second);
    DestroyNow(second.Node());
    // The first camera still exists but is inactive, so none is left.
    EXPECT_FALSE(Camera::Main());
}

TEST_F(CameraTest, ObjectsAreNotifiedBeforeTheyAreDrawn) {
    const auto addBox = [](const Vector3& position, int layer) -> Witness& {
        SceneNode& node = NewNode("Box");
        node.Transform().SetPosition(position);
        node.SetLayer(layer);
        auto& renderer = node.Add<MeshRenderer>();
        renderer.SetMesh(Part<Primitives>().Box());
        renderer.SetSharedMaterial(Make<Material>());
        return node.Add<Witness>();
    };
    Camera& first = AddCamera("First");
    Camera& second = AddCamera("Second");
    // The lower order draws first, which is why "Second" comes before "First" in the record below.
    second.SetDrawOrder(-1);
    second.SetLayers(LayerMask::Of(2));
    Witness& near = addBox({0, 0, 10}, 2);
    Witness& far = addBox({0, 0, 500}, 4);
    Witness& behind = addBox({0, 0, -10}, 2);
    Turn();
    EXPECT_THAT(near._cameras, testing::ElementsAre("Second", "First"));
    EXPECT_THAT(far._cameras, testing::ElementsAre("First"));
    EXPECT_THAT(behind._cameras, testing::IsEmpty());

    std::array<float, 32> distances{};
    // Layers left at 0 keep the camera's usual range: the near box on layer 2 is still drawn.
    distances[4] = 300;
    first.SetLayerDistances(distances);
    // With this camera off, a turn adds one entry to the near box instead of two: 2 + 1 = 3.
    second.SetEnabled(false);
    Turn();
    EXPECT_EQ(near._cameras.size(), 3u);
    EXPECT_EQ(far._cameras.size(), 1u) << "farther than its layer is drawn";

    // This box is ten units ahead, but farther away than that.
    Witness& aside = addBox({6, 0, 10}, 5);
    distances[5] = 10;
    first.SetLayerDistances(distances);
    Turn();
    EXPECT_EQ(aside._cameras.size(), 1u);
    // Measured along the view the box is 10 away, but in a straight line sqrt(6 * 6 + 10 * 10),
    // about 11.7, which is beyond the limit of 10. The count therefore stays at 1.
    first.SetSphericalLayerDistances(true);
    Turn();
    EXPECT_EQ(aside._cameras.size(), 1u);

    // The near box destroys this new one while both are about to be drawn. The handle turns false
    // once its object is gone.
    near._victim = &addBox({1, 0, 10}, 2).Node();
    Turn();
    EXPECT_FALSE(near._victim);
}

TEST_F(CameraTest, SeesObjectsThatComeIntoViewInAnyWay) {
    AddCamera("Camera").SetLayers(LayerMask::Of(0));
    SceneNode& carrier = NewNode("Carrier");
    SceneNode& node = carrier.AddChild("Thing");
    node.Transform().SetLocalPosition({0, 0, 10});
    auto& thing = node.Add<MeshRenderer>();
    const auto corners = [](float size) {
        return std::vector<Vector3>{{-size, -size, 0}, {-size, size, 0}, {size, size, 0}};
    };
    const auto triangle = [&](float size) {
        return Make<Mesh>(
            corners(size), std::vector<Vector3>(), std::vector<Vector2>(), Mesh::Indices{0, 1, 2});
    };
    const Ref<Mesh> small = triangle(1);
    // Four ways to come into view, of which only the first moves the carrier. At size 2000 the
    // triangle reaches back to the camera from 1000 units aside.
    const std::map<std::string, std::function<void()>> ways{
        {"What carries it moves.", [&] { carrier.Transform().SetPosition({}); }},
        {"It gets another parent.", [&] { node.SetParent(nullptr, OnReparent::KeepLocalPlace); }},
        {"It gets another mesh.", [&] { thing.SetMesh(triangle(2000)); }},
        {"Its mesh grows.", [&] { small->SetPositions(corners(2000)); }},
    };
    for (const auto& [name, comeIntoView] : ways) {
        // Undoes whatever the way before has changed, so each starts with the small triangle out
        // of view.
        small->SetPositions(corners(1));
        thing.SetMesh(small);
        node.SetParent(&carrier, OnReparent::KeepLocalPlace);
        carrier.Transform().SetPosition({1000, 0, 0});
        Turn(0.1, 3);
        // It must first count as unseen, or the check after the change would prove nothing.
        EXPECT_FALSE(thing.WasSeen()) << name;
        comeIntoView();
        Turn(0.1, 2);
        EXPECT_TRUE(thing.WasSeen()) << name;
    }
    // The last way has left the object in view, so from here on only its layer decides. The camera
    // draws layer 0 alone.
    node.SetLayer(3);
    Turn(0.1, 3);
    EXPECT_FALSE(thing.WasSeen());
    node.SetLayer(0);
    Turn(0.1, 2);
    EXPECT_TRUE(thing.WasSeen());
}
