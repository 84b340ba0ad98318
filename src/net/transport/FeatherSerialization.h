#pragma once

#include "net/transport/BigEndian.h"
#include "net/transport/IncomingMessage.h"
#include "net/transport/OutgoingMessage.h"

namespace Gravelwing {

// Converts messages to and from their binary form: a type byte, then the fields. Writing an event allocates
// memory once; reading one allocates none if its name has at most 15 characters.
class FeatherSerialization {
public:
    // Throws if the name of an event is longer than 255 characters.
    Engine::Bytes Serialize(const OutgoingMessage& message) const;

    // Appends the message to the writer.
    void Serialize(const OutgoingMessage& message, BigEndianBinaryWriter& writer) const;

    // The number of bytes that Serialize writes.
    std::size_t CalculateOutputSize(const OutgoingMessage& message) const;

    // The result refers to the given bytes, which must outlive it. Throws if the bytes are not a complete
    // message of a known type, or if batches are nested too deeply.
    IncomingMessage Deserialize(Engine::ByteView message) const;
};

}
