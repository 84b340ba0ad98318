#pragma once

#include "foundation/values/ObservableValue.h"
#include "player/health/HealthBar.h"
#include "session/features/EnemyShooterFeature.h"
#include "world/entities/components/PlayerHealthComponent.h"

namespace Quenlow::Zimbary::Gameplay::Player {

class IPlayerHealthModuleDelegate {
public:
    virtual ~IPlayerHealthModuleDelegate() = default;
    // The player has died of something that came from there.
    virtual void OnPlayerHealthIsZero(const Engine::Vector3& deathSourcePosition) = 0;
    virtual void OnPlayerHealthMoveFromZero() = 0;
};

// How well a player is. The local player's module decides it and tells the server; those of the others follow
// what the server says.
class PlayerHealthModule final : public Engine::Counted {
public:
    using HealthComponent = Entities::Components::PlayerHealthComponent;
    using ShooterFeature = Shooter::Server::EnemyShooterFeature;

    // Points of full health.
    static constexpr float MAX_HEALTH = 100;

    enum class Whose : bool { Local, Remote };

    // Others have a bar; the local player has an object that shows how his clothes take a hit. Both may be
    // none.
    PlayerHealthModule(IPlayerHealthModuleDelegate& moduleDelegate, Engine::Ref<ShooterFeature> feature,
        Engine::Ref<HealthComponent> healthComponent, Whose whose,
        Engine::Handle<Shooter::HUD::HealthBar> healthBar, Engine::Handle<Engine::SceneNode> armorParticle);

    const Engine::Handle<Shooter::HUD::HealthBar>& HealthBar() const { return _healthBar; }

    const Engine::Handle<Engine::SceneNode>& ArmorParticle() const { return _armorParticle; }

    // A fraction of 1.
    float CurrentHealthPercent() const { return _currentHealthPercentage.Value(); }

    using HealthHandler = Engine::Callback<void(const float&)>;

    void SubscribeToHealthChanges(const HealthHandler& callback) {
        _currentHealthPercentage.Changed().Subscribe(callback);
    }

    void UnsubscribeToHealthChanges(const HealthHandler& callback) {
        _currentHealthPercentage.Changed().Unsubscribe(callback);
    }

    // An enemy has hit the local player. The dead feel nothing.
    void ReceiveHit(float attackDamage, const Entities::EntityId& sourceEntityId,
        const Engine::Vector3& damageSourcePosition);

    // The local player is back, as good as new.
    void ResetHealth();

    // How much of each hit does not reach the player, as a fraction of 1.
    void ChangeDamageReductionValue(float value) { _damageReduction = value; }

private:
    void CurrentHealthPercentageChanged(const float& percentage);
    void OnRemotePlayerHealthChanged(const float& health);
    void ShowOnBar(float percentage) const;

    const Engine::Handle<IPlayerHealthModuleDelegate> _moduleDelegate;
    const Engine::Ref<ShooterFeature> _enemyShooterFeature;
    const Engine::Ref<HealthComponent> _healthComponent;
    const Whose _whose;
    const Engine::Handle<Shooter::HUD::HealthBar> _healthBar;
    const Engine::Handle<Engine::SceneNode> _armorParticle;
    Utils::ObservableValue<float> _currentHealthPercentage{1};
    bool _onDeathCooldown = false;
    float _damageReduction = 0;
    Engine::Vector3 _lastDamageSourcePosition{0};
};

}
