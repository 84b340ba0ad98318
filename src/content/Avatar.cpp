#include "content/Avatar.h"

#include "content/avatar/Anatomy.h"
#include "content/avatar/View.h"
#include "content/building/Site.h"
#include "content/Players.h"
#include "engine/core/Clock.h"
#include "engine/core/Runtime.h"
#include "physics/Physics.h"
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
using Zimbary::Gameplay::CameraSystem::CameraWalls;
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
    SceneNode& view = avatar.AddChild("View");
    // Without clothes, it stays hidden until the player's own have come.
    Avatar::BuildView(view, avatar, avatar).ChangeDna({0, {240, 194, 160}, {96, 62, 44}});
}

Transform& AddPoint(SceneNode& parent, std::string name, float height) {
    SceneNode& point = parent.AddChild(std::move(name));
    point.Transform().SetLocalPosition({0, height, 0});
    return point.Transform();
}

template <class Camera>
Camera& AddCamera(SceneNode& avatar, std::string name) {
    SceneNode& node = avatar.AddChild(std::move(name));
    node.SetActive(false);
    auto& camera = node.Add<Camera>();
    camera._lens = {48, 0.12f, 400};
    return camera;
}

FreeLookCamera& AddFollowingCamera(SceneNode& avatar, std::string name, Transform& followed) {
    auto& camera = AddCamera<FreeLookCamera>(avatar, std::move(name));
    camera._follow = followed;
    camera._followLag = 0.08f;
    camera._lookLag = 0.08f;
    CameraWalls& walls = AddWallAvoidance(camera.Node());
    walls._leftOut._walls.Bits |= LayerMask::Of(HillsLayer).Bits;
    walls._nearest = 1.7f;
    return camera;
}

// Keeps the camera's targets at the height of a seated avatar's figure, which is lower than a standing one. A
// camera that walls keep close would otherwise look over his head.
class LoweredOnSeat final : public Component {
public:
    Handle<Engine::Transform> _hips;

    void OnLate() override {
        constexpr float UnitsPerSecond = 2;
        const Engine::Transform& avatar = *Transform().Parent();
        const Handle<SceneNode> seat = avatar.Node().Parent();
        // The avatar takes and leaves a seat at once, while his figure only begins to move there.
        const bool hasChanged = seat != std::exchange(_seat, seat);
        const float standing = Avatar::RestPointOf(Avatar::Bone::Hips).y * Avatar::FigureScale;
        const float height = seat || hasChanged ? avatar.ToLocal(_hips->Position()).y - standing
                                                : MoveTowards(Transform().LocalPosition().y, 0.0f,
                                                      UnitsPerSecond * Clock::FrameDuration());
        if (height != Transform().LocalPosition().y)
            Transform().SetLocalPosition({0, height, 0});
    }

private:
    Handle<SceneNode> _seat;
};

// The point beside the avatar's head past which the aiming camera looks. It moves in where a wall is so near
// that the point would be inside: the camera would then look out of the wall.
class Shoulder final : public Component {
public:
    void OnLate() override {
        constexpr float Width = 0.65f;
        constexpr float Clearance = 0.15f;
        constexpr float UnitsPerSecond = 2;
        const Engine::Transform& avatar = *Transform().Parent();
        const float height = Transform().LocalPosition().y;
        const Ray aside{avatar.ToWorld({0, height, 0}), avatar.Right()};
        const LayerMask walls{LayerMask::Of(WallLayer).Bits | LayerMask::Of(CanopyLayer).Bits};
        const auto wall =
            Physics::SphereCast(aside, Clearance, Width, {.Layers = walls, .Triggers = Triggers::Included});
        const float free = wall ? wall->Distance : Width;
        _width = std::min(free, _width + UnitsPerSecond * Clock::FrameDuration());
        Transform().SetLocalPosition({_width, height, 0});
    }

private:
    float _width = 0;
};

void AddCameras(SceneNode& avatar, CharacterController& controller) {
    SceneNode& targets = avatar.AddChild("Targets");
    targets.Add<LoweredOnSeat>()._hips =
        avatar.FindDescendant(Avatar::NameOf(Avatar::Bone::Hips))->Transform();
    controller._cameraTargetBottomRig = AddPoint(targets, "LowTarget", 1.7f);
    controller._cameraTargetMiddleRig = AddPoint(targets, "MiddleTarget", 1.45f);
    controller._cameraTargetTopRig = AddPoint(targets, "HighTarget", 1);

    auto& camera = AddFollowingCamera(avatar, "Camera", avatar.Transform());
    camera._bottom = {0.35f, 3.2f, controller._cameraTargetBottomRig};
    camera._middle = {2.6f, 5.5f, controller._cameraTargetMiddleRig};
    camera._top = {6.5f, 4.5f, controller._cameraTargetTopRig};
    camera.Node().Require<CameraWalls>()._furniture = LayerMask::Of(0);
    controller._playerCamera = camera;

    // The aiming camera looks past the avatar's shoulder, so that the avatar does not hide the target.
    Transform& shoulder = AddPoint(avatar, "Shoulder", 1.5f);
    shoulder.Node().Add<Shoulder>();
    auto& aiming = AddFollowingCamera(avatar, "ShooterCamera", shoulder);
    aiming._bottom = {-1.1f, 2.1f, shoulder};
    aiming._middle = {0, 2.6f, shoulder};
    aiming._top = {1.6f, 2.1f, shoulder};
    // It has no lag: an avatar that backs into a wall would outrun it, into the part that it looks through.
    aiming._followLag = 0;
    aiming._lookLag = 0;
    controller._shooterModeCamera = aiming;
    controller._deathCamera = AddCamera<VirtualCamera>(avatar, "DeathCamera");
    AddWallAvoidance(controller._deathCamera->Node())._nearest = 2.6f;
}

}

CameraWalls& AddWallAvoidance(SceneNode& camera) {
    auto& walls = camera.Add<CameraWalls>();
    walls._leftOut._walls = {LayerMask::Of(WallLayer).Bits | LayerMask::Of(CanopyLayer).Bits};
    walls._leftOut._outlines = LayerMask::Of(OutlineLayer);
    walls._leftOut._rooms = LayerMask::Of(UntouchableLayer);
    walls._leftOut._body = LayerMask::Of(OwnBodyLayer);
    return walls;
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
    // The ground is probed often, so that the jump animation starts as soon as the key is pressed.
    controller._groundProbe->_probeFrequency = 60;
    controller._movementDataMap = AssetOf(BuildMovements);
    AddFigure(avatar);
    AddCameras(avatar, controller);
}

}
