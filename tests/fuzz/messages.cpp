#include "engine/core/Error.h"
#include "engine/core/Log.h"
#include "net/transport/FeatherSerialization.h"
#include "net/variables/UserVariable.h"

namespace {

using namespace Multiplayer::Scripts::Server::GravelwingVariableFeatures;

void ReadVariables(Engine::ByteView data) {
    const DefaultUserVariableSerializer serializer;
    try {
        UserVariable::DeserializeMultiple(data, serializer);
    } catch (const Engine::Error&) {
    }
    const UserVariable variable = UserVariable::Deserialize(data, serializer);
    if (variable.Data)
        variable.Serialize(serializer);
}

}

// All bytes that a server may send lead to a message or to one of the engine's errors. The same holds for the
// variables in an event.
extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
    Engine::Log::SetPrinted(false);
    try {
        const auto message = Gravelwing::FeatherSerialization().Deserialize({data, size});
        if (const auto* event = message.As<Gravelwing::IncomingMessage::RoomEvent>())
            ReadVariables(event->data);
    } catch (const Engine::Error&) {
    }
    return 0;
}
