#pragma once

#include "net/variables/UserVariableSerializer.h"

namespace Multiplayer::Scripts::Server::GravelwingVariableFeatures {

// A variable of a user, as it travels. It has no value if the type of what came is unknown.
struct UserVariable {
    int UserId = 0;
    std::string Key;
    Model::UserVariableValue Data;

    // What a user sends of his own variable, without his id. No bytes if the value cannot be written.
    Engine::Bytes Serialize(const IUserVariableSerializer& dataSerializer) const;

    static UserVariable Deserialize(Engine::ByteView data, const IUserVariableSerializer& dataSerializer);

    // Several variables of one user.
    static std::vector<UserVariable> DeserializeMultiple(
        Engine::ByteView data, const IUserVariableSerializer& dataSerializer);
};

}
