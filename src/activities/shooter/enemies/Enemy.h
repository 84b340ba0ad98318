#pragma once

#include "activities/shooter/enemies/EnemyBloodParticleModule.h"
#include "activities/shooter/enemies/EnemyClips.h"
#include "activities/shooter/enemies/EnemyMovement.h"
#include "activities/shooter/enemies/RouteWalk.h"
#include "activities/shooter/enemies/ShaderMeshAnimatorController.h"
#include "activities/shooter/enemies/Stagger.h"
#include "engine/ui/WorldText.h"
#include "player/health/HealthBar.h"
#include "player/movement/RemoteSnapper.h"
#include "player/movement/TransformBroadcast.h"
#include "player/players/PlayerService.h"
#include "player/shooter/IHitable.h"
#include "world/entities/components/EnemyRouteComponent.h"
#include "world/entities/components/EnemyStatusComponent.h"

namespace Engine {
class NavigationAgent;
}

namespace Quenlow::Zimbary::Gameplay::Shooter {
class ShooterGameService;
}

namespace Quenlow::Zimbary::Gameplay::Shooter::Enemy {

class EnemyAnimationReceiver;

// A zombie on this client. It wanders along its route by the server's clock, so that all clients show it in
// the same place. When it chases a player, his client controls it: that client decides about attacks and
// sends the position. The other clients let the zombie run towards that player. Everything else follows the
// server.
class Enemy final : public Engine::Component, public IHitable, public Entities::IEntityPartController {
public:
    using Sound = Engine::Ref<::QLCore::AudioSystem::EventData::AAudioEventData>;

    Engine::Handle<EnemyConfig> _config;
    Engine::Handle<HUD::HealthBar> _healthBar;
    Engine::Handle<ZombieMeshAnimatorController> _animatorController;
    Engine::Handle<EnemyAnimationReceiver> _animationReceiver;
    Engine::Handle<Engine::NavigationAgent> _agent;
    Engine::Handle<MovementController::RemoteSnapper> _remoteSnapper;
    Engine::Handle<EnemyBloodParticleModule> _bloodParticleModule;
    // Shown for hits on the head.
    Engine::Handle<EnemyBloodParticleModule> _criticalParticleModule;
    // Shows the mode, for tests. May be none.
    Engine::Handle<Engine::WorldText> _zombieMode;
    // Each sound may be none.
    Sound _hitSound;
    Sound _idleSound;
    Sound _attackSound;
    Sound _deathSound;
    Sound _agroSound;

    const Entities::EntityId& Id() const override { return _id; }

    Shooter::EnemyMode EnemyMode() const { return _modeInternal; }

    // The player whose client controls the zombie, or none.
    const std::optional<Entities::EntityId>& ControlledBy() const { return _controlledBy; }

    // Whether the local player exists and does not control the zombie.
    bool IsRemoteControlled() const;

    // Handles a hit by the local player. It counts only in a round, and starts one if none is running.
    void ReceiveHit(float attackCooldown, int damage, const Engine::Vector3& contactPoint,
        HitboxType hitboxType) override;

    // Called when the blow of the attack clip lands. Hurts the local player if he is in range.
    void AnimationAttack();

    // Plays the walking clip, optionally from a random moment.
    void SetWalk(bool randomStart) { _clips.SetWalk(randomStart); }

    static double HorizontalDistance(const Engine::Vector3& a, const Engine::Vector3& b);

    void Initialize(Entities::EntityActor& actor) override;
    void OnCreated() override;
    void OnStarted() override;
    void OnPhysicsStep() override;
    void OnFrame() override;
    void OnLate() override;
    void OnDestroyed() override;

private:
    using Status = Entities::Components::EnemyStatusComponent::Status;
    using RouteCoordinates = Entities::Components::EnemyRouteComponent::RouteCoordinates;

    // The local player, or none.
    const Engine::Ref<Player::LocalPlayerController>& LocalPlayer() const;
    Engine::Vector3 PlayerPosition() const;
    bool IsControlledHere() const;
    const Server::EnemyShooterFeature& Feature() const;

    // --- Updates from the server ---

    void OnStatusChanged(const Status& status);
    void OnHealthChanged(double health);
    // Reacts to damage by another player.
    void Flinch(double damage);

    void OnCoordinatesChanged(const RouteCoordinates& coordinates) { SetRoute(coordinates).Forget(); }

    Engine::Task<> SetRoute(RouteCoordinates coordinates);

    Engine::Vector3 PositionOnRoute() const { return _walk.Position(_config->_linearSpeed); }

    void OnTransformChanged(const Engine::Counted& source);

    // --- Modes ---

    bool IsDown() const;
    void SetMode(Shooter::EnemyMode mode);
    // Returns to the route, also from death.
    void Wander();
    void FollowIntoChase();
    // Begins to chase. If no player controls the zombie, the local player takes control.
    void BeginChase();
    // Dies by the local player's hit.
    void Die();
    // Dies because the server has announced it.
    void LieDown();
    void Fall(Shooter::EnemyMode mode);
    void ShowHealth() const;

    // --- Each frame ---

    // Begins to chase the local player if he is near. Returns whether it does.
    bool NoticePlayer();
    void WalkRoute();
    void Chase();
    void Attack();

    Engine::Handle<ShooterGameService> _shooterGameService;
    Engine::Handle<Player::PlayerService> _playerService;
    Engine::Handle<Connection::ConnectionController> _connectionController;
    // Whether the connection has changed. The zombie then does nothing until it is destroyed with its scene.
    bool _disconnected = false;

    Entities::EntityId _id;
    Engine::Ref<Entities::Components::EnemyStatusComponent> _enemyStatusComponent;
    Engine::Ref<Entities::Components::EnemyRouteComponent> _enemyRouteComponent;
    Engine::Ref<Entities::Components::TransformComponent> _transformComponent;

    RouteWalk _walk;
    EnemyMovement _movement{*this};
    EnemyClips _clips{*this};
    Stagger _stagger;
    MovementController::TransformBroadcast _broadcast;
    double _lastPositionUpdateTime = 0;

    Shooter::EnemyMode _modeInternal = Shooter::EnemyMode::None;
    std::optional<Entities::EntityId> _controlledBy;
    // None until the server has announced it.
    std::optional<double> _health;
    // Remaining times in seconds.
    float _timeToNextAttack = 0;
    float _timeToRespawn = 0;
};

// Receives the event of the attack clip when the blow lands.
class EnemyAnimationReceiver final : public Engine::Component {
public:
    Engine::Handle<Enemy> _enemy;

    void EnemyAttackedTrigger(const std::string&) { _enemy->AnimationAttack(); }

    void OnMessage(std::string_view method, const std::string& text) override {
        if (method == "EnemyAttackedTrigger")
            EnemyAttackedTrigger(text);
    }
};

}
