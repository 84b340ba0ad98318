#pragma once

#include "foundation/values/ObservableValue.h"
#include "player/health/HealthBar.h"
#include "session/features/EnemyShooterFeature.h"
#include "world/entities/components/PlayerHealthComponent.h"

namespace Quenlow::Zimbary::Gameplay::Player {

class IPlayerHealthModuleDelegate {
public:
    virtual ~IPlayerHealthModuleDelegate() = default;
    // The player has died. The argument is the position of the damage's source.
    virtual void OnPlayerHealthIsZero(const Engine::Vector3& deathSourcePosition) = 0;
    virtual void OnPlayerHealthMoveFromZero() = 0;
};

// A player's health. The local player's module computes it and sends it to the server; modules of remote
// players follow the server.
class PlayerHealthModule final : public Engine::Counted {
public:
    using HealthComponent = Entities::Components::PlayerHealthComponent;
    using ShooterFeature = Shooter::Server::EnemyShooterFeature;

    // The points of full health.
    static constexpr float MAX_HEALTH = 100;

    enum class Owner : bool { Local, Remote };

    // Remote players have a health bar; the local player has a particle effect for hits that his clothes
    // reduce. Both may be none.
    PlayerHealthModule(IPlayerHealthModuleDelegate& moduleDelegate, Engine::Ref<ShooterFeature> feature,
        Engine::Ref<HealthComponent> healthComponent, Owner owner,
        Engine::Handle<Shooter::HUD::HealthBar> healthBar, Engine::Handle<Engine::SceneNode> armorParticle);

    const Engine::Handle<Shooter::HUD::HealthBar>& HealthBar() const { return _healthBar; }

    const Engine::Handle<Engine::SceneNode>& ArmorParticle() const { return _armorParticle; }

    // As a fraction of 1.
    float CurrentHealthPercent() const { return _currentHealthPercentage.Value(); }

    using HealthHandler = Engine::Callback<void(const float&)>;

    void SubscribeToHealthChanges(const HealthHandler& callback) {
        _currentHealthPercentage.Changed().Subscribe(callback);
    }

    void UnsubscribeToHealthChanges(const HealthHandler& callback) {
        _currentHealthPercentage.Changed().Unsubscribe(callback);
    }

    // Applies a hit by an enemy to the local player. Does nothing while he is dead.
    void ReceiveHit(float attackDamage, const Entities::EntityId& sourceEntityId,
        const Engine::Vector3& damageSourcePosition);

    // Restores the local player's full health when he respawns.
    void ResetHealth();

    // The part of each hit that the player's clothes absorb, as a fraction of 1.
    void ChangeDamageReductionValue(float value) { _damageReduction = value; }

private:
    void CurrentHealthPercentageChanged(const float& percentage);
    void OnRemotePlayerHealthChanged(const float& health);
    void ShowOnBar(float percentage) const;

    const Engine::Handle<IPlayerHealthModuleDelegate> _moduleDelegate;
    const Engine::Ref<ShooterFeature> _enemyShooterFeature;
    const Engine::Ref<HealthComponent> _healthComponent;
    const Owner _owner;
    const Engine::Handle<Shooter::HUD::HealthBar> _healthBar;
    const Engine::Handle<Engine::SceneNode> _armorParticle;
    Utils::ObservableValue<float> _currentHealthPercentage{1};
    bool _onDeathCooldown = false;
    float _damageReduction = 0;
    Engine::Vector3 _lastDamageSourcePosition{0};
};

}
