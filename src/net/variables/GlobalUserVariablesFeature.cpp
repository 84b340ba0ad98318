/*
 * Connects the inherited variable handling to events that don't depend on a room. Install routes
 * the server's events to the inherited handlers and clears the variables on disconnection, while
 * EmitEvent sends data the other way, reliably.
 */
#include "net/variables/GlobalUserVariablesFeature.h"

namespace Multiplayer::Scripts::Server::GravelwingVariableFeatures {

using Gravelwing::GravelwingClient;

Engine::Ref<GlobalUserVariablesFeature> GlobalUserVariablesFeature::Install(
    Engine::Ref<GravelwingClient> client, std::shared_ptr<const IUserVariableSerializer> serializer) {
    const auto feature = Engine::Make<GlobalUserVariablesFeature>(client, std::move(serializer));
    GlobalUserVariablesFeature* self = feature.Get();
    // Wraps a member function as a handler that gets only the event's bytes. The inner lambda
    // copies both pointers, because it is still called after Install has returned.
    const auto on = [&](const char* key, void (GlobalUserVariablesFeature::*handle)(Engine::ByteView)) {
        client->OnEvent(key, {self, [=](const Gravelwing::Event& event) { (self->*handle)(event.Data); }});
    };
    on("gwugv", &GlobalUserVariablesFeature::Update);
    on("gwugvr", &GlobalUserVariablesFeature::Remove);
    on("gwugvt", &GlobalUserVariablesFeature::Transfer);
    client->OnDisconnected({self, [=](GravelwingClient&) { self->ClearVariables(); }});
    return feature;
}

GlobalUserVariablesFeature::GlobalUserVariablesFeature(
    Engine::Ref<GravelwingClient> client, std::shared_ptr<const IUserVariableSerializer> serializer)
    : UserVariablesFeature(std::move(client), std::move(serializer), "gwugv") {}

// These variables need no room, so there is no condition to check.
bool GlobalUserVariablesFeature::ShouldSetVariable() const {
    return true;
}

void GlobalUserVariablesFeature::EmitEvent(std::string_view slug, Engine::ByteView data) {
    Client->EmitEvent(slug, data, Gravelwing::Delivery::Reliable);
}

}
