#pragma once

#include "engine/values/Bytes.h"
#include "net/variables/UserVariableData.h"

namespace Multiplayer::Scripts::Server::GravelwingVariableFeatures {

// Converts the values of variables to bytes and back.
class IUserVariableSerializer {
public:
    virtual ~IUserVariableSerializer() = default;

    // Returns no bytes, and logs an error, if the value cannot be written.
    virtual Engine::Bytes Serialize(const Model::IUserVariableData& variable) const = 0;

    // Returns none if the type is unknown. Throws if the value is incomplete.
    virtual Model::UserVariableValue Deserialize(Engine::ByteView data) const = 0;
};

// Writes a type byte and the value. Values of other types are passed to the extra serializer, if there is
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
