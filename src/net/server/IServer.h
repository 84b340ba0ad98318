#pragma once

#include "engine/tasks/Cancellation.h"
#include "foundation/threading/MainThreadRunner.h"
#include "net/server/ConnectionFailedException.h"
#include "net/variables/VariablesFeature.h"

namespace Quenlow::Zimbary::Gameplay::Server {

using ::Gravelwing::Delivery;

template <class TRequest, class TResponse>
class RequestResponseHandler;

namespace Values = Multiplayer::Scripts::Server::GravelwingVariableFeatures::Model;

// The game's interface to one connection with a game server. The connection carries events: each has a short
// key and a payload, and is exchanged either between this user and the server only, or within the user's
// room.
//
// Callbacks run on the main thread, in the order of the events, and hold their objects weakly. All functions
// are for the main thread only.
class IServer {
public:
    enum class ServerType { Default = 0, PrivateServer = 1, RegularActivity = 2 };

    using MessageCallback = Engine::Callback<void(const Engine::Bytes& content)>;
    using UserCallback = Engine::Callback<void(int userId)>;

    virtual ~IServer() = default;

    // The local user's id in the rooms of this server; 0 before the connection is accepted.
    virtual int RoomUserId() const = 0;
    virtual ServerType GameServerType() const = 0;

    // Ends when the server has accepted the user, or fails with ConnectionFailedException. Afterwards, each
    // time the server puts the user into a room or fails to, one of the callbacks is called.
    virtual Engine::Task<> Connect(
        Engine::Callback<void()> roomJoinCallback, Engine::Callback<void()> roomJoinFailCallback) = 0;
    // Ends the connection and calls the disconnection callbacks, even if the connection had already ended.
    virtual void Disconnect() = 0;
    virtual void RegisterForDisconnection(Engine::Callback<void()> disconnectionCallback) = 0;
    virtual void Login(std::string_view userId, std::string_view userToken, std::string_view referralSenderId,
        std::string_view appVersion) = 0;

    // --- Events between this user and the server ---

    virtual void SendMessage(std::string_view key, Engine::ByteView content, Delivery delivery) = 0;
    virtual void OnMessage(std::string_view key, MessageCallback callback) = 0;

    // --- Events in the room ---

    virtual void SendRoomMessage(std::string_view key, Engine::ByteView content, Delivery delivery) = 0;
    virtual void OnRoomMessage(std::string_view key, MessageCallback callback) = 0;

    // --- Requests ---

    // Sends a request and returns its reply. A refusal by the server throws ResponseException. There is no
    // time limit; cancel the token to stop waiting. When the connection ends, all pending requests are
    // cancelled. Each key has a single type of request and of reply.
    template <class TResponse, class TRequest>
    Engine::Task<TResponse> SendRequest(
        std::string_view key, const TRequest& request, Engine::CancellationToken cancellationToken = {});
    template <class TResponse, class TRequest>
    Engine::Task<TResponse> SendRoomRequest(
        std::string_view key, const TRequest& request, Engine::CancellationToken cancellationToken = {});

    // --- Users in the room ---

    // Called on the receiving thread, unlike all other callbacks, whether or not the user could join the
    // room.
    virtual void OnLocalUserJoinRoom(Engine::Callback<void()> callback) = 0;
    // The handler receives the local user's id.
    virtual void OnLocalUserLeftRoom(UserCallback handler) = 0;
    virtual void OnOtherUserJoinedRoom(UserCallback handler) = 0;
    virtual void OnOtherUserLeftRoom(UserCallback handler) = 0;

    // --- User variables: text, bool, int, byte, and lists of text, int and byte ---

    template <class T>
    void SetVariable(std::string_view key, const T& content) {
        Set(Variables(), key, content);
    }

    template <class T>
    void SetRoomVariable(std::string_view key, const T& content) {
        Set(RoomVariables(), key, content);
    }

    // Returns the variable of the owner, by default the local user; an empty value or 0 if there is none.
    template <class T>
    T GetVariable(std::string_view key, std::optional<int> ownerId = {}) {
        return Get<T>(Variables(), key, ownerId);
    }

    template <class T>
    T GetRoomVariable(std::string_view key, std::optional<int> ownerId = {}) {
        return Get<T>(RoomVariables(), key, ownerId);
    }

    // Calls the handler with a user's id and the new value whenever the variable changes, until the result is
    // disposed.
    template <class T>
    ::Gravelwing::Util::DisposeAction OnVariableChange(
        std::string_view variableName, const Engine::Callback<void(int, const T&)>& handler) {
        return Observe<T>(Variables(), variableName, handler);
    }

    template <class T>
    ::Gravelwing::Util::DisposeAction OnRoomVariableChange(
        std::string_view variableName, const Engine::Callback<void(int, const T&)>& handler) {
        return Observe<T>(RoomVariables(), variableName, handler);
    }

protected:
    using VariablesFeature = Multiplayer::Scripts::Server::GravelwingVariableFeatures::VariablesFeature;

    // Returns a wrapper that posts each call to the main thread. It holds the callback's object weakly.
    template <class... Arguments>
    static auto OnMainThread(const Engine::Callback<void(Arguments...)>& callback) {
        return [call = MakeWeakCallback(callback)](Arguments... arguments) {
            MainThreadRunner::Run(
                [call, ... copies = std::decay_t<Arguments>(arguments)] { call(copies...); });
        };
    }

    virtual VariablesFeature& Variables() = 0;
    virtual VariablesFeature& RoomVariables() = 0;
    // Cancelled on the main thread, after the disconnection callbacks have been called.
    virtual const Engine::CancellationToken& Ended() const = 0;
    // The request handler for a key, kept until the server object is destroyed. Initially none.
    virtual Engine::Ref<Engine::Counted>& RequestHandlerOf(std::string_view key) = 0;

private:
    template <class TRequest, class TResponse>
    RequestResponseHandler<TRequest, TResponse>& Requests(std::string_view key);

    template <class T>
    static void Set(VariablesFeature& variables, std::string_view key, const T& content) {
        if constexpr (std::is_convertible_v<const T&, std::string_view>)
            variables.SetVariable(key, std::make_shared<Values::StringVariable>(std::string(content)));
        else if constexpr (Values::VariableContent<T>)
            variables.SetVariable(key, std::make_shared<Values::VariableOf<T>>(content));
        else
            throw Engine::InvalidOperationError("type of variable " + std::string(key) + "is not supported");
    }

    template <class T>
    static T Get(const VariablesFeature& variables, std::string_view key, std::optional<int> ownerId) {
        if constexpr (Values::VariableContent<T>) {
            return variables.GetOrDefault(ownerId, key, T());
        } else {
            Engine::Log::Error("Tried to get variable of invalid type: " + std::string(key));
            return T();
        }
    }

    template <class T>
    static ::Gravelwing::Util::DisposeAction Observe(VariablesFeature& variables,
        std::string_view variableName, const Engine::Callback<void(int, const T&)>& handler) {
        if constexpr (Values::VariableContent<T>) {
            return variables.OnVariableChange<Values::VariableOf<T>>(
                variableName, {[call = OnMainThread(handler)](
                                   int userId, const auto& value) { call(userId, value.Value); }});
        } else {
            throw Engine::InvalidOperationError(
                Engine::Format("Cannot handle variable of type {0}", Engine::ShortTypeName<T>()));
        }
    }
};

}

// Included here, because RequestResponseHandler and the templates below need each other.
#include "net/server/RequestResponseHandler.h"

namespace Quenlow::Zimbary::Gameplay::Server {

template <class TRequest, class TResponse>
RequestResponseHandler<TRequest, TResponse>& IServer::Requests(std::string_view key) {
    using Handler = RequestResponseHandler<TRequest, TResponse>;
    Engine::Ref<Engine::Counted>& handler = RequestHandlerOf(key);
    if (!handler)
        handler = Engine::Make<Handler>(*this, std::string(key), Ended());
    if (auto* typed = dynamic_cast<Handler*>(handler.Get()))
        return *typed;
    throw Engine::CastError("Requests under the key " + std::string(key) + " are of another type.");
}

template <class TResponse, class TRequest>
Engine::Task<TResponse> IServer::SendRequest(
    std::string_view key, const TRequest& request, Engine::CancellationToken cancellationToken) {
    const auto send = [this](auto&&... message) { SendMessage(message...); };
    return Requests<TRequest, TResponse>(key).Send(request, send, std::move(cancellationToken));
}

template <class TResponse, class TRequest>
Engine::Task<TResponse> IServer::SendRoomRequest(
    std::string_view key, const TRequest& request, Engine::CancellationToken cancellationToken) {
    const auto send = [this](auto&&... message) { SendRoomMessage(message...); };
    return Requests<TRequest, TResponse>(key).Send(request, send, std::move(cancellationToken));
}

}
