#pragma once

#include "world/commands/InteractionCommand.h"
#include "world/configuration/Settings.h"

namespace Quenlow::Zimbary::Gameplay::Entities::Behaviours {

// Commands that many things share.
class EntityInteractionSettings final : public Configuration::SettingsSection {
public:
    using Command = Engine::Ref<Clickable::SerializedInteractionCommand>;

    Command _drop;
    Command _dropWeapon;
    Command _grab;
    Command _spawnVehicle;

    // The command that puts down what the player holds.
    const Command& Drop() const { return _drop; }

    // The same for a weapon on a phone.
    const Command& DropWeapon() const { return _dropWeapon; }

    // The command that picks up a thing in the world.
    const Command& Grab() const { return _grab; }

    const Command& SpawnVehicle() const { return _spawnVehicle; }
};

}
