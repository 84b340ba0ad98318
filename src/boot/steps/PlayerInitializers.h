/*
 * Declares the steps for the map, the players, their thumbnails, friends and private servers. They
 * form a chain through their required types: the map comes before the players, the players before
 * the friends, and the friends before private servers and friend toasts. Because of this order,
 * each MakeService can fetch its parts from the ServiceLocator without checking whether they
 * exist. A step that starts to use a further service must also add it to its required types.
 */
#pragma once

#include "assets/AddressableExtensions.h"
#include "avatar/portraits/PlayerThumbGeneratorController.h"
#include "boot/steps/Initializer.h"
#include "player/minimap/MapService.h"
#include "player/players/PlayerService.h"
#include "privateserver/PrivateServerService.h"
#include "social/friends/FriendToastService.h"
#include "world/profile/PrivateProfileService.h"

// Start-up steps for players, friends and private servers.
namespace Quenlow::Zimbary::Gameplay::Initialization {

// Requires nothing, so it can run early. The player step names MapService as required and waits
// for it.
class MapServiceInitializer final : public ServiceInitializer<Minimap::MapService> {
protected:
    Engine::Ref<Minimap::MapService> MakeService() override { return Engine::Make<Minimap::MapService>(); }
};

// Loads the templates of the players, which stay loaded, and creates the service.
class PlayerManagerInitializer final
    : public Initializer<Player::PlayerService, Connection::ConnectionController,
          AddressableExtras::AddressableLoadQueue, Minimap::MapService> {
public:
    // References to assets, not loaded objects. Run loads both through the AddressableLoadQueue,
    // which is why the queue is a required type.
    AddressableExtras::AddressableAsset<Engine::SceneNode> _localPlayerTemplate;
    AddressableExtras::AddressableAsset<Engine::SceneNode> _remotePlayerTemplate;
    // Entities at which players may start. One is drawn for each run of the game.
    std::vector<std::string> _initialSpawnId;
    // Handed to the PlayerService unchanged.
    Player::PowerUp::PowerUpList _playerPowerUps;

    // Derives from Initializer and not from ServiceInitializer, so it has to remove what Run has
    // registered.
    Engine::Task<> DisposeAsync() override;

protected:
    Engine::Task<RunResult> Run(Engine::CancellationToken cancellation) override;
};

// Has no required types and no inputs. Registration and removal are inherited.
class PlayerThumbnailInitializer final : public ServiceInitializer<PlayerThumbGenerator::PlayerThumbService> {
protected:
    Engine::Ref<PlayerThumbGenerator::PlayerThumbService> MakeService() override {
        return Engine::Make<PlayerThumbGenerator::PlayerThumbService>();
    }
};

// Also registers the service as FriendsSystem::IWriteHandle.
class FriendSystemInitializer final : public ServiceInitializer<Friends::FriendService,
                                          Connection::ConnectionController, Player::PlayerService> {
public:
    // Removes the extra IWriteHandle entry and leaves the FriendService to the inherited version.
    Engine::Task<> DisposeAsync() override;

protected:
    Engine::Ref<Friends::FriendService> MakeService() override;
};

// Requires more than it passes on: the profile and the friends aren't arguments of the service,
// but their steps still have to end before this one starts. Dropping them from the list would let
// the service be created earlier.
class PrivateServerInitializer final : public ServiceInitializer<PrivateServer::Service::PrivateServerService,
                                           ProfileSystem::PrivateProfileService, Friends::FriendService,
                                           Connection::ConnectionController, Player::PlayerService> {
protected:
    Engine::Ref<PrivateServer::Service::PrivateServerService> MakeService() override {
        return Engine::Make<PrivateServer::Service::PrivateServerService>(
            ServiceLocator::Get<Connection::ConnectionController>(),
            ServiceLocator::Get<Player::PlayerService>());
    }
};

class FriendToastServiceInitializer final
    : public ServiceInitializer<Friends::FriendToastService, Player::PlayerService, ToastSystem::ToastService,
          Friends::FriendService> {
public:
    // Both configs go to the service as handles, and their order in the call matters: they have
    // the same type, so the compiler wouldn't notice if they were swapped.
    Engine::Handle<ToastSystem::ToastViewConfig> _friendshipInvitationReceivedToastConfig;
    Engine::Handle<ToastSystem::ToastViewConfig> _friendRequestToastConfig;

protected:
    Engine::Ref<Friends::FriendToastService> MakeService() override {
        return Engine::Make<Friends::FriendToastService>(ServiceLocator::Get<Friends::FriendService>(),
            ServiceLocator::Get<ToastSystem::ToastService>(), _friendshipInvitationReceivedToastConfig,
            _friendRequestToastConfig);
    }
};

}
