#include "content/Square.h"

#include "content/Avatar.h"
#include "content/building/Shapes.h"
#include "engine/device/DeviceInfo.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/ParticleSystem.h"
#include "engine/input/Input.h"
#include "engine/scene/Scene.h"
#include "engine/ui/UiInputModule.h"
#include "foundation/services/ServiceLocator.h"
#include "player/cameras/CameraService.h"
#include "support/EngineTest.h"
#include "ui/input/InputManager.h"

namespace {

using namespace Engine;
using Quenlow::Zimbary::Gameplay::CameraSystem::CameraService;
using Quenlow::Zimbary::Gameplay::InputSystem::InputManager;
using Quenlow::Zimbary::Gameplay::Utils::ServiceLocator;

using namespace Content;

constexpr double Frame = 1 / 60.0;

// A slab whose upper side leads from one point to another.
void AddSlope(SceneNode& parent, std::string name, const Color32& color, const Vector3& foot,
    const Vector3& top, float width) {
    constexpr float Thickness = 0.3f;
    const Quaternion rotation = LookRotation(top - foot);
    const Vector3 middle = (foot + top) / 2.0f - rotation * Axis::Up * (Thickness / 2);
    MakeSolid(AddBox(parent, std::move(name), color,
        {middle, {width, Thickness, Distance(foot, top)}, ToEuler(rotation)}));
}

// A terrace with steps on one side and a ramp on the other.
void AddTerrace(SceneNode& parent, const Place& place) {
    SceneNode& terrace = parent.AddChild("Terrace");
    terrace.Transform().SetLocalPosition(place.Position);
    terrace.Transform().SetLocalEuler(place.Euler);
    constexpr int Steps = 6;
    constexpr float Rise = 0.2f;
    constexpr float Height = Steps * Rise;
    MakeSolid(AddBox(terrace, "Floor", Paving, {{0, Height / 2, 0}, {3.4f, Height, 3}}));
    for (int step = 1; step < Steps; ++step) {
        const float height = Rise * static_cast<float>(step);
        const float front = -1.5f - 0.5f * static_cast<float>(Steps - step);
        MakeSolid(AddBox(terrace, "Step", step % 2 == 0 ? Stone : White,
            {{0, height / 2, (front - 1.5f) / 2}, {2.4f, height, -1.5f - front}}));
    }
    AddSlope(terrace, "Ramp", Stone, {0, 0, 5.5f}, {0, Height, 1.5f}, 2.4f);
}

// A pyramid's side, too steep to stand on.
void AddRock(SceneNode& parent, const Place& place) {
    SceneNode& rock = parent.AddChild("Rock");
    rock.Transform().SetLocalPosition(place.Position);
    rock.Transform().SetLocalEuler(place.Euler);
    MakeSolid(AddBox(rock, "Top", Stone, {{0, 1.3f, 1}, {4, 2.6f, 2}}));
    AddSlope(rock, "Side", {168, 158, 148}, {0, 0, -1.5f}, {0, 2.6f, 0.05f}, 4);
}

// The avatar on the square's meadow with things to climb. Keys steer it.
class SquareTest : public EngineTest {
protected:
    SquareTest() {
        Part<DeviceInfo>().SetScreenSize(1280, 720);
        ServiceLocator::Add(Make<InputManager>(NewNode("Input").Add<UiInputModule>()));
        ServiceLocator::Add(Make<CameraService>());
        Part<Scenes>().LoadNow("Square", BuildTownWithAvatar);
        Avatar = FindNode("Avatar");
    }

    static void BuildTownWithAvatar(Scene& scene) {
        SceneNode& square = BuildTown(scene);
        AddTerrace(square, {{-16, 0, -36}, Vector3(1), {}});
        AddRock(square, {{16, 0, -32}, Vector3(1), {}});
        MakeSolid(AddBox(square, "Wall", Stone, {{10, 0.6f, -40}, {4, 1.2f, 1}}));
        SceneNode& avatar = scene.Add("Avatar");
        BuildAvatar(avatar);
        avatar.Transform().SetLocalPosition({0, 0.1f, -7});
    }

    // Puts the avatar at this offset from a thing in the square, and turns the view in the thing's direction.
    void StartAt(const char* thing, const Vector3& offset, float turn = 0) {
        const Engine::Transform& place = FindNode(thing)->Transform();
        Avatar->Transform().SetPlacement(
            place.Position() + place.Rotation() * offset, place.Rotation() * FromEuler(0, turn, 0));
        ServiceLocator::Get<CameraService>()->ForceRecenter();
        Turn(Frame, 30);
    }

    void HoldKey(const char* key, double seconds) {
        Part<Input>().Write(key, 1);
        Turn(Frame, static_cast<int>(std::lround(seconds / Frame)));
        Part<Input>().Write(key, 0);
    }

    Vector3 Place() const { return Avatar->Transform().Position(); }

    Handle<SceneNode> Avatar;
};

TEST_F(SquareTest, TheAvatarNeverTremblesInTheView) {
    for (const std::vector<double>& frames :
        {std::vector{1 / 60.0}, {1 / 30.0}, {0.011, 0.024, 0.016, 0.019}}) {
        for (const float look : {0.0f, 0.02f}) {
            StartAt("Pond", {0, 0, -4}, 180);
            Part<Input>().Write("<Keyboard>/w", 1);
            std::vector<Vector2> places;
            double time = 0;
            for (std::size_t i = 0; time < 2.7; ++i) {
                const double frame = frames[i % frames.size()];
                Part<Input>().Write("<VirtualMouse>/delta", Vector2(look * static_cast<float>(frame), 0));
                Turn(frame);
                time += frame;
                // After the avatar has reached its full speed.
                if (time > 1)
                    places.emplace_back(Camera::Main()->WorldToScreen(Place()));
            }
            Part<Input>().Write("<Keyboard>/w", 0);
            float most = 0;
            for (std::size_t i = 1; i < places.size(); ++i)
                most = std::max(most, Distance(places[i], places[i - 1]));
            EXPECT_LT(most, 0.2f) << "pixels in a frame of " << frames[0] << " s, looking " << look;
        }
    }
}

TEST_F(SquareTest, TheAvatarClimbsStepsRampsAndWallsButNoRocks) {
    StartAt("Terrace", {0, 0, -5});
    HoldKey("<Keyboard>/w", 0.9);
    EXPECT_NEAR(Place().y, 1.2f, 0.05f) << "up the steps";
    HoldKey("<Keyboard>/w", 1.2);
    EXPECT_NEAR(Place().y, 0, 0.05f) << "down the ramp";
    StartAt("Terrace", {0, 0, 7}, 180);
    HoldKey("<Keyboard>/w", 1.1);
    EXPECT_NEAR(Place().y, 1.2f, 0.05f) << "up the ramp";

    StartAt("Rock", {0, 0, -4});
    HoldKey("<Keyboard>/w", 2);
    EXPECT_LT(Place().y, 0.5f) << "no way up";

    StartAt("Wall", {0, -0.6f, 3}, 180);
    HoldKey("<Keyboard>/w", 1);
    EXPECT_NEAR(Place().y, 0, 0.05f);
    Part<Input>().Write("<Keyboard>/w", 1);
    HoldKey("<Keyboard>/space", 0.35);
    Part<Input>().Write("<Keyboard>/w", 0);
    Turn(Frame, 30);
    EXPECT_NEAR(Place().y, 1.2f, 0.05f) << "on the wall";

    StartAt("Pond", {0, 0, 2}, 180);
    HoldKey("<Keyboard>/w", 0.4);
    const Vector3 before = Place();
    HoldKey("<Keyboard>/w", 0.4);
    EXPECT_NEAR(Distance(before, Place()), 0.9f, 0.1f) << "slowly through the water";
    EXPECT_THAT(Logged(LogLevel::Exception), testing::IsEmpty());
}

TEST_F(SquareTest, TheFountainsDropsDontCoverTheViewOfACameraAmongThem) {
    const auto drops = FindNode("Fountain")->GetInChildren<ParticleSystem>();
    StartAt("Fountain", {0, 0, 4});
    EXPECT_FALSE(drops->IsEnabled());
    StartAt("Fountain", {0, 0, -4});
    EXPECT_TRUE(drops->IsEnabled());
}

}
