/*
 * Creates the services for players and friends, and registers each of them under two types: its
 * own class and an interface. Both types lead to one object, so on the way down the interface is
 * removed without disposal and only the removal of the class disposes of it.
 */
#include "boot/steps/PlayerInitializers.h"

#include "engine/values/Random.h"

namespace Quenlow::Zimbary::Gameplay::Initialization {

using namespace Engine;
using AddressableExtras::AddressableExtensions;
using Player::PlayerService;
using Utils::AutoDispose;

Task<AStep::RunResult> PlayerManagerInitializer::Run(CancellationToken cancellation) {
    const auto queue = ServiceLocator::Get<AddressableExtras::AddressableLoadQueue>();
    // The two templates are loaded one after the other, and the service is made only when both are
    // there.
    const auto local = co_await AddressableExtensions::Load(*queue, this, _localPlayerTemplate, cancellation);
    const auto remote =
        co_await AddressableExtensions::Load(*queue, this, _remotePlayerTemplate, cancellation);
    // One entry of _initialSpawnId is drawn at random and becomes the EntityId of the start.
    const auto service = Make<PlayerService>(local.Value(), remote.Value(),
        ServiceLocator::Get<Connection::ConnectionController>(),
        Entities::EntityId(Random::Shared().Pick(_initialSpawnId)), _playerPowerUps);
    ServiceLocator::Add(service);
    ServiceLocator::Add<PlayerSystem::IPlayerService>(service);
    co_return Done();
}

Task<> PlayerManagerInitializer::DisposeAsync() {
    // Yes in both removals would dispose of the same object twice.
    ServiceLocator::Remove<PlayerSystem::IPlayerService>(AutoDispose::No);
    ServiceLocator::Remove<PlayerService>(AutoDispose::Yes);
    return CompletedTask();
}

Ref<Friends::FriendService> FriendSystemInitializer::MakeService() {
    const auto service = Make<Friends::FriendService>(
        ServiceLocator::Get<Connection::ConnectionController>(), ServiceLocator::Get<PlayerService>());
    // The inherited Run registers the returned service under FriendService, so only the second
    // type is added here.
    ServiceLocator::Add<FriendsSystem::IWriteHandle>(service);
    return service;
}

Task<> FriendSystemInitializer::DisposeAsync() {
    // Has to come before the inherited version, which disposes of the service that this entry
    // points to.
    ServiceLocator::Remove<FriendsSystem::IWriteHandle>(AutoDispose::No);
    return ServiceInitializer::DisposeAsync();
}

}
