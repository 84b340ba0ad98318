#pragma once

#include "net/transport/BigEndian.h"
#include "net/transport/IncomingMessage.h"
#include "net/transport/OutgoingMessage.h"

namespace Gravelwing {

// The binary form of the messages: a type byte and the fields. An event takes one allocation to write and
// none to read, as long as its name has no more than 15 characters.
class FeatherSerialization {
public:
    // Fails for an event whose name is longer than 255 characters.
    Engine::Bytes Serialize(const OutgoingMessage& message) const;

    // The same, behind what the writer already holds.
    void Serialize(const OutgoingMessage& message, BigEndianBinaryWriter& writer) const;

    // How many bytes the message takes.
    std::size_t CalculateOutputSize(const OutgoingMessage& message) const;

    // The data of events stays where it is, so the bytes must outlive the message. Fails for anything that is
    // no whole message of a known type, and for batches in batches that go deeper than any server has reason
    // to.
    IncomingMessage Deserialize(Engine::ByteView message) const;
};

}
