/*
 * Converts users' variables to and from big-endian bytes and leaves the values to the given
 * serializer. Outgoing data holds the key's length, the key and the value, while incoming data
 * starts with the user's id. A single value runs to the end of the data, but in a list each value
 * follows its own length.
 */
#include "net/variables/UserVariable.h"

#include "engine/core/Log.h"
#include "engine/values/Format.h"
#include "net/transport/Ascii.h"

namespace Multiplayer::Scripts::Server::GravelwingVariableFeatures {

using Gravelwing::BigEndianBinaryReader;
using Gravelwing::BigEndianBinaryWriter;

Engine::Bytes UserVariable::Serialize(const IUserVariableSerializer& dataSerializer) const {
    const Engine::Bytes data = dataSerializer.Serialize(*Data);
    // No bytes mean that the value could not be written, so no key is written without a value.
    if (data.empty())
        return {};
    const std::size_t keyLength = Gravelwing::LengthInAscii(Key);
    // For the key "hp" and 5 bytes of value this is 4 + 2 + 5 = 11 bytes.
    BigEndianBinaryWriter writer(4 + keyLength + data.size());
    writer.Write(static_cast<std::int32_t>(keyLength));
    Gravelwing::WriteAscii(Key, writer);
    writer.Write(Engine::ByteView(data));
    return writer.Take();
}

UserVariable UserVariable::Deserialize(Engine::ByteView data, const IUserVariableSerializer& dataSerializer) {
    BigEndianBinaryReader reader(data);
    UserVariable variable;
    variable.UserId = reader.ReadInt32();
    variable.Key = Gravelwing::ReadAscii(reader.ReadBytes(reader.ReadInt32()));
    variable.Data = dataSerializer.Deserialize(reader.ReadToEnd());
    if (!variable.Data) {
        Engine::Log::Error(
            Engine::Format("Wrong type for variable {0} of user {1}", variable.Data, variable.UserId));
    }
    return variable;
}

std::vector<UserVariable> UserVariable::DeserializeMultiple(
    Engine::ByteView data, const IUserVariableSerializer& dataSerializer) {
    BigEndianBinaryReader reader(data);
    const int userId = reader.ReadInt32();
    std::vector<UserVariable> variables;
    while (reader.HasNext()) {
        std::string key = Gravelwing::ReadAscii(reader.ReadBytes(reader.ReadInt32()));
        // A value of unknown type is added as null. Its length still leads the reader to the next
        // key.
        variables.push_back(
            {userId, std::move(key), dataSerializer.Deserialize(reader.ReadBytes(reader.ReadInt32()))});
    }
    return variables;
}

}
