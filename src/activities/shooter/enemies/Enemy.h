#pragma once

#include "activities/shooter/enemies/EnemyBloodParticleModule.h"
#include "activities/shooter/enemies/EnemyConfig.h"
#include "activities/shooter/enemies/Route.h"
#include "activities/shooter/enemies/ShaderMeshAnimatorController.h"
#include "audio/AudioService.h"
#include "engine/ui/WorldText.h"
#include "player/health/HealthBar.h"
#include "player/movement/RemoteSnapper.h"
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

// A zombie, as this client sees it. It wanders its route in step with the server's clock, so that everybody
// sees it in the same place. The client of the player whom it chases controls it: there it strikes, and from
// there the server hears where it is. The others let it run to that player. All else follows the server.
class Enemy final : public Engine::Component, public IHitable, public Entities::IEntityPartController {
public:
    using Sound = Engine::Ref<QLCore::AudioSystem::EventData::AAudioEventData>;

    Engine::Handle<EnemyConfig> _config;
    Engine::Handle<HUD::HealthBar> _healthBar;
    Engine::Handle<ZombieMeshAnimatorController> _animatorController;
    Engine::Handle<EnemyAnimationReceiver> _animationReceiver;
    Engine::Handle<Engine::NavigationAgent> _agent;
    Engine::Handle<MovementController::RemoteSnapper> _remoteSnapper;
    Engine::Handle<EnemyBloodParticleModule> _bloodParticleModule;
    // For hits on the head.
    Engine::Handle<EnemyBloodParticleModule> _criticalParticleModule;
    // Names the mode, for whoever tests; may be none.
    Engine::Handle<Engine::WorldText> _zombieMode;
    // Each may be none.
    Sound _hitSound;
    Sound _idleSound;
    Sound _attackSound;
    Sound _deathSound;
    Sound _agroSound;

    const Entities::EntityId& Id() const override { return _id; }

    Shooter::EnemyMode EnemyMode() const { return _modeInternal; }

    // The player who controls it, or none.
    const std::optional<Entities::EntityId>& ControlledBy() const { return _controlledBy; }

    // Whether the local player is there, and does not control it.
    bool IsRemoteControlled() const;

    // A hit by the local player. Counts only in a round, or starts one.
    void ReceiveHit(float attackCooldown, int damage, const Engine::Vector3& contactPoint,
        HitboxType hitboxType) override;

    // The blow of the attack clip lands.
    void AnimationAttack();

    // Shows it walking, from the clip's beginning or from any moment of it.
    void SetWalk(bool randomStart);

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

    // None while he is not there.
    const Engine::Ref<Player::LocalPlayerController>& LocalPlayer() const;
    Engine::Vector3 PlayerPosition() const;
    bool IsControlledHere() const;
    const Server::EnemyShooterFeature& Feature() const;

    // --- What the server says ---

    void OnStatusChanged(const Status& status);
    void OnHealthChanged(double health);
    // Somebody else has hit it.
    void Flinch(double damage);

    void OnCoordinatesChanged(const RouteCoordinates& coordinates) { TakeRoute(coordinates).Forget(); }

    Engine::Task<> TakeRoute(RouteCoordinates coordinates);
    void PutOnRoute();
    Engine::Vector3 PlaceOnRoute() const;
    void OnTransformChanged(const Engine::Counted& source);

    // --- Modes ---

    bool IsDown() const;
    void SetMode(Shooter::EnemyMode mode);
    // Gets up, if it was down.
    void Wander();
    void FollowIntoChase();
    // If nobody controls it, the local player does from now on.
    void BeginChase();
    // The local player has killed it.
    void Die();
    // The server says that it is dead.
    void LieDown();
    void Fall(Shooter::EnemyMode mode);

    // --- Hits ---

    bool CanStagger() const;
    void AddStagger(double damage);
    void ShowHealth() const;

    // --- Each frame ---

    // Whether it begins to chase the local player.
    bool NoticePlayer();
    void WalkRoute();
    void Chase();
    void Attack();
    void RunTo(const Engine::Vector3& target);
    void TurnTo(const Engine::Vector3& way);

    // --- What is seen and heard ---

    void SetRun();
    void SetAttack();
    void SetDeath();
    void SetHit(float animationTime);
    void SetColliders(bool areEnabled) const;
    void PlaySound(const Sound& sound) const;
    void StartIdleSound();
    void StopIdleSound();

    Engine::Handle<ShooterGameService> _shooterGameService;
    Engine::Handle<Player::PlayerService> _playerService;
    Engine::Handle<Connection::ConnectionController> _connectionController;
    // The connection has changed: it goes with the next scene, and does nothing until then.
    bool _disconnected = false;

    Entities::EntityId _id;
    Engine::Ref<Entities::Components::EnemyStatusComponent> _enemyStatusComponent;
    Engine::Ref<Entities::Components::EnemyRouteComponent> _enemyRouteComponent;
    Engine::Ref<Entities::Components::TransformComponent> _transformComponent;
    std::vector<Engine::Handle<Engine::Collider>> _enemyColliders;
    QLCore::AudioSystem::AudioService::Handler _idleHandler;

    Shooter::EnemyMode _modeInternal = Shooter::EnemyMode::None;
    std::optional<Entities::EntityId> _controlledBy;
    // None until the server has told it.
    std::optional<double> _health;
    // Seconds that are left.
    float _timeToNextAttack = 0;
    float _timeToRespawn = 0;

    // What the hits of this frame add up to, and then how long it still staggers.
    float _currentStaggerTimeSeconds = 0;
    bool _isStaggered = false;
    // In real time.
    double _timeFromLastStagger = -std::numeric_limits<double>::infinity();

    Engine::Handle<Route> _route;
    RouteCoordinates _coordinates;
    // The server's clock in milliseconds, and the real time when it stood there.
    std::int64_t _serverTime = 0;
    double _initialRealtime = 0;

    Engine::Vector3 _latestSentPosition{0};
    float _latestSentRotation = 0;
    double _lastUpdateTime = 0;
    double _lastPositionUpdateTime = 0;
};

// Hears from the attack clip when its blow lands.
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
