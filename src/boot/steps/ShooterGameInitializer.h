#pragma once

#include "activities/shooter/ShooterGameService.h"
#include "boot/steps/Initializer.h"

namespace Quenlow::Zimbary::Gameplay::Initialization {

// Loads the templates of the zombies, which stay loaded, and creates the service. Also registers the service
// as IShooterGameService.
class ShooterGameInitializer final
    : public Initializer<Shooter::ShooterGameService, Connection::ConnectionController,
          AddressableExtras::AddressableLoadQueue, Main::GameController> {
public:
    // In the order of EnemyType.
    std::vector<AddressableExtras::AddressableAsset<Entities::Behaviours::EntityBehaviour>> _enemiesTemplates;
    Engine::Handle<Shooter::Enemy::RouteManager> _routeManager;

    Engine::Task<> DisposeAsync() override;

protected:
    Engine::Task<RunResult> Run(Engine::CancellationToken cancellation) override;
};

}
