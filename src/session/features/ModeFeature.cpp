#include "session/features/ModeFeature.h"

#include "protocol/entity.pb.h"
#include "world/entities/messages/ModeMessage.h"

namespace Quenlow::Zimbary::Gameplay::Server::Features {

using namespace Engine;
using Entities::EntityId;

ModeFeature::ModeFeature(Ref<IServer> server)
    : EntityDispatchingFeature(std::move(server)) {
    OnRoom(EventKeys::InitialModeState, &ModeFeature::OnModes);
    OnRoom(EventKeys::EntityModeUpdated, &ModeFeature::OnMode);
}

void ModeFeature::OnModes(const Generated::InitialModeState& message) {
    for (const auto& entity : message.entities())
        OnMode(entity);
}

void ModeFeature::OnMode(const Generated::EntityModeUpdated& message) {
    Dispatch<Entities::Messages::ModeMessage>(EntityId(message.entityid()), message.state());
}

void ModeFeature::SendModeChange(const EntityId& entityId, int state) const {
    Generated::EntityModeUpdated message;
    message.set_entityid(entityId.ToString());
    message.set_state(state);
    SendToRoom(EventKeys::EntityModeUpdated, message);
}

void ModeFeature::SendInteractableModeChange(
    const EntityId& entityId, int state, const std::string& owner) const {
    Generated::EntityModeUpdated message;
    message.set_entityid(entityId.ToString());
    message.set_state(state);
    message.set_owner(owner);
    SendToRoom(EventKeys::InteractableModeUpdated, message);
}

}
