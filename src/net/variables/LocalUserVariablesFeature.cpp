/*
 * Connects the inherited variable handling to room events. Install routes the events of the room
 * to the inherited handlers, and EmitEvent sends data as reliable room events. The variables are
 * cleared both on leaving the room and on disconnection.
 */
#include "net/variables/LocalUserVariablesFeature.h"

namespace Multiplayer::Scripts::Server::GravelwingVariableFeatures {

using Gravelwing::GravelwingClient;

Engine::Ref<LocalUserVariablesFeature> LocalUserVariablesFeature::Install(
    Engine::Ref<GravelwingClient> client, std::shared_ptr<const IUserVariableSerializer> serializer) {
    const auto feature = Engine::Make<LocalUserVariablesFeature>(client, std::move(serializer));
    LocalUserVariablesFeature* self = feature.Get();
    const auto on = [&](const char* key, void (LocalUserVariablesFeature::*handle)(Engine::ByteView)) {
        client->OnRoomEvent(
            key, {self, [=](const Gravelwing::RoomEvent& event) { (self->*handle)(event.Data); }});
    };
    on("gwulv", &LocalUserVariablesFeature::Update);
    // Has a key of its own, because several variables in one event have a different layout from a
    // single one.
    on("gwulvb", &LocalUserVariablesFeature::UpdateMany);
    on("gwulvr", &LocalUserVariablesFeature::Remove);
    on("gwulvt", &LocalUserVariablesFeature::Transfer);
    // The values belong to the room that was left and must not show up in the next one.
    client->OnRoomLeft({self, [=](const auto&) { self->ClearVariables(); }});
    client->OnDisconnected({self, [=](GravelwingClient&) { self->ClearVariables(); }});
    return feature;
}

LocalUserVariablesFeature::LocalUserVariablesFeature(
    Engine::Ref<GravelwingClient> client, std::shared_ptr<const IUserVariableSerializer> serializer)
    : UserVariablesFeature(std::move(client), std::move(serializer), "gwulv") {}

// Without a room there is nobody to send a room event to, so a variable may be set only while the
// client has a room id.
bool LocalUserVariablesFeature::ShouldSetVariable() const {
    return Client->RoomId().has_value();
}

void LocalUserVariablesFeature::EmitEvent(std::string_view slug, Engine::ByteView data) {
    Client->EmitRoomEvent(slug, data, Gravelwing::Delivery::Reliable);
}

}
