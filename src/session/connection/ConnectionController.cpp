#include "session/connection/ConnectionController.h"

namespace Quenlow::Zimbary::Gameplay::Connection {

using namespace Engine;
using Server::IServer;

ConnectionController::ConnectionController() {
    _connection.ChangedWithPrevious().Subscribe([](const ConnectionRef& previous, const ConnectionRef&) {
        if (previous)
            previous->Dispose();
    });
}

IServer::ServerType ConnectionController::CurrentServerType() const {
    return Connection() ? Connection()->Server()->GameServerType() : IServer::ServerType::Default;
}

void ConnectionController::SetConnection(ConnectionRef connection) {
    // The entities of one connection have nothing to do with those of the next.
    if (const auto entities = Utils::ServiceLocator::TryGet<Entities::EntitySystem>())
        entities->SetConnection(connection ? std::optional(++_connectionsSoFar) : std::nullopt);
    _connection.SetValue(std::move(connection));
}

Task<> ConnectionController::Connect(Ref<IServer> server) {
    const ConnectionRef previous = Connection();
    const ConnectionRef connection = Make<AnnotatedServerConnection>(server);
    SetConnection(connection);
    if (previous)
        co_await End(previous);
    std::exception_ptr failure;
    try {
        co_await ConnectAndLogin(connection);
    } catch (...) {
        failure = std::current_exception();
    }
    if (!failure)
        co_return;
    if (Connection() == connection)
        SetConnection(nullptr);
    if (connection->_hasBegun)
        server->Disconnect();
    std::rethrow_exception(failure);
}

Task<> ConnectionController::ConnectAndLogin(ConnectionRef connection) {
    ThrowIfReplaced(connection);
    connection->_hasBegun = true;
    co_await connection->Server()->Connect([] {}, [] {});
    ThrowIfReplaced(connection);
    connection->Server()->RegisterForDisconnection(
        {this, [this, server = connection->Server().Get()] {
             if (Connection() && Connection()->Server().Get() == server)
                 SetConnection(nullptr);
         }});
    co_await connection->Login(Session());
    ThrowIfReplaced(connection);
}

void ConnectionController::ThrowIfReplaced(const ConnectionRef& connection) const {
    if (Connection() != connection)
        throw CancelledError();
}

Task<> ConnectionController::Disconnect() {
    const ConnectionRef connection = Connection();
    if (!connection)
        co_return;
    const Task<> ending = End(connection);
    if (Connection() == connection)
        SetConnection(nullptr);
    co_await ending;
}

Task<> ConnectionController::End(ConnectionRef connection) {
    if (!connection->_hasBegun)
        return CompletedTask();
    const TaskSource<> ended;
    connection->Server()->RegisterForDisconnection([ended] { ended.TrySetResult(); });
    connection->Server()->Disconnect();
    return ended.Task();
}

}
