#include "player/health/PlayerHealthModule.h"

#include "player/health/PlayerSounds.h"

namespace Quenlow::Zimbary::Gameplay::Player {

using namespace Engine;

PlayerHealthModule::PlayerHealthModule(IPlayerHealthModuleDelegate& moduleDelegate,
    Ref<ShooterFeature> feature, Ref<HealthComponent> healthComponent, Owner owner,
    Handle<Shooter::HUD::HealthBar> healthBar, Handle<SceneNode> armorParticle)
    : _moduleDelegate(moduleDelegate)
    , _enemyShooterFeature(std::move(feature))
    , _healthComponent(std::move(healthComponent))
    , _owner(owner)
    , _healthBar(std::move(healthBar))
    , _armorParticle(std::move(armorParticle)) {
    _currentHealthPercentage.Changed().Subscribe(this, &PlayerHealthModule::CurrentHealthPercentageChanged);
    if (_owner == Owner::Local)
        return;
    _healthComponent->HealthChanged().Subscribe(this, &PlayerHealthModule::OnRemotePlayerHealthChanged);
    ShowOnBar(_healthComponent->Health() / MAX_HEALTH);
}

void PlayerHealthModule::ReceiveHit(
    float attackDamage, const Entities::EntityId& sourceEntityId, const Vector3& damageSourcePosition) {
    if (_onDeathCooldown)
        return;
    _lastDamageSourcePosition = damageSourcePosition;
    const float damage = attackDamage * (1 - _damageReduction);
    _currentHealthPercentage.SetValue(Clamp01(CurrentHealthPercent() - damage / MAX_HEALTH));
    PlayHitSound().Forget();
    _enemyShooterFeature->SendEnemyHitPlayer(sourceEntityId, damage);
    if (CurrentHealthPercent() > 0)
        return;
    _onDeathCooldown = true;
    _enemyShooterFeature->SendPlayerDeathMessage(sourceEntityId);
}

void PlayerHealthModule::ResetHealth() {
    _currentHealthPercentage.SetValue(1);
    _onDeathCooldown = false;
}

void PlayerHealthModule::CurrentHealthPercentageChanged(const float& percentage) {
    ShowOnBar(percentage);
    if (_owner == Owner::Local)
        _healthComponent->SetHealth(percentage * MAX_HEALTH);
    if (percentage <= 0)
        _moduleDelegate->OnPlayerHealthIsZero(_lastDamageSourcePosition);
    else if (_damageReduction > 0 && _armorParticle)
        _armorParticle->SetActive(true);
}

void PlayerHealthModule::OnRemotePlayerHealthChanged(const float& health) {
    const float old = CurrentHealthPercent() * MAX_HEALTH;
    _currentHealthPercentage.SetValue(std::max(health / MAX_HEALTH, 0.0f));
    // The first value may equal the initial one and then raises no event, so update the bar here.
    ShowOnBar(CurrentHealthPercent());
    if (health < old)
        PlayHitSound().Forget();
    if (health > 0 && old <= 0)
        _moduleDelegate->OnPlayerHealthMoveFromZero();
}

// The bar is visible only while the player is hurt and awake.
void PlayerHealthModule::ShowOnBar(float percentage) const {
    if (!_healthBar)
        return;
    _healthBar->SetHealth(percentage);
    if (percentage > 0 && percentage < 1)
        _healthBar->Show();
    else
        _healthBar->Hide();
}

}
