#pragma once

#include "activities/shooter/ChampionCamera.h"
#include "activities/shooter/enemies/Route.h"
#include "activities/shooter/ShooterGameController.h"
#include "flow/GameController.h"
#include "session/players/IShooterGameService.h"
#include "world/entities/behaviours/EntityBehaviour.h"
#include "world/entities/components/EnemyStatusComponent.h"

namespace Quenlow::Zimbary::Gameplay::Shooter {

// Connects the zombies that the server announces, the zone of the hunt and the HUD. A service, also
// registered as IShooterGameService. The zone exists only while its theme's scene is loaded.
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

    // Milliseconds by which the device's clock is ahead of the server's. Requested once for each connection.
    // 0 if the server refuses; then the next call requests it again.
    Engine::Task<std::int64_t> GetTimeOffset();

    const Engine::Handle<Enemy::Route>& GetRoute(int index) const { return _routeManager->GetRoute(index); }

    // Reports a zombie that the local player has killed.
    void EnemyKilled(const EntityId& enemyId, EnemyType type);
    // Reports that a killed zombie may get up again.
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

    // Starts a round. Called when the local player hits a zombie while no round is running.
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
    // Creates the object of a zombie whose entity is registered.
    Engine::Task<> CreateObject(Engine::Ref<Entities::EntityActor> registered,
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
