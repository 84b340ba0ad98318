/*
 * Writes a variable's value as one type byte followed by its content, and reads it back. Serialize
 * finds the type by dynamic_cast and Deserialize by the type byte, so the two must agree on each
 * layout. Types unknown here go to the extra serializer, if there is one. Failures are logged and
 * give no bytes or null.
 */
#include "net/variables/UserVariableSerializer.h"

#include "engine/core/Log.h"
#include "engine/values/Text.h"
#include "net/transport/BigEndian.h"
#include "net/variables/ListUtils.h"

namespace Multiplayer::Scripts::Server::GravelwingVariableFeatures {

using namespace Model;
using Engine::Log;
using Gravelwing::BigEndianBinaryReader;
using Gravelwing::BigEndianBinaryWriter;

namespace {

constexpr char Separator[] = "|";

// The numeric values are the type bytes, from 0 for Extra to 7 for StringList. Reordering them or
// inserting one would change the format.
enum class Type : std::uint8_t { Extra, String, Int, Byte, Bool, ByteList, IntList, StringList };

template <class... Parts>
Engine::Bytes Write(Type type, const Parts&... parts) {
    BigEndianBinaryWriter writer(64);
    writer.Write(static_cast<std::uint8_t>(type));
    (writer.Write(parts), ...);
    return writer.Take();
}

// The elements are joined without escaping, so the separator may not occur in them: "a|b" and "c"
// would be read back as three strings. One such element rejects the whole list.
Engine::Bytes Write(const StringListVariable& variable) {
    for (const std::string& element : variable.Value) {
        if (Engine::Contains(element, Separator)) {
            Log::Error("Could not serialize string list " + Engine::Join("/", variable.Value) +
                       " because it contains the illegal character |");
            return {};
        }
    }
    return Write(Type::StringList, Engine::BytesOf(Engine::Join(Separator, variable.Value)));
}

Engine::Bytes Write(const IntListVariable& variable) {
    // One type byte and four bytes for each number: the list 1, 2 takes 9 bytes. No count is
    // written, since the reader derives it from the length.
    BigEndianBinaryWriter writer(1 + 4 * variable.Value.size());
    writer.Write(static_cast<std::uint8_t>(Type::IntList));
    for (const int value : variable.Value)
        writer.Write(value);
    return writer.Take();
}

std::string ReadText(Engine::ByteView bytes) {
    // The conversion to UTF-16 and back replaces invalid characters.
    return Engine::ToUtf8(Engine::ToUtf16(Engine::TextOf(bytes)));
}

// Expects a multiple of four bytes, as Write produces. A shorter last chunk would still be passed
// to ReadInt32.
std::vector<int> ReadInts(Engine::ByteView bytes) {
    std::vector<int> values;
    for (const Engine::ByteView chunk : Gravelwing::Util::ListUtils::Chunked(bytes, 4))
        values.push_back(BigEndianBinaryReader(chunk).ReadInt32());
    return values;
}

}

Engine::Bytes DefaultUserVariableSerializer::Serialize(const IUserVariableData& variable) const {
    if (const auto* text = dynamic_cast<const StringVariable*>(&variable))
        return Write(Type::String, Engine::BytesOf(text->Value));
    if (const auto* integer = dynamic_cast<const IntVariable*>(&variable))
        return Write(Type::Int, integer->Value);
    if (const auto* byte = dynamic_cast<const ByteVariable*>(&variable))
        return Write(Type::Byte, byte->Value);
    // Written as a byte of 1 or 0. Deserialize takes only 1 as true.
    if (const auto* boolean = dynamic_cast<const BoolVariable*>(&variable))
        return Write(Type::Bool, static_cast<std::uint8_t>(boolean->Value));
    if (const auto* bytes = dynamic_cast<const ByteListVariable*>(&variable))
        return Write(Type::ByteList, Engine::ByteView(bytes->Value));
    if (const auto* integers = dynamic_cast<const IntListVariable*>(&variable))
        return Write(*integers);
    if (const auto* texts = dynamic_cast<const StringListVariable*>(&variable))
        return Write(*texts);
    if (_extraSerializer) {
        const Engine::Bytes bytes = _extraSerializer->Serialize(variable);
        // An empty result must stay empty. With the type byte in front, the caller would take the
        // failure for a value.
        return bytes.empty() ? bytes : Write(Type::Extra, Engine::ByteView(bytes));
    }
    Log::Error("Could not serialize variable of type " + Engine::FullTypeName(variable));
    return {};
}

UserVariableValue DefaultUserVariableSerializer::Deserialize(Engine::ByteView data) const {
    BigEndianBinaryReader reader(data);
    // The byte may match none of the enumerators. Such a value passes through the switch to the
    // error below, as does Extra without an extra serializer.
    const Type type{reader.ReadByte()};
    switch (type) {
    case Type::Extra:
        if (_extraSerializer)
            return _extraSerializer->Deserialize(reader.ReadToEnd());
        break;
    case Type::String:
        return std::make_shared<StringVariable>(ReadText(reader.ReadToEnd()));
    case Type::Int:
        return std::make_shared<IntVariable>(reader.ReadInt32());
    case Type::Byte:
        return std::make_shared<ByteVariable>(reader.ReadByte());
    case Type::Bool:
        return std::make_shared<BoolVariable>(reader.ReadByte() == 1);
    case Type::ByteList: {
        const Engine::ByteView bytes = reader.ReadToEnd();
        return std::make_shared<ByteListVariable>(Engine::Bytes(bytes.begin(), bytes.end()));
    }
    case Type::IntList:
        return std::make_shared<IntListVariable>(ReadInts(reader.ReadToEnd()));
    case Type::StringList:
        return std::make_shared<StringListVariable>(Engine::Split(ReadText(reader.ReadToEnd()), Separator));
    }
    Log::Error("Could not deserialize array [" + Engine::Join(",", data) + "]");
    return nullptr;
}

}
