#include "things/houses/devices/CCTVInteraction.h"

namespace Quenlow::Zimbary::Gameplay::House {

void CCTVInteraction::OnStarted() {
    Enabled = true;
    ASingleCommandEntity::OnStarted();
}

std::vector<Engine::Ref<Entities::Clickable::InteractionCommand>> CCTVInteraction::Commands() {
    if (Enabled)
        return ASingleCommandEntity::Commands();
    _onDisabledCommand.Raise();
    return {};
}

}
