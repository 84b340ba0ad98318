#pragma once

#include "avatar/view/CharacterView.h"
#include "player/character/CharacterController.h"
#include "player/health/PlayerHealthModule.h"

namespace Quenlow::Zimbary::Gameplay::Player {

class IShooterModeDelegate {
public:
    virtual ~IShooterModeDelegate() = default;
    // Puts the player where he begins.
    virtual void RespawnPlayer() = 0;
};

// What belongs to the player who shoots.
struct ShooterModuleConfig {
    Engine::Handle<Character::CharacterController> CharacterController;
    Engine::Handle<Avatar::CharacterView> CharacterView;
    Engine::Ref<Player::PlayerHealthModule> PlayerHealthModule;
    Engine::Ref<Shooter::Server::EnemyShooterFeature> Feature;

    friend bool operator==(const ShooterModuleConfig&, const ShooterModuleConfig&) = default;
};

struct ShooterModuleSerializedConfig {
    std::int32_t RespawnTimeMilliseconds = 3500;

    friend bool operator==(
        const ShooterModuleSerializedConfig&, const ShooterModuleSerializedConfig&) = default;
};

// What changes for the local player while he holds a weapon: view, pose and controls; and how he dies and
// comes back.
class LocalShooterModule final : public Engine::Counted {
public:
    LocalShooterModule(IShooterModeDelegate& shooterModeDelegate, ShooterModuleConfig config,
        ShooterModuleSerializedConfig serializedConfig)
        : _shooterModeDelegate(shooterModeDelegate)
        , _config(std::move(config))
        , _serializedConfig(serializedConfig) {}

    // He aims with a weapon in his hand, unless he drives: that takes his hands and the vehicle's controls.
    void OnWeaponChanged(const Engine::Ref<ItemSystem::Weapon::WeaponItem>& weapon);
    void SetDriving(bool isDriving);

    // Does nothing if he aims already.
    void StartShooterMode(Engine::Ref<ItemSystem::Weapon::WeaponItem> item);
    void LeaveShooterMode();

    bool IsOnShooterMode() const { return _isOnShooterMode; }

    // The view goes to the player's shoulder, which takes so many seconds: meanwhile the weapon comes up,
    // then the controls to shoot with.
    Engine::Task<> EnterShooterCameraRoutine(float blendSeconds);

    // Ends when the player is back.
    Engine::Task<> RunPlayerDeathAndRespawnRoutine(
        Engine::Vector3 deathSourcePosition, Engine::CancellationToken token);

private:
    void AimOrNot();
    Engine::Task<> AwaitAndRespawnPlayer(Engine::CancellationToken token);

    const Engine::Handle<IShooterModeDelegate> _shooterModeDelegate;
    const ShooterModuleConfig _config;
    const ShooterModuleSerializedConfig _serializedConfig;
    // What he holds, if it is one.
    Engine::Ref<ItemSystem::Weapon::WeaponItem> _weapon;
    bool _isDriving = false;
    // What he aims with; none outside the mode.
    Engine::Ref<ItemSystem::Weapon::WeaponItem> _item;
    bool _isOnShooterMode = false;
    // Of this start of the mode.
    Engine::CancellationSource _left;
};

}
