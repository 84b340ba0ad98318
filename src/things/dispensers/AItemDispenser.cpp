#include "things/dispensers/AItemDispenser.h"

#include "player/players/PlayerService.h"

namespace Quenlow::Zimbary::Gameplay::Shooter {

using namespace Engine;

void AItemDispenser::OnCreated() {
    for (const Ref<ItemCommandData>& entry : _commandData)
        entry->OnPerformed().Subscribe(this, &AItemDispenser::OnPerformed);
}

void AItemDispenser::OnPerformed(const ItemCommandData::ActionPerformedData& data) {
    if (data.IsRent)
        Utils::ServiceLocator::Get<Player::PlayerService>()->GetLocalPlayer()->Lend(data.Item->Id());
    OnSelected(data);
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
