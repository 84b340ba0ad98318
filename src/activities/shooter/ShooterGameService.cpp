#include "activities/shooter/ShooterGameService.h"

#include "engine/core/Clock.h"
#include "engine/tasks/FailureOf.h"
#include "foundation/services/ServiceLocator.h"
#include "player/minimap/MapService.h"
#include "session/features/EnemyShooterFeature.h"
#include "world/entities/components/EnemyRouteComponent.h"
#include "world/entities/components/EnemyStatusComponent.h"
#include "world/entities/components/TransformComponent.h"

namespace Quenlow::Zimbary::Gameplay::Shooter {

using namespace Engine;
using namespace Entities::Components;
using Entities::EntityActor;
using Entities::EntitySystem;
using Entities::Behaviours::EntityBehaviour;
using Minimap::MapService;
using Utils::ServiceLocator;

ShooterGameService::ShooterGameService(std::vector<Handle<EntityBehaviour>> enemyTemplates,
    Handle<Enemy::RouteManager> routeManager, Ref<Connection::ConnectionController> connectionController,
    Ref<Main::GameController> gameController)
    : _enemyTemplates(std::move(enemyTemplates))
    , _routeManager(std::move(routeManager))
    , _connectionController(std::move(connectionController))
    , _gameController(std::move(gameController)) {
    _gameController->ThemeChangedEvent().Subscribe(this, &ShooterGameService::ApplyTheme);
    _connectionController->ServerChanged().Subscribe(this, &ShooterGameService::OnServerChanged);
}

void ShooterGameService::Dispose() {
    _timeOffset.reset();
    _connectionController->ServerChanged().Unsubscribe(this, &ShooterGameService::OnServerChanged);
}

void ShooterGameService::OnServerChanged(const ConnectionRef& connection) {
    if (!connection)
        return;
    _shooterGameController = nullptr;
    _timeOffset.reset();
}

void ShooterGameService::ApplyTheme(const Ref<ItemSystem::Theme::PrivateServerThemeItem>& item) const {
    if (item && _shooterGameController)
        _shooterGameController->ThemeChanged(item->Id());
}

// --- Zombies ---

Task<> ShooterGameService::Create(
    EntityId entityId, EnemyMode mode, double health, std::optional<EntityId> controlledBy, EnemyType type) {
    const auto entities = ServiceLocator::Get<EntitySystem>();
    // Registered at once, so that the zombie can be removed while its object is being created.
    const Ref<EntityActor> registered = entities->RegisterEntity(entityId);
    const std::exception_ptr failure = co_await FailureOf(
        CreateObject(registered, Make<EnemyStatusComponent>(mode, health, std::move(controlledBy), type)));
    if (!failure)
        co_return;
    entities->RemoveEntity(registered);
    std::rethrow_exception(failure);
}

Task<> ShooterGameService::CreateObject(Ref<EntityActor> registered, Ref<EnemyStatusComponent> status) {
    const auto entities = ServiceLocator::Get<EntitySystem>();
    const EntityId id = registered->Id();
    // The zombie needs the offset for its route from the first frame.
    co_await GetTimeOffset();
    co_await entities->WaitUntilReady();
    // The entity may have been removed meanwhile, or announced twice.
    if (entities->TryGet(id) != registered || !registered->Components().empty())
        co_return;
    const auto& enemyTemplate = _enemyTemplates.at(static_cast<std::size_t>(status->CurrentStatus().Type));
    const auto [actor, object] = co_await enemyTemplate->Instantiate(
        id, {Make<EnemyRouteComponent>(0, 0), status, Make<TransformComponent>()});
    if (!actor)
        co_return;
    object->Node().SetName("Enemy: " + id.ToString());
    actor->Removed().Subscribe([id] {
        // At shutdown, the map service may already be gone.
        if (const auto map = ServiceLocator::TryGet<MapService>())
            map->UnregisterForMinimap(MapService::IconType::ENEMY, id);
    });
    ServiceLocator::Get<MapService>()->RegisterForMinimap(MapService::IconType::ENEMY, id);
}

Task<std::int64_t> ShooterGameService::GetTimeOffset() {
    if (_timeOffset)
        co_return *_timeOffset;
    const ConnectionRef connection = _connectionController->Connection();
    const double asked = Clock::RealTime();
    const std::int64_t timestamp = co_await connection->ShooterFeature->GetEnemyShooterTimestamp();
    if (timestamp == 0)
        co_return 0;
    // The timestamp is half a round trip old.
    const auto roundTrip = static_cast<int>((Clock::RealTime() - asked) * 1000);
    const auto now =
        std::chrono::duration_cast<std::chrono::milliseconds>(Clock::UtcNow().time_since_epoch());
    const std::int64_t offset = now.count() - timestamp - roundTrip / 2;
    if (connection == _connectionController->Connection())
        _timeOffset = offset;
    co_return offset;
}

void ShooterGameService::EnemyKilled(const EntityId& enemyId, EnemyType type) {
    _connectionController->Connection()->ShooterFeature->SendEnemyDeath(enemyId);
    _onEnemyKill.Raise(type);
}

void ShooterGameService::EnemyRespawned(const EntityId& id) const {
    _connectionController->Connection()->ShooterFeature->SendEnemyRespawn(id);
}

// --- The record ---

void ShooterGameService::ReceiveHighScore(const Gameplay::Server::Generated::UpdateRoomHighScore& update) {
    if (_shooterGameController)
        _shooterGameController->HighScoreController()->ServerUpdatedHighScore(update);
}

void ShooterGameService::StartZoomRoutine() const {
    if (_championCamera)
        _championCamera->PlayZoomRoutine();
}

}
