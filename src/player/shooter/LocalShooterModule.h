#pragma once

#include "avatar/view/CharacterView.h"
#include "player/character/CharacterController.h"
#include "player/health/PlayerHealthModule.h"

namespace Quenlow::Zimbary::Gameplay::Player {

class IShooterModeDelegate {
public:
    virtual ~IShooterModeDelegate() = default;
    // Moves the player to his spawn point.
    virtual void RespawnPlayer() = 0;
};

// The local player's parts that the shooter mode uses.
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

// Controls the local player's shooter mode: camera, pose and controls while he holds a weapon. Also handles
// his death and respawn.
class LocalShooterModule final : public Engine::Counted {
public:
    LocalShooterModule(IShooterModeDelegate& shooterModeDelegate, ShooterModuleConfig config,
        ShooterModuleSerializedConfig serializedConfig)
        : _shooterModeDelegate(shooterModeDelegate)
        , _config(std::move(config))
        , _serializedConfig(serializedConfig) {}

    // The shooter mode is active while he holds a weapon and doesn't drive.
    void OnWeaponChanged(const Engine::Ref<ItemSystem::Weapon::WeaponItem>& weapon);
    void SetDriving(bool isDriving);

    // Does nothing if the mode is active already.
    void StartShooterMode(Engine::Ref<ItemSystem::Weapon::WeaponItem> item);
    void LeaveShooterMode();

    bool IsOnShooterMode() const { return _isOnShooterMode; }

    // Runs while the camera blends to the shooter camera: raises the weapon, then shows the shooter controls
    // after the blend.
    Engine::Task<> EnterShooterCameraRoutine(float blendSeconds);

    // Completes when the player has respawned.
    Engine::Task<> RunPlayerDeathAndRespawnRoutine(
        Engine::Vector3 deathSourcePosition, Engine::CancellationToken token);

private:
    void UpdateShooterMode();
    Engine::Task<> AwaitAndRespawnPlayer(Engine::CancellationToken token);

    const Engine::Handle<IShooterModeDelegate> _shooterModeDelegate;
    const ShooterModuleConfig _config;
    const ShooterModuleSerializedConfig _serializedConfig;
    // The weapon in his hand, or none.
    Engine::Ref<ItemSystem::Weapon::WeaponItem> _weapon;
    bool _isDriving = false;
    // The weapon of the present shooter mode; none outside the mode.
    Engine::Ref<ItemSystem::Weapon::WeaponItem> _item;
    bool _isOnShooterMode = false;
    // Cancelled when the present shooter mode ends.
    Engine::CancellationSource _modeLeft;
};

}
