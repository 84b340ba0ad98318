#pragma once

#include "engine/core/Error.h"

// Why a service of private servers has not done what it was asked for. The type says it all.
namespace Quenlow::Zimbary::Gameplay::PrivateServer::API {

// For a reason that the request doesn't know, or without any answer.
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

    // The server is online already, or offline.
    class StatusAlreadySetPlatformAPIError final : public PrivateServerPlatformAPIError {};
};

}

}
