#include "things/dispensers/AItemDispenser.h"

namespace Quenlow::Zimbary::Gameplay::Shooter {

using namespace Engine;

void AItemDispenser::OnCreated() {
    for (const Ref<ItemCommandData>& entry : _commandData)
        entry->OnPerformed().Subscribe(this, &AItemDispenser::OnSelected);
}

std::vector<Ref<Entities::Clickable::InteractionCommand>> AItemDispenser::Commands() {
    std::vector<Ref<Entities::Clickable::InteractionCommand>> commands;
    for (const Ref<ItemCommandData>& entry : _commandData) {
        entry->Init();
        for (const auto& command : {entry->InteractionCommand(), entry->InteractionCommandForRent()}) {
            if (command)
                commands.push_back(command);
        }
    }
    return commands;
}

}
