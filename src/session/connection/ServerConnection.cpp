#include "session/connection/ServerConnection.h"

#include "engine/tasks/Waits.h"
#include "session/connection/UserSession.h"
#include "session/features/ActivityFeature.h"
#include "session/features/ChatFeature.h"
#include "session/features/EnemyShooterFeature.h"
#include "session/features/EntityFeature.h"
#include "session/features/EntityItemFeature.h"
#include "session/features/EntityMovementFeature.h"
#include "session/features/FriendsFeature.h"
#include "session/features/GestureFeature.h"
#include "session/features/HoldableFeature.h"
#include "session/features/HouseFeature.h"
#include "session/features/KeepAliveFeature.h"
#include "session/features/ModeFeature.h"
#include "session/features/OwnerFeature.h"
#include "session/features/PrivateProfileFeature.h"
#include "session/features/PrivateServerFeature.h"
#include "session/features/ProfileFeature.h"
#include "session/features/PurchaseFeature.h"
#include "session/features/RoomChangeFeature.h"
#include "session/features/VehicleFeature.h"
#include "session/features/WishFeature.h"
#include "session/features/WorldInteractionFeature.h"

namespace Quenlow::Zimbary::Gameplay::Server {

using namespace Engine;

namespace {

Task<> CancelAfter(double seconds, CancellationSource source) {
    co_await RealDelay(seconds, source.Token());
    source.Cancel();
}

}

ServerConnection::ServerConnection(Ref<IServer> server)
    : Movement(Make<ServerBehaviour::EntityMovementFeature>(server))
    , Chat(Make<Features::ChatFeature>(server))
    , Profile(Make<ServerBehaviour::ProfileFeature>(server))
    , Friends(Make<Features::FriendsFeature>(server))
    , Entity(Make<Features::EntityFeature>(server))
    , Purchase(Make<Features::PurchaseFeature>(server))
    , Gesture(Make<Features::GestureFeature>(server))
    , RoomChange(Make<Gameplay::RoomChange::RoomChangeFeature>(server))
    , PrivateProfile(Make<Features::PrivateProfileFeature>(server))
    , Holdable(Make<Features::HoldableFeature>(server))
    , EntityItem(Make<Features::EntityItemFeature>(server))
    , WorldInteractions(Make<WorldInteractionFeature>(server))
    , Activity(Make<Features::ActivityFeature>(server))
    , Wish(Make<Features::WishFeature>(server))
    , Mode(Make<Features::ModeFeature>(server))
    , Housing(Make<Features::HouseFeature>(server))
    , Vehicle(Make<Features::VehicleFeature>(server))
    , Owner(Make<Features::OwnerFeature>(server))
    , KeepAlive(Make<Features::KeepAliveFeature>(server))
    , PrivateServer(Make<Gameplay::PrivateServer::Server::PrivateServerFeature>(server))
    , ShooterFeature(Make<Shooter::Server::EnemyShooterFeature>(server))
    , _server(std::move(server)) {
    _server->RegisterForDisconnection([disconnected = _disconnected] { disconnected.Cancel(); });
}

Task<> ServerConnection::Login(Ref<Connection::UserSession> session) {
    Generated::LoginRequest request;
    request.set_usertoken(session->UserToken);
    const CancellationSource ending({_disconnected.Token()});
    CancelAfter(LoginTimeout, ending).Forget();
    try {
        _login = co_await _server->SendRequest<Generated::LoginResponse>(
            EventKeys::Login, request, ending.Token());
    } catch (const CancelledError&) {
        throw IoError(_disconnected.IsCancelled() ? "The game server disconnected during the login."
                                                  : "The game server did not answer the login.");
    }
    ending.Cancel();
    LoggedInInternal.Raise(*_login);
}

void ServerConnection::OnLoggedIn(const LoginHandler& handler) {
    if (_login)
        handler(*_login);
    else
        LoggedInInternal.Subscribe(handler);
}

void ServerConnection::Dispose() {
    Entity->Dispose();
    KeepAlive->Dispose();
    PrivateProfile->Dispose();
}

}
