#include "content/Square.h"

#include "content/Avatar.h"
#include "engine/device/DeviceInfo.h"
#include "engine/graphics/Camera.h"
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

constexpr double Frame = 1 / 60.0;

// The player tries the square with his keys.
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
        Content::BuildTown(scene);
        SceneNode& avatar = scene.Add("Avatar");
        Content::BuildAvatar(avatar);
        avatar.Transform().SetLocalPosition({0, 0.1f, -7});
    }

    // Puts the avatar somewhere from a thing of the square, with the view in the thing's direction.
    void StartAt(const char* thing, const Vector3& offset, float turn = 0) {
        const Engine::Transform& place = FindNode(thing)->Transform();
        Avatar->Transform().SetPlacement(
            place.Position() + place.Rotation() * offset, place.Rotation() * FromEuler(0, turn, 0));
        ServiceLocator::Get<CameraService>()->ForceRecenter();
        Turn(Frame, 30);
    }

    void Hold(const char* key, double seconds) {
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
            StartAt("Pond", {0, 0, -8}, 180);
            Part<Input>().Write("<Keyboard>/w", 1);
            std::vector<Vector2> places;
            double time = 0;
            for (std::size_t i = 0; time < 2.7; ++i) {
                const double frame = frames[i % frames.size()];
                Part<Input>().Write("<VirtualMouse>/delta", Vector2(look * static_cast<float>(frame), 0));
                Turn(frame);
                time += frame;
                // Once it has caught up its speed.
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

TEST_F(SquareTest, ThereAreThingsToTryEverythingOn) {
    StartAt("Terrace", {0, 0, -5});
    Hold("<Keyboard>/w", 0.9);
    EXPECT_NEAR(Place().y, 1.2f, 0.05f) << "up the steps";
    Hold("<Keyboard>/w", 1.2);
    EXPECT_NEAR(Place().y, 0, 0.05f) << "down the ramp";
    StartAt("Terrace", {0, 0, 7}, 180);
    Hold("<Keyboard>/w", 1.1);
    EXPECT_NEAR(Place().y, 1.2f, 0.05f) << "up the ramp";

    StartAt("Rock", {0, 0, -4});
    Hold("<Keyboard>/w", 2);
    EXPECT_LT(Place().y, 0.5f) << "no way up";

    StartAt("Wall", {0, -0.6f, 3}, 180);
    Hold("<Keyboard>/w", 1);
    EXPECT_NEAR(Place().y, 0, 0.05f);
    Part<Input>().Write("<Keyboard>/w", 1);
    Hold("<Keyboard>/space", 0.35);
    Part<Input>().Write("<Keyboard>/w", 0);
    Turn(Frame, 30);
    EXPECT_NEAR(Place().y, 1.2f, 0.05f) << "on the wall";

    StartAt("Pond", {0, 0, 2}, 180);
    Hold("<Keyboard>/w", 0.4);
    const Vector3 before = Place();
    Hold("<Keyboard>/w", 0.4);
    EXPECT_NEAR(Distance(before, Place()), 0.9f, 0.1f) << "slowly through the water";
    EXPECT_THAT(Logged(LogLevel::Exception), testing::IsEmpty());
}

}
