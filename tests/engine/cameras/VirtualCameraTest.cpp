#include "engine/cameras/CameraDirector.h"
#include "engine/cameras/DollyCart.h"
#include "engine/cameras/FreeLookCamera.h"
#include "engine/input/Input.h"
#include "engine/input/InputActionAsset.h"
#include "engine/scene/Scene.h"
#include "support/EngineTest.h"

using namespace Engine;

namespace {

MATCHER_P2(IsAt, point, tolerance, "") {
    const Vector3 expected = point;
    *result_listener << fmt::format("which is ({}, {}, {})", arg.x, arg.y, arg.z);
    return Distance(arg, expected) <= tolerance;
}

class VirtualCameraTest : public EngineTest {
protected:
    VirtualCameraTest()
        : Eye(NewNode("Eye").Add<CameraDirector>()) {
        Eye._blendSeconds = 1;
    }

    template <class T = VirtualCamera>
    static T& AddCamera(const std::string& name, const Vector3& position = {}) {
        SceneNode& node = NewNode(name);
        node.Transform().SetPosition(position);
        return node.Add<T>();
    }

    Vector3 Place() const { return Eye.Transform().Position(); }

    CameraDirector& Eye;
};

TEST_F(VirtualCameraTest, TheViewBlendsToTheCameraThatWasEnabledLast) {
    VirtualCamera& first = AddCamera("First", {0, 0, 0});
    Turn(0.1);
    EXPECT_THAT(Place(), IsAt(Vector3(0, 0, 0), 0));

    VirtualCamera& second = AddCamera("Second", {8, 0, 0});
    second.Transform().SetEuler({0, 350, 0});
    second._lens.FieldOfView = 40;
    std::vector<std::string> events;
    const auto listen = [&](VirtualCamera& live, const Handle<VirtualCamera>& former) {
        EXPECT_EQ(Eye.Blend().To.Get(), &live);
        EXPECT_EQ(Eye.Blend().From, former);
        events.push_back(fmt::format(
            "{} from {} in {}", live.Name(), former ? former->Name() : "none", Eye.Blend().Seconds));
    };
    first.BecameLive().Subscribe(listen);
    second.BecameLive().Subscribe(listen);
    Turn(0.1);
    EXPECT_THAT(Place(), IsAt(Vector3(0, 0, 0), 1e-5f)) << "it begins where the view is";
    Turn(0.5);
    EXPECT_THAT(Place(), IsAt(Vector3(4, 0, 0), 1e-4f));
    EXPECT_NEAR(Eye.Transform().Euler().y, 355, 1e-3f);
    EXPECT_NEAR(Eye.Get<Camera>()->FieldOfView(), 50, 1e-3f);

    // The blend back begins in the middle of the first one, and from a destroyed camera.
    DestroyNow(second.Node());
    Turn(0.1);
    EXPECT_THAT(Place(), IsAt(Vector3(4, 0, 0), 1e-4f));
    Turn(1);
    EXPECT_THAT(Place(), IsAt(Vector3(0, 0, 0), 1e-5f));

    // Without any camera, the view stays.
    first.Node().SetActive(false);
    first.Transform().SetPosition({5, 0, 0});
    Turn(1);
    EXPECT_THAT(Place(), IsAt(Vector3(0, 0, 0), 1e-5f));
    first.Node().SetActive(true);
    Turn(0.1);
    Turn(0.5);
    EXPECT_THAT(Place(), IsAt(Vector3(2.5f, 0, 0), 1e-4f));

    // This camera is too far away for a blend.
    AddCamera("Far", {0, 1000, 0}).BecameLive().Subscribe(listen);
    Turn(0.1);
    EXPECT_THAT(Place(), IsAt(Vector3(0, 1000, 0), 0));
    EXPECT_THAT(events, testing::ElementsAre("Second from First in 1", "First from none in 1",
                            "First from First in 1", "Far from First in 0"));
}

TEST_F(VirtualCameraTest, ABlendKeepsUpWithARunningTarget) {
    SceneNode& runner = NewNode("Runner");
    const auto follow = [&](const Vector3& offset) {
        VirtualCamera& camera = AddCamera("Camera");
        camera._follow = runner.Transform();
        camera._followOffset = offset;
    };
    follow({0, 2, -5});
    for (int frame = 0; frame < 20; ++frame) {
        if (frame == 5)
            follow({3, 2, -5});
        runner.Transform().SetPosition({0, 0, static_cast<float>(frame)});
        Turn(0.05);
        EXPECT_NEAR(Place().z, static_cast<float>(frame) - 5, 1e-4f) << frame;
    }
}

TEST_F(VirtualCameraTest, TheLagIsConstantAndTheSameAtAnyFrameRate) {
    SceneNode& target = NewNode("Target");
    VirtualCamera& camera = AddCamera("Camera");
    camera._follow = target.Transform();
    camera._followLag = 0.2f;
    // The target runs at 6 units a second for a second, and then stands.
    const auto run = [&](const std::vector<double>& frames) {
        target.Transform().SetPosition({});
        camera.DropFormerState();
        Turn(0);
        std::vector<float> ways;
        double time = 0;
        for (std::size_t i = 0; time < 1.2 - 1e-6; ++i) {
            const double frame = frames[i % frames.size()];
            time += frame;
            const auto x = static_cast<float>(6 * std::min(time, 1.0));
            target.Transform().SetPosition({x, 0, 0});
            Turn(frame);
            ways.push_back(x - Place().x);
            // At full speed, the distance to the target is constant.
            if (time > 0.99 && time < 1.001)
                EXPECT_NEAR(ways.back(), 1.2f, 0.01f);
        }
        return ways.back();
    };
    const float atSixty = run({1 / 60.0});
    EXPECT_NEAR(atSixty, 1.2 * std::exp(-1), 0.01);
    EXPECT_NEAR(run({1 / 30.0}), atSixty, 1e-4f);
    EXPECT_NEAR(run({0.01, 0.03, 0.02, 0.04}), atSixty, 1e-4f);
}

class FreeLookCameraTest : public VirtualCameraTest {
protected:
    FreeLookCameraTest()
        : Target(NewNode("Target"))
        , Camera(AddCamera<FreeLookCamera>("Camera")) {
        Actions->Enable();
        Camera._follow = Target.Transform();
        Camera._turnAction = Actions->FindAction("Look", IfMissing::Throw);
        Camera._bottom = {0, 3, {}};
        Camera._middle = {2, 5, {}};
        Camera._top = {6, 4, {}};
    }

    const Ref<InputActionAsset> Actions = InputActionAsset::FromJson(R"json({"name": "Test", "maps": [
        {"name": "Play", "actions": [{"name": "Look", "type": "Value"}], "bindings": [
            {"path": "<Gamepad>/rightStick", "action": "Look"},
            {"path": "<VirtualMouse>/delta", "action": "Look"}]}], "controlSchemes": []})json");
    SceneNode& Target;
    FreeLookCamera& Camera;
};

TEST_F(FreeLookCameraTest, MovesOnOrbitsAroundItsTarget) {
    Target.Transform().SetPlacement({10, 0, 0}, FromEuler(0, 90, 0));
    Turn(0.1);
    EXPECT_THAT(Place(), IsAt(Vector3(5, 2, 0), 1e-4f));
    // The camera does not turn with its target.
    Target.Transform().SetEuler({0, 180, 0});
    Turn(0.1);
    EXPECT_THAT(Place(), IsAt(Vector3(5, 2, 0), 1e-4f));
    Camera.SetHeading(-90);
    Camera.SetHeight(1);
    EXPECT_EQ(Camera.Heading(), 270);
    Turn(0.1);
    EXPECT_THAT(Place(), IsAt(Vector3(10, 6, -4), 1e-4f));
    EXPECT_NEAR(Eye.Transform().Euler().x, std::atan2(6.0f, 4.0f) * RadiansToDegrees, 1e-2f);

    SceneNode& head = Target.AddChild("Head");
    head.Transform().SetLocalPosition({0, 2, 0});
    Camera._middle.Target = head.Transform();
    Camera.DropFormerState();
    Camera.SetHeading(0);
    Camera.SetHeight(0.5f);
    Turn(0.1);
    EXPECT_THAT(Place(), IsAt(Vector3(10, 2, 5), 1e-4f));
    EXPECT_THAT(Eye.Transform().Forward(), IsAt(Vector3(0, 0, -1), 1e-4f));
}

TEST_F(FreeLookCameraTest, ADragTurnsItByAnAngleAndAStickAtASpeed) {
    Camera._turnByMovement = {100, 1};
    Camera._turnPerSecond = {100, 1};
    const auto turn = [&](const char* path, const Vector2& value, double seconds, int frames) {
        Camera.SetHeading(0);
        Camera.SetHeight(0.5f);
        for (int frame = 0; frame < frames; ++frame) {
            Part<Input>().Write(path, value);
            Turn(seconds);
        }
        Part<Input>().Write(path, Vector2());
        Turn(seconds);
        return Vector2(Camera.Heading(), Camera.Height());
    };
    Turn(0.1);
    for (const int frames : {4, 8}) {
        const Vector2 dragged =
            turn("<VirtualMouse>/delta", Vector2(0.8f, 0.2f) / static_cast<float>(frames), 0.01, frames);
        EXPECT_NEAR(dragged.x, 80, 1e-2f);
        EXPECT_NEAR(dragged.y, 0.3f, 1e-4f);
        const Vector2 pushed = turn("<Gamepad>/rightStick", {1, -0.25f}, 0.8 / frames, frames);
        EXPECT_NEAR(pushed.x, 80, 1e-2f);
        EXPECT_NEAR(pushed.y, 0.7f, 1e-4f);
    }
}

TEST_F(FreeLookCameraTest, ChangesMadeWhenItBecomesLiveShowAtOnce) {
    Camera.BecameLive().Subscribe([&](VirtualCamera&, const Handle<VirtualCamera>&) {
        Camera.DropFormerState();
        Camera.SetHeading(90);
        Camera.SetHeight(0);
    });
    Turn(0.1);
    EXPECT_THAT(Place(), IsAt(Vector3(-3, 0, 0), 1e-4f));
}

}

TEST_F(VirtualCameraTest, ACartMovesEvenlyAlongItsTrack) {
    auto& track = NewNode("Track").Add<DollyTrack>();
    track.Transform().SetPosition({100, 0, 0});
    track._points = {{0, 0, 0}, {4, 0, 0}, {10, 0, 0}, {10, 0, 10}};
    auto& cart = NewNode("Cart").Add<DollyCart>();
    cart._track = track;
    const auto at = [&](float position) {
        cart.SetPosition(position);
        return cart.Transform().Position();
    };
    EXPECT_THAT(at(-1), IsAt(Vector3(100, 0, 0), 1e-4f));
    EXPECT_THAT(at(1), IsAt(Vector3(110, 0, 10), 1e-4f));
    const float step = Distance(at(0), at(0.01f));
    for (float position = 0; position < 0.985f; position += 0.01f)
        EXPECT_NEAR(Distance(at(position), at(position + 0.01f)), step, step * 0.1f) << position;
}
