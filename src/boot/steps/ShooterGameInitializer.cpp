/*
 * Loads the enemies' templates and creates the shooter game from them. The service becomes
 * available under its class and its interface only after the last template is loaded.
 */
#include "boot/steps/ShooterGameInitializer.h"

namespace Quenlow::Zimbary::Gameplay::Initialization {

using namespace Engine;
using AddressableExtras::AddressableExtensions;
using Shooter::IShooterGameService;
using Shooter::ShooterGameService;
using Utils::AutoDispose;

Task<AStep::RunResult> ShooterGameInitializer::Run(CancellationToken cancellation) {
    const auto queue = ServiceLocator::Get<AddressableExtras::AddressableLoadQueue>();
    std::vector<Handle<Entities::Behaviours::EntityBehaviour>> templates;
    // Loads one template at a time, so the results keep the order of _enemiesTemplates, whichever
    // asset is quicker. The service gets no names with them, only this order.
    for (const auto& enemy : _enemiesTemplates) {
        const auto loaded = co_await AddressableExtensions::Load(*queue, this, enemy, cancellation);
        templates.push_back(loaded.Value());
    }
    const auto service = Make<ShooterGameService>(std::move(templates), _routeManager,
        ServiceLocator::Get<Connection::ConnectionController>(), ServiceLocator::Get<Main::GameController>());
    ServiceLocator::Add(service);
    ServiceLocator::Add<IShooterGameService>(service);
    co_return Done();
}

Task<> ShooterGameInitializer::DisposeAsync() {
    // The interface entry goes first and without disposal, as both entries share one object.
    ServiceLocator::Remove<IShooterGameService>(AutoDispose::No);
    ServiceLocator::Remove<ShooterGameService>(AutoDispose::Yes);
    return CompletedTask();
}

}
