#pragma once

#include "engine/tasks/Disposable.h"
#include "net/server/IServer.h"
#include "protocol/login.pb.h"
#include "world/profile/UserId.h"

namespace Quenlow::Zimbary {
class WorldInteractionFeature;
}

namespace Quenlow::Zimbary::Gameplay {

namespace Connection {
class UserSession;
}

namespace PrivateServer::Server {
class PrivateServerFeature;
}

namespace RoomChange {
class RoomChangeFeature;
}

namespace Shooter::Server {
class EnemyShooterFeature;
}

namespace Server::ServerBehaviour {
class EntityMovementFeature;
class ProfileFeature;
}

namespace Server::Features {
class ActivityFeature;
class ChatFeature;
class EntityFeature;
class EntityItemFeature;
class FriendsFeature;
class GestureFeature;
class HoldableFeature;
class HouseFeature;
class KeepAliveFeature;
class ModeFeature;
class OwnerFeature;
class PrivateProfileFeature;
class PurchaseFeature;
class VehicleFeature;
class WishFeature;
}

}

namespace Quenlow::Zimbary::Gameplay::Server {

// One connection to a game server: the login, and a feature for each subject. It is made before the server
// connects, so that the features miss no event. Code that calls a feature must include that feature's header.
class ServerConnection : public Engine::Counted, public Engine::IDisposable {
public:
    explicit ServerConnection(Engine::Ref<IServer> server);

    // The features handle messages in the order in which they are declared here.
    const Engine::Ref<ServerBehaviour::EntityMovementFeature> Movement;
    const Engine::Ref<Features::ChatFeature> Chat;
    const Engine::Ref<ServerBehaviour::ProfileFeature> Profile;
    const Engine::Ref<Features::FriendsFeature> Friends;
    const Engine::Ref<Features::EntityFeature> Entity;
    const Engine::Ref<Features::PurchaseFeature> Purchase;
    const Engine::Ref<Features::GestureFeature> Gesture;
    const Engine::Ref<RoomChange::RoomChangeFeature> RoomChange;
    const Engine::Ref<Features::PrivateProfileFeature> PrivateProfile;
    const Engine::Ref<Features::HoldableFeature> Holdable;
    const Engine::Ref<Features::EntityItemFeature> EntityItem;
    const Engine::Ref<WorldInteractionFeature> WorldInteractions;
    const Engine::Ref<Features::ActivityFeature> Activity;
    const Engine::Ref<Features::WishFeature> Wish;
    const Engine::Ref<Features::ModeFeature> Mode;
    const Engine::Ref<Features::HouseFeature> Housing;
    const Engine::Ref<Features::VehicleFeature> Vehicle;
    const Engine::Ref<Features::OwnerFeature> Owner;
    const Engine::Ref<Features::KeepAliveFeature> KeepAlive;
    const Engine::Ref<Gameplay::PrivateServer::Server::PrivateServerFeature> PrivateServer;
    const Engine::Ref<Shooter::Server::EnemyShooterFeature> ShooterFeature;

    DataStructures::RoomUserId LocalPlayerId() const {
        return DataStructures::RoomUserId(_server->RoomUserId());
    }

    // Logs in to the server. Fails if the server refuses, disconnects or does not answer in time.
    Engine::Task<> Login(Engine::Ref<Connection::UserSession> session);

    using LoginHandler = Engine::Callback<void(const Generated::LoginResponse&)>;

    // Calls the handler when the login has succeeded; at once if it already has.
    void OnLoggedIn(const LoginHandler& handler);

    void RemoveLoggedIn(const LoginHandler& handler) { LoggedInInternal.Unsubscribe(handler); }

    void Dispose() override;

protected:
    const Engine::Ref<IServer> _server;

private:
    // In seconds of real time.
    static constexpr double LoginTimeout = 10;

    const Engine::CancellationSource _disconnected;
    std::optional<Generated::LoginResponse> _login;
    Engine::Event<void(const Generated::LoginResponse&)> LoggedInInternal;
};

}
