#pragma once

#include "engine/core/Error.h"

#include <exception>

// The server has refused a request about friends. Each exception must be constructed in the handler that has
// caught the refusal, and nests it.
namespace Quenlow::Zimbary::Gameplay::Friends::Exceptions {

class FriendSystemException : public Engine::Error, public std::nested_exception {
protected:
    using Error::Error;
};

class GetFriendsException final : public FriendSystemException {
public:
    GetFriendsException()
        : FriendSystemException("Failed to get friend list") {}
};

class AddFriendException final : public FriendSystemException {
public:
    AddFriendException()
        : FriendSystemException("Failed to add friend") {}
};

class AcceptFriendshipException final : public FriendSystemException {
public:
    AcceptFriendshipException()
        : FriendSystemException("Failed to accept friendship") {}
};

class RejectFriendshipException final : public FriendSystemException {
public:
    RejectFriendshipException()
        : FriendSystemException("Failed to reject or delete friendship") {}
};

class TeleportToFriendException final : public FriendSystemException {
public:
    TeleportToFriendException()
        : FriendSystemException("Failed to teleport to friend") {}
};

}
