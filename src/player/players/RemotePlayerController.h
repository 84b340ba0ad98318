#pragma once

#include "player/movement/RemoteInterpolator.h"
#include "player/players/APlayerController.h"
#include "player/shooter/RemoteShooterModule.h"
#include "world/entities/components/TransformComponent.h"

namespace Quenlow::Zimbary::Gameplay::Player {

// Somebody else in the room. He is where the server says, a little later.
class RemotePlayerController final : public APlayerController, public IPlayerHealthModuleDelegate {
public:
    using RemoteInterpolator = MovementController::RemoteInterpolator;

    RemotePlayerController(UserId userId, Server::DataStructures::RoomUserId roomUserId,
        RemoteInterpolator& interpolator, const Engine::Ref<Entities::EntityActor>& entity,
        Engine::Handle<Engine::Transform> textAboveHead, PowerUp::PowerUpList powerUps,
        Engine::Handle<Shooter::HUD::HealthBar> healthBar);

    // He drives this vehicle from now on, or none. What he sends is then the vehicle's place.
    void Driving(Engine::Handle<RemoteInterpolator> vehicle);

    // He has shot there, with what he holds.
    void PlayerFiredWeapon(const Engine::Vector3& destination);

    // Only his own client knows how hard he is hit.
    void ApplyDamageReduction(float) override {}

    void OnPlayerHealthIsZero(const Engine::Vector3& deathSourcePosition) override;
    void OnPlayerHealthMoveFromZero() override;
    void Dispose() override;

private:
    using TransformComponent = Entities::Components::TransformComponent;

    void OnTransformChanged(const Engine::Counted& source);
    void OnInitialTransform(const Engine::Counted& source);
    void Place(RemoteInterpolator& object, bool interpolate) const;
    void SetPlayerOnSlot(const std::optional<Seat>& seat, const Engine::Vector3& offset) override;
    void StandBeside(const Engine::Handle<SlotSystem::BaseSlot>& seat);
    Engine::Task<> PlaySeatAnimation(Engine::Ref<Entities::Components::SlotComponent> slot);
    void OnCustomWalkItemChanged(const Engine::Ref<CustomWalk::CustomWalkItem>& item) override;
    bool IsSeenTalking() const override;
    Engine::Task<> Die();

    const Engine::Handle<RemoteInterpolator> _interpolator;
    const Engine::Ref<TransformComponent> _transformComponent;
    const Engine::Ref<RemoteShooterModule> _shooterModule = Engine::Make<RemoteShooterModule>();
    Engine::Handle<RemoteInterpolator> _vehicleInterpolator;
    // The one that he sits on, or none.
    Engine::Handle<SlotSystem::BaseSlot> _seat;
    // Counts deaths and revivals.
    int _lives = 0;
};

}
