#pragma once

#include "net/variables/UserVariableSerializer.h"

namespace Multiplayer::Scripts::Server::GravelwingVariableFeatures {

// A user's variable in its binary form. It has no value if the received type is unknown.
struct UserVariable {
    int UserId = 0;
    std::string Key;
    Model::UserVariableValue Data;

    // Writes a variable of the local user, without the user's id. Returns no bytes if the value cannot be
    // written.
    Engine::Bytes Serialize(const IUserVariableSerializer& dataSerializer) const;

    static UserVariable Deserialize(Engine::ByteView data, const IUserVariableSerializer& dataSerializer);

    // Several variables of one user.
    static std::vector<UserVariable> DeserializeMultiple(
        Engine::ByteView data, const IUserVariableSerializer& dataSerializer);
};

}
