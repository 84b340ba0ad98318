#pragma once

#include "engine/core/Error.h"

// Errors of the private servers' services. They carry no message: the type is the reason.
namespace Quenlow::Zimbary::Gameplay::PrivateServer::API {

// Any failure without a type of its own, including a missing reply.
class PrivateServerPlatformAPIError : public Engine::Error {
public:
    PrivateServerPlatformAPIError()
        : Error("") {}
};

namespace Exceptions {

// Only the server's owner may do this.
class NotOwnerError final : public PrivateServerPlatformAPIError {};

// There is no such server, or no such invitation.
class PrivateServerNonExistentError final : public PrivateServerPlatformAPIError {};

class NotMemberOfServerError final : public PrivateServerPlatformAPIError {};

class PrivateServerInviteAlreadyExistError final : public PrivateServerPlatformAPIError {};

}

namespace Response {

struct StatusAlreadySetAPIError {
    StatusAlreadySetAPIError() = delete;

    // The server already has the requested status.
    class StatusAlreadySetPlatformAPIError final : public PrivateServerPlatformAPIError {};
};

}

}
