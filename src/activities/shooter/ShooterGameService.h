#pragma once

#include "activities/shooter/ChampionCamera.h"
#include "activities/shooter/enemies/Route.h"
#include "activities/shooter/ShooterGameController.h"
#include "flow/GameController.h"
#include "session/players/IShooterGameService.h"
#include "world/entities/behaviours/EntityBehaviour.h"
#include "world/entities/components/EnemyStatusComponent.h"

namespace Quenlow::Zimbary::Gameplay::Shooter {

// Links the zombies that the server announces, the zone where they are hunted, and what the HUD shows of it.
// A service, also as IShooterGameService; the zone comes and goes with its theme's scene.
class ShooterGameService final : public Engine::Counted,
                                 public IShooterGameService,
                                 public Engine::IDisposable {
public:
    using EntityId = Entities::EntityId;
    using ConnectionRef = Connection::ConnectionController::ConnectionRef;

    // The templates are in the order of EnemyType, each with an Enemy on its root.
    ShooterGameService(std::vector<Engine::Handle<Entities::Behaviours::EntityBehaviour>> enemyTemplates,
        Engine::Handle<Enemy::RouteManager> routeManager,
        Engine::Ref<Connection::ConnectionController> connectionController,
        Engine::Ref<Main::GameController> gameController);

    // --- Zombies ---

    Engine::Task<> Create(EntityId entityId, EnemyMode mode, double health,
        std::optional<EntityId> controlledBy, EnemyType type) override;

    // How far the device's clock is ahead of the server's, in milliseconds. Is asked for once on each
    // connection; 0 if the server refuses to tell, and then the next caller asks again.
    Engine::Task<std::int64_t> GetTimeOffset();

    const Engine::Handle<Enemy::Route>& GetRoute(int index) const { return _routeManager->GetRoute(index); }

    // The local player has killed it.
    void EnemyKilled(const EntityId& enemyId, EnemyType type);
    // It has lain long enough.
    void EnemyRespawned(const EntityId& id) const;

    // --- The round ---

    // The zone of the room, or none.
    const Engine::Handle<Shooter::ShooterGameController>& ShooterGameController() const {
        return _shooterGameController;
    }

    void RegisterShooterGameController(Shooter::ShooterGameController& controller) {
        _shooterGameController = controller;
    }

    void UnregisterShooterGameController() { _shooterGameController = nullptr; }

    // The local player has hit a zombie while no round ran.
    void StartGameConfirmation() { _onGameStarted.Raise(); }

    void GameQuit() { _onGameQuit.Raise(); }

    Engine::EventPort<void()>& OnGameStarted() { return _onGameStarted; }

    Engine::EventPort<void()>& OnGameQuit() { return _onGameQuit; }

    Engine::EventPort<void(EnemyType)>& OnEnemyKill() { return _onEnemyKill; }

    // --- The record ---

    void ReceiveHighScore(const Gameplay::Server::Generated::UpdateRoomHighScore& update) override;

    void RegisterChampionCamera(ChampionCamera& camera) { _championCamera = camera; }

    void UnregisterChampionCamera() { _championCamera = nullptr; }

    // Celebrates the champion, if the zone has a camera for that.
    void StartZoomRoutine() const;

    void Dispose() override;

private:
    // Makes the object of a zombie whose entity is known.
    Engine::Task<> Build(Engine::Ref<Entities::EntityActor> registered,
        Engine::Ref<Entities::Components::EnemyStatusComponent> status);
    void ApplyTheme(const Engine::Ref<ItemSystem::Theme::PrivateServerThemeItem>& item) const;
    void OnServerChanged(const ConnectionRef& connection);

    const std::vector<Engine::Handle<Entities::Behaviours::EntityBehaviour>> _enemyTemplates;
    const Engine::Handle<Enemy::RouteManager> _routeManager;
    const Engine::Ref<Connection::ConnectionController> _connectionController;
    const Engine::Ref<Main::GameController> _gameController;
    Engine::Handle<ChampionCamera> _championCamera;
    std::optional<std::int64_t> _timeOffset;
    Engine::Handle<Shooter::ShooterGameController> _shooterGameController;
    Engine::Event<void()> _onGameStarted;
    Engine::Event<void()> _onGameQuit;
    Engine::Event<void(EnemyType)> _onEnemyKill;
};

}
