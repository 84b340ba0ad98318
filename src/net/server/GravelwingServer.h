#pragma once

#include "net/server/IServer.h"
#include "net/transport/PingFeature.h"
#include "net/variables/GlobalUserVariablesFeature.h"
#include "net/variables/LocalUserVariablesFeature.h"

namespace Quenlow::Zimbary::Gameplay::Server::Gravelwing {

// A connection to a game server through GravelwingClient. It can be used for one connection only.
class GravelwingServer final : public Engine::Counted, public IServer {
public:
    // A UDP port of 0 or less means no UDP. The constructor resolves the host's address, but does not
    // connect.
    GravelwingServer(const std::string& host, int port, int udpPort,
        std::optional<std::string_view> gameServerType = {}, std::optional<std::string_view> owner = {});

    // An activity with an owner, even one with an empty name, runs on a private server.
    static ServerType ParseServerType(
        std::optional<std::string_view> serverTypeRaw, std::optional<std::string_view> owner);

    int RoomUserId() const override { return _roomUserId; }

    ServerType GameServerType() const override { return _gameServerType; }

    Engine::Task<> Connect(
        Engine::Callback<void()> roomJoinCallback, Engine::Callback<void()> roomJoinFailCallback) override;
    void Disconnect() override;
    void RegisterForDisconnection(Engine::Callback<void()> disconnectionCallback) override;
    void Login(std::string_view userId, std::string_view userToken, std::string_view referralSenderId,
        std::string_view appVersion) override;

    void SendMessage(std::string_view key, Engine::ByteView content, Delivery delivery) override;
    void OnMessage(std::string_view key, MessageCallback callback) override;
    void SendRoomMessage(std::string_view key, Engine::ByteView content, Delivery delivery) override;
    void OnRoomMessage(std::string_view key, MessageCallback callback) override;

    void OnLocalUserJoinRoom(Engine::Callback<void()> callback) override;
    void OnLocalUserLeftRoom(UserCallback handler) override;
    void OnOtherUserJoinedRoom(UserCallback handler) override;
    void OnOtherUserLeftRoom(UserCallback handler) override;

    std::string GetStrVariable(int userId, std::string_view key) {
        return GetVariable<std::string>(key, userId);
    }

    std::string GetRoomStrVariable(std::string_view key) { return GetRoomVariable<std::string>(key); }

    std::string GetRoomStrVariable(int userId, std::string_view key) {
        return GetRoomVariable<std::string>(key, userId);
    }

private:
    VariablesFeature& Variables() override { return *_globalVariables; }

    VariablesFeature& RoomVariables() override { return *_localVariables; }

    const Engine::CancellationToken& Ended() const override { return _ended.Token(); }

    // Disconnects because the server hasn't answered a ping for too long.
    void OnConnectionTimeout();

    Engine::Ref<Engine::Counted>& RequestHandlerOf(std::string_view key) override;

    const Engine::Ref<::Gravelwing::GravelwingClient> _client;
    const Engine::Ref<Multiplayer::Scripts::Server::GravelwingVariableFeatures::LocalUserVariablesFeature>
        _localVariables;
    const Engine::Ref<Multiplayer::Scripts::Server::GravelwingVariableFeatures::GlobalUserVariablesFeature>
        _globalVariables;
    Engine::Ref<Multiplayer::Scripts::Server::GravelwingFeatures::PingFeature> _ping;
    const ServerType _gameServerType;
    std::atomic<int> _roomUserId = 0;
    // The result of Connect.
    const Engine::TaskSource<> _connected;
    // Shared with the client's handler, which may outlive this object.
    const std::shared_ptr<Engine::SharedEvent<void()>> _disconnected =
        std::make_shared<Engine::SharedEvent<void()>>();
    const Engine::CancellationSource _ended;
    std::map<std::string, Engine::Ref<Engine::Counted>, std::less<>> _requestResponseHandlers;
};

}
