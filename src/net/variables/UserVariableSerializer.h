#pragma once

#include "engine/values/Bytes.h"
#include "net/variables/UserVariableData.h"

namespace Multiplayer::Scripts::Server::GravelwingVariableFeatures {

// Turns the values of variables into bytes and back.
class IUserVariableSerializer {
public:
    virtual ~IUserVariableSerializer() = default;

    // Logs what it cannot write, and gives no bytes.
    virtual Engine::Bytes Serialize(const Model::IUserVariableData& variable) const = 0;

    // None if it does not know the type; bytes that are no whole value of a type that it knows fail.
    virtual Model::UserVariableValue Deserialize(Engine::ByteView data) const = 0;
};

// Writes a byte for the type, then the value. Types of others are left to an extra serializer, if there is
// one.
class DefaultUserVariableSerializer final : public IUserVariableSerializer {
public:
    explicit DefaultUserVariableSerializer(
        std::shared_ptr<const IUserVariableSerializer> extraSerializer = {})
        : _extraSerializer(std::move(extraSerializer)) {}

    Engine::Bytes Serialize(const Model::IUserVariableData& variable) const override;
    Model::UserVariableValue Deserialize(Engine::ByteView data) const override;

private:
    const std::shared_ptr<const IUserVariableSerializer> _extraSerializer;
};

}
