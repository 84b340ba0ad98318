/*
 * Packs one switch change into a message and sends it to the room; nothing is kept between calls.
 */
#include "session/features/WorldInteractionFeature.h"

#include "protocol/entity.pb.h"

namespace Quenlow::Zimbary {

using namespace Engine;
using namespace Gameplay::Server;

WorldInteractionFeature::WorldInteractionFeature(Ref<IServer> server)
    : Feature(std::move(server)) {}

void WorldInteractionFeature::SendToggleState(const EntityId& actor, const EntityId& toggle,
    const std::vector<std::string>& receivers, bool isOn) const {
    Generated::ToggleInteraction message;
    message.set_actor(actor.ToString());
    message.set_entityid(toggle.ToString());
    // The message is new, so its list holds exactly the given receivers in their order; with none,
    // it is still sent.
    message.mutable_receivers()->Add(receivers.begin(), receivers.end());
    message.set_toggleon(isOn);
    SendToRoom(EventKeys::ToggleInteraction, message);
}

}
