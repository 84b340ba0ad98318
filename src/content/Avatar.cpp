#include "content/Avatar.h"

#include "content/Shapes.h"
#include "engine/core/Runtime.h"
#include "player/character/CharacterController.h"
#include "player/character/PlayerMotor.h"
#include "player/movement/DefaultHorizontalMovement.h"
#include "player/movement/DefaultVerticalMovement.h"

namespace Content {

using namespace Engine;
using namespace Quenlow;
using namespace Zimbary::Gameplay::MovementController::DataProviders;
using Zimbary::GroundProbe;
using Zimbary::SurfaceType;
using Zimbary::Gameplay::Character::CharacterController;
using Zimbary::Gameplay::Character::PlayerMotor;

namespace {

constexpr float Height = 1.75f;
constexpr float Radius = 0.3f;

void BuildRunning(DefaultHorizontalMovementData& data) {
    data.DefaultSurfaceSpeed = 6;
    data.DefaultAirSpeed = 6;
}

void BuildJumping(DefaultVerticalMovementData& data) {
    data.DefaultJumpSpeed = 9.5f;
}

void BuildWading(DefaultHorizontalMovementData& data) {
    data.DefaultSurfaceSpeed = 2.5f;
    data.DefaultAirSpeed = 2.5f;
    data.StableMovementSharpness = 4;
}

void BuildHopping(DefaultVerticalMovementData& data) {
    data.DefaultJumpSpeed = 6;
}

void BuildMovements(MovementDataMap& map) {
    map._defaultMovementData = {AssetOf(BuildRunning), AssetOf(BuildJumping)};
    map._movementDataOverridesBySurfaceType.Add(
        SurfaceType::Water, {AssetOf(BuildWading), AssetOf(BuildHopping)});
}

void AddFigure(SceneNode& avatar) {
    constexpr Color32 Skin(214, 158, 122);
    constexpr Color32 Coat(222, 112, 84);
    constexpr Color32 Trousers(72, 88, 116);
    constexpr Color32 Hair(84, 58, 48);
    SceneNode& figure = avatar.AddChild("Figure");
    auto& shapes = Part<Primitives>();
    for (const float side : {-1.0f, 1.0f}) {
        AddShape(
            figure, "Leg", shapes.Capsule(), Trousers, {{side * 0.11f, 0.36f, 0}, {0.18f, 0.36f, 0.18f}});
        AddShape(figure, "Arm", shapes.Capsule(), Coat,
            {{side * 0.3f, 0.92f, 0}, {0.13f, 0.3f, 0.13f}, {0, 0, side * 12}});
    }
    AddShape(figure, "Body", shapes.Capsule(), Coat, {{0, 0.94f, 0}, {0.46f, 0.38f, 0.34f}});
    AddShape(figure, "Head", shapes.Sphere(), Skin, {{0, 1.5f, 0}, Vector3(0.38f)});
    AddShape(figure, "Hair", shapes.Sphere(), Hair, {{0, 1.56f, -0.04f}, {0.41f, 0.38f, 0.4f}});
    AddShape(figure, "Nose", shapes.Sphere(), Skin, {{0, 1.48f, 0.2f}, Vector3(0.07f)});
}

Transform& AddPoint(SceneNode& parent, std::string name, float height) {
    SceneNode& point = parent.AddChild(std::move(name));
    point.Transform().SetLocalPosition({0, height, 0});
    return point.Transform();
}

void AddCamera(SceneNode& avatar, CharacterController& controller) {
    controller._cameraTargetBottomRig = AddPoint(avatar, "LowTarget", 1.7f);
    controller._cameraTargetMiddleRig = AddPoint(avatar, "MiddleTarget", 1.45f);
    controller._cameraTargetTopRig = AddPoint(avatar, "HighTarget", 1);

    SceneNode& node = avatar.AddChild("Camera");
    node.SetActive(false);
    auto& camera = node.Add<FreeLookCamera>();
    camera._lens = {48, 0.2f, 400};
    camera._follow = avatar.Transform();
    camera._bottom = {0.35f, 3.2f, controller._cameraTargetBottomRig};
    camera._middle = {2.6f, 5.5f, controller._cameraTargetMiddleRig};
    camera._top = {6.5f, 4.5f, controller._cameraTargetTopRig};
    camera._followLag = 0.08f;
    camera._lookLag = 0.08f;
    controller._playerCamera = camera;
}

}

void BuildAvatar(SceneNode& avatar) {
    avatar.SetTag("Player");
    auto& capsule = avatar.Add<CapsuleCollider>();
    capsule.SetRadius(Radius);
    capsule.SetHeight(Height);
    capsule.SetCenter({0, Height / 2, 0});
    auto& controller = avatar.Add<CharacterController>();
    controller.Motor = avatar.Add<PlayerMotor>();
    controller._groundProbe = avatar.Add<GroundProbe>();
    controller._movementDataMap = AssetOf(BuildMovements);
    AddFigure(avatar);
    AddCamera(avatar, controller);
}

}
