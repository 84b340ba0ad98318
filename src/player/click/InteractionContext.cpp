#include "player/click/InteractionContext.h"

namespace Quenlow::Zimbary::Gameplay::InputSystem::WorldClick::Data {

using namespace Engine;
using Entities::Clickable::InteractionType;

void InteractionContext::SetResults(InteractionCommands commands) {
    _best = ChooseBest(commands);
    std::erase_if(commands,
        [this](const auto& command) { return std::ranges::find(Refused, command) != Refused.end(); });
    _candidates = std::move(commands);
}

// The first valid implicit command. There is none if a command that forces an explicit choice comes before
// the second implicit one.
Ref<InteractionCommand> InteractionContext::ChooseBest(const InteractionCommands& commands) const {
    Ref<InteractionCommand> best;
    for (const Ref<InteractionCommand>& command : commands) {
        if (!command->GetStatus(*this).IsValid())
            continue;
        switch (command->Type()) {
        case InteractionType::ExplicitOnly:
            break;
        case InteractionType::ForceExplicit:
            return nullptr;
        case InteractionType::Implicit:
            if (best)
                return best;
            best = command;
            break;
        default:
            throw ArgumentOutOfRangeError("Type");
        }
    }
    return best;
}

}
