#pragma once

#include "engine/tasks/Task.h"
#include "engine/values/Random.h"
#include "net/server/IServer.h"
#include "net/server/ResponseException.h"

#include <google/protobuf/message.h>
#include <unordered_map>

namespace Quenlow::Zimbary::Gameplay::Server {

// Returns the message's field "header". Throws if there is none of this type.
const google::protobuf::FieldDescriptor& GetHeader(
    const google::protobuf::Message& message, const google::protobuf::Descriptor& headerDescriptor);

// Matches the requests and replies of one key. Each request has an id of its own; the reply with the same id
// ends the caller's task. The end of the connection cancels all pending requests. Main thread only.
template <class TRequest, class TResponse>
class RequestResponseHandler final : public Engine::Counted {
public:
    using SendOperation =
        std::function<void(std::string_view key, Engine::ByteView content, Delivery delivery)>;

    // Receives replies both from the server and from the room, independently of where the request was sent.
    RequestResponseHandler(IServer& server, std::string messageName, Engine::CancellationToken ended)
        : _messageName(std::move(messageName))
        , _ended(std::move(ended)) {
        _ending = _ended.Register(
            MakeWeakCallback(Engine::Callback<void()>(this, &RequestResponseHandler::OnEnded)));
        server.OnMessage(_messageName, {this, &RequestResponseHandler::OnMessage});
        server.OnRoomMessage(_messageName, {this, &RequestResponseHandler::OnMessage});
    }

    // Cancelling ends only the caller's wait. The request has already been sent, and its reply is ignored.
    Engine::Task<TResponse> Send(
        TRequest request, const SendOperation& send, const Engine::CancellationToken& cancellationToken) {
        const Engine::TaskSource<TResponse> completion;
        try {
            _ended.ThrowIfCancelled();
            const Generated::RequestHeader header = CreateRequestHeader();
            const auto& field = GetHeader(request, *Generated::RequestHeader::descriptor());
            request.GetReflection()->MutableMessage(&request, &field)->CopyFrom(header);
            _pending[header.id()].Completion = completion;
            send(_messageName, Engine::BytesOf(request.SerializeAsString()), Delivery::Reliable);
            _pending[header.id()].Cancellation =
                cancellationToken.Register([completion] { completion.TrySetCancelled(); });
        } catch (...) {
            completion.TrySetFailure(std::current_exception());
        }
        return completion.Task();
    }

    void OnMessage(const Engine::Bytes& bytes) {
        TResponse response;
        if (!response.ParseFromArray(bytes.data(), static_cast<int>(bytes.size())))
            throw Engine::FormatError("Received a response to " + _messageName + " that is none");
        const auto& field = GetHeader(response, *Generated::ResponseHeader::descriptor());
        if (!response.GetReflection()->HasField(response, &field))
            throw Engine::FormatError("Received a response to " + _messageName + " without a header");
        const auto header = dynamic_cast<const Generated::ResponseHeader&>(
            response.GetReflection()->GetMessage(response, &field));

        const auto answered = _pending.extract(header.id());
        if (!answered) {
            Engine::Log::Error(
                Engine::Format("Received a response to {0} with id {1}, but there was no pending request",
                    _messageName, header.id()));
            return;
        }
        const Engine::TaskSource<TResponse>& completion = answered.mapped().Completion;
        if (header.errormessage().empty())
            completion.TrySetResult(std::move(response));
        else
            completion.TrySetFailure(ResponseException<TResponse>(std::move(response), header));
    }

    // Creates a header with an id that no pending request has.
    Generated::RequestHeader CreateRequestHeader() const {
        Generated::RequestHeader header;
        do
            header.set_id(Engine::Random::Shared().Next());
        while (_pending.contains(header.id()));
        return header;
    }

private:
    struct Request {
        Engine::TaskSource<TResponse> Completion;
        Engine::CancellationRegistration Cancellation;
    };

    // The map is moved out first, because cancelling may destroy this handler: a waiting coroutine may hold
    // the server.
    void OnEnded() {
        const auto unanswered = std::exchange(_pending, {});
        for (const auto& [id, request] : unanswered)
            request.Completion.TrySetCancelled();
    }

    const std::string _messageName;
    const Engine::CancellationToken _ended;
    Engine::CancellationRegistration _ending;
    // Requests without a reply, by the id in their header. Cancelled requests stay until their reply arrives.
    std::unordered_map<int, Request> _pending;
};

}
