#pragma once

#include "player/movement/RemoteInterpolator.h"
#include "player/players/APlayerController.h"
#include "player/shooter/RemoteShooterModule.h"
#include "world/entities/components/TransformComponent.h"

namespace Quenlow::Zimbary::Gameplay::Player {

// Another player in the room. His position follows the server with a short delay.
class RemotePlayerController final : public APlayerController, public IPlayerHealthModuleDelegate {
public:
    using RemoteInterpolator = MovementController::RemoteInterpolator;

    RemotePlayerController(UserId userId, Server::DataStructures::RoomUserId roomUserId,
        RemoteInterpolator& interpolator, const Engine::Ref<Entities::EntityActor>& entity,
        Engine::Handle<Engine::Transform> textAboveHead, PowerUp::PowerUpList powerUps,
        Engine::Handle<Shooter::HUD::HealthBar> healthBar);

    // Sets the vehicle that he drives, or none. While he drives, received positions are those of the vehicle.
    void Driving(Engine::Handle<RemoteInterpolator> vehicle);

    // Shows a shot by the weapon in his hand.
    void PlayerFiredWeapon(const Engine::Vector3& destination);

    // Does nothing: damage is computed by the player's own client.
    void ApplyDamageReduction(float) override {}

    void OnPlayerHealthIsZero(const Engine::Vector3& deathSourcePosition) override;
    void OnPlayerHealthMoveFromZero() override;
    void Dispose() override;

private:
    using TransformComponent = Entities::Components::TransformComponent;

    void OnTransformChanged(const Engine::Counted& source);
    void OnInitialTransform(const Engine::Counted& source);
    void ApplyTransform(RemoteInterpolator& object, bool interpolate) const;
    void SetPlayerOnSlot(const std::optional<Seat>& seat, const Engine::Vector3& offset) override;
    Engine::Task<> GetUp();
    void MoveBeside(const Engine::Handle<SlotSystem::BaseSlot>& seat);
    Engine::Task<> PlaySeatAnimation(Engine::Ref<Entities::Components::SlotComponent> slot);
    void OnCustomWalkItemChanged(const Engine::Ref<CustomWalk::CustomWalkItem>& item) override;
    bool IsSeenTalking() const override;
    Engine::Task<> Die();

    const Engine::Handle<RemoteInterpolator> _interpolator;
    const Engine::Ref<TransformComponent> _transformComponent;
    const Engine::Ref<RemoteShooterModule> _shooterModule = Engine::Make<RemoteShooterModule>();
    Engine::Handle<RemoteInterpolator> _vehicleInterpolator;
    // Whether he has stopped driving and is about to get out.
    bool _hasJustDriven = false;
    // The seat that he sits on, or none.
    Engine::Handle<SlotSystem::BaseSlot> _seat;
    // Counts deaths and revivals, so that a death sound that loads slowly doesn't affect a later state.
    int _lives = 0;
};

}
