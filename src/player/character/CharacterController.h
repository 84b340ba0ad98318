#pragma once

#include "avatar/IGroundingInfoProvider.h"
#include "engine/cameras/FreeLookCamera.h"
#include "engine/graphics/Camera.h"
#include "physics/CharacterMotor.h"
#include "player/character/GroundProbe.h"
#include "player/movement/data/MovementDataMap.h"
#include "ui/input/BaseInputActions.h"

#include <cstdint>

namespace Quenlow::Zimbary::Gameplay::Character {

// Steers the player's own avatar: turns what the player pushes into a way as the camera sees it, and lets the
// movements of the surface below decide how fast that is. Owns the cameras that follow the avatar, and ticks
// when its place may be sent.
class CharacterController final : public Engine::Component,
                                  public Engine::IMotorController,
                                  public IGroundingInfoProvider {
public:
    Engine::Handle<Engine::CharacterMotor> Motor;
    // How quickly the avatar turns into its way.
    float OrientationSharpness = 10;
    std::vector<Engine::Handle<Engine::Collider>> IgnoredColliders;
    // Whether the avatar's feet point where gravity pulls.
    bool OrientTowardsGravity = false;
    Engine::Vector3 Gravity{0, -30, 0};
    Engine::Handle<MovementController::DataProviders::MovementDataMap> _movementDataMap;
    // Has input actions of its own instead of the game's.
    bool _isMock = false;
    Engine::Handle<Engine::FreeLookCamera> _playerCamera;
    // What the camera looks at from its three orbits.
    Engine::Handle<Engine::Transform> _cameraTargetBottomRig;
    Engine::Handle<Engine::Transform> _cameraTargetMiddleRig;
    Engine::Handle<Engine::Transform> _cameraTargetTopRig;
    // For whoever holds a weapon; may be none where nobody does.
    Engine::Handle<Engine::FreeLookCamera> _shooterModeCamera;
    // Looks at whoever has died with a weapon in the hand.
    Engine::Handle<Engine::VirtualCamera> _deathCamera;
    Engine::Handle<GroundProbe> _groundProbe;
    // Keeps going where it went last, whatever the player pushes.
    bool BlockInputs = false;

    // Raised about 15 times a second with the sequence for a sample of the avatar's place.
    Engine::EventPort<void(std::uint8_t sequence)>& MovementStep() { return _movementStep; }

    Engine::EventPort<void(SurfaceType surface)>& OnSurfaceChanged() { return _onSurfaceChanged; }

    const Engine::Ref<MovementController::Interfaces::IHorizontalMovement>& HorizontalMovement() const {
        return _horizontalMovement;
    }

    const Engine::Ref<MovementController::Interfaces::IVerticalMovement>& VerticalMovement() const {
        return _verticalMovement;
    }

    Zimbary::GroundingInfo GroundingInfo() const override { return _groundProbe->GroundingInfo(); }

    void AllowPlayerInputs();
    void BlockPlayerInputs();

    // Whether pressing the key makes the avatar jump. Whatever else switches the controls on, a jump that is
    // not allowed stays off.
    void SetJumpAllowed(bool isAllowed);

    // Turns the avatar at once, as far as the direction is level.
    void SetCharacterRotation(const Engine::Vector3& forward, bool recenterCamera);

    // --- Cameras ---

    const Engine::Handle<Engine::FreeLookCamera>& PlayerCamera() const { return _playerCamera; }

    const Engine::Handle<Engine::FreeLookCamera>& ShooterModeCamera() const { return _shooterModeCamera; }

    // Where the camera's targets are from the avatar.
    void SetCameraTargetRigPositions(const Engine::Vector3& bottomPosition,
        const Engine::Vector3& middlePosition, const Engine::Vector3& topPosition);

    // --- With a weapon in the hand ---

    // What happens while the view goes to the avatar's shoulder, which takes so many seconds.
    using ShooterEntry = Engine::Callback<Engine::Task<>(float blendSeconds)>;

    // Goes there. Once the entry has ended, the avatar faces what the player looks at.
    void StartShooterMode(ShooterEntry entry);
    void LeaveShooterMode();

    // These two do nothing without a weapon. The camera is then on the far side of whoever has killed the
    // player.
    void ChangeCameraOnShooterDeath(const Engine::Vector3& deathSourcePosition);
    void RestoreCameraAfterShooterDeath();

    // --- Callbacks ---

    void OnCreated() override;
    void OnEnabled() override;
    void OnPhysicsStep() override;
    void OnFrame() override;
    void OnDisabled() override;
    void OnDestroyed() override;

    void UpdateRotation(Engine::Quaternion& rotation, float deltaTime) override;
    void UpdateVelocity(Engine::Vector3& velocity, float deltaTime) override;
    void AfterCharacterUpdate(float deltaTime) override;
    bool IsColliderValidForCollisions(Engine::Collider& collider) override;

private:
    void CreateMovements(const MovementController::DataProviders::MovementData& data);
    void AdjustMovementForSurface(SurfaceType surface);
    void ReadInputs();
    void CheckSurface();
    void SetUpCameras();
    void CameraLive(Engine::VirtualCamera& destination, const Engine::Handle<Engine::VirtualCamera>& origin);
    Engine::Task<> EnterShooterMode(ShooterEntry entry);
    void FaceTheView();
    void KeepJumpOff();

    Engine::Event<void(std::uint8_t)> _movementStep;
    Engine::Event<void(SurfaceType)> _onSurfaceChanged;
    Engine::Handle<Engine::Camera> _characterCamera;
    Engine::Ref<MovementController::Interfaces::IHorizontalMovement> _horizontalMovement;
    Engine::Ref<MovementController::Interfaces::IVerticalMovement> _verticalMovement;
    Engine::Ref<InputSystem::AutoGenerated::BaseInputActions> _inputActions;
    // In the world; the first up to 1 long, the second of length 1 or zero.
    Engine::Vector3 _moveInputVector{0};
    Engine::Vector3 _lookInputVector{0};
    // Real time.
    double _lastPositionUpdateTime = 0;
    std::optional<SurfaceType> _lastKnownSurface;
    bool _isJumpAllowed = true;
    bool _isOnShooterMode = false;
    bool _shooterBlendEnd = false;
    // What is still to come when the shooter camera becomes live for the first time.
    ShooterEntry _shooterEntry;
    // Counts the starts of the mode: an entry that ends late belongs to none of the later ones.
    int _shooterModes = 0;
};

}
