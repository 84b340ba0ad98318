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

// Controls the player's own avatar: converts the input to a direction as seen from the camera, and lets the
// movement settings of the current surface compute the velocity. It also owns the cameras that follow the
// avatar, and raises MovementStep when the avatar's position may be sent.
class CharacterController final : public Engine::Component,
                                  public Engine::IMotorController,
                                  public IGroundingInfoProvider {
public:
    Engine::Handle<Engine::CharacterMotor> Motor;
    // How quickly the avatar turns into its direction of movement. Higher values are faster.
    float OrientationSharpness = 10;
    std::vector<Engine::Handle<Engine::Collider>> IgnoredColliders;
    // Whether the avatar is rotated so that its feet point along Gravity.
    bool OrientTowardsGravity = false;
    Engine::Vector3 Gravity{0, -30, 0};
    Engine::Handle<MovementController::DataProviders::MovementDataMap> _movementDataMap;
    // If true, this controller uses input actions of its own instead of the game's.
    bool _isMock = false;
    Engine::Handle<Engine::FreeLookCamera> _playerCamera;
    // The points that the camera looks at from its three orbits.
    Engine::Handle<Engine::Transform> _cameraTargetBottomRig;
    Engine::Handle<Engine::Transform> _cameraTargetMiddleRig;
    Engine::Handle<Engine::Transform> _cameraTargetTopRig;
    // The camera for aiming with a weapon; may be none if the avatar never holds one.
    Engine::Handle<Engine::FreeLookCamera> _shooterModeCamera;
    // Shows the avatar after it has died with a weapon in its hand.
    Engine::Handle<Engine::VirtualCamera> _deathCamera;
    Engine::Handle<GroundProbe> _groundProbe;
    // While true, the input is not read and the avatar keeps its last direction.
    bool BlockInputs = false;

    // Raised about 15 times per second, with the sequence number for a sample of the avatar's position.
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

    // Whether the avatar can jump. If not, jumping stays disabled even when other classes enable the avatar's
    // controls.
    void SetJumpAllowed(bool isAllowed);

    // Turns the avatar immediately. The vertical part of the direction is ignored.
    void SetCharacterRotation(const Engine::Vector3& forward, bool recenterCamera);

    // --- Cameras ---

    const Engine::Handle<Engine::FreeLookCamera>& PlayerCamera() const { return _playerCamera; }

    const Engine::Handle<Engine::FreeLookCamera>& ShooterModeCamera() const { return _shooterModeCamera; }

    // Sets the positions of the camera's targets relative to the avatar.
    void SetCameraTargetRigPositions(const Engine::Vector3& bottomPosition,
        const Engine::Vector3& middlePosition, const Engine::Vector3& topPosition);

    // --- Shooter mode: with a weapon in the hand ---

    // The steps that run while the view blends to the shooter camera. The argument is the duration of the
    // blend.
    using ShooterEntry = Engine::Callback<Engine::Task<>(float blendSeconds)>;

    // Switches to the shooter camera. When the entry has completed, the avatar starts to face the centre of
    // the view.
    void StartShooterMode(ShooterEntry entry);
    void LeaveShooterMode();

    // Shows the player from the side that is opposite the source of his death. Does nothing outside the
    // shooter mode.
    void ChangeCameraOnShooterDeath(const Engine::Vector3& deathSourcePosition);
    // Gives the camera back to the player. Does nothing outside the shooter mode.
    void RestoreCameraAfterShooterDeath();

    // --- Callbacks ---

    void OnCreated() override;
    void OnEnabled() override;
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
    void CheckMovementStep();
    void SetUpCameras();
    void CameraLive(Engine::VirtualCamera& destination, const Engine::Handle<Engine::VirtualCamera>& origin);
    Engine::Task<> EnterShooterMode(ShooterEntry entry);
    void TurnToView();
    void EnforceJumpSetting();

    Engine::Event<void(std::uint8_t)> _movementStep;
    Engine::Event<void(SurfaceType)> _onSurfaceChanged;
    Engine::Handle<Engine::Camera> _characterCamera;
    Engine::Ref<MovementController::Interfaces::IHorizontalMovement> _horizontalMovement;
    Engine::Ref<MovementController::Interfaces::IVerticalMovement> _verticalMovement;
    Engine::Ref<InputSystem::AutoGenerated::BaseInputActions> _inputActions;
    // In world space, with lengths of at most 1.
    Engine::Vector3 _moveInputVector{0};
    Engine::Vector3 _lookInputVector{0};
    // The real time of the latest movement step.
    double _lastPositionUpdateTime = 0;
    std::optional<SurfaceType> _lastKnownSurface;
    bool _isJumpAllowed = true;
    bool _isOnShooterMode = false;
    bool _shooterBlendEnd = false;
    // The entry that runs when the shooter camera becomes live.
    ShooterEntry _shooterEntry;
    // Counts starts and ends of the shooter mode, so that an entry that completes late doesn't affect a later
    // one.
    int _shooterModeChanges = 0;
};

}
