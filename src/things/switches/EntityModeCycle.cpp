#include "things/switches/EntityModeCycle.h"

#include "session/connection/ConnectionController.h"
#include "session/features/ModeFeature.h"
#include "world/entities/components/ModeComponent.h"

namespace Quenlow::Zimbary::Gameplay::Entities::Clickable {

void EntityModeCycle::OnPerformed() {
    const int mode = _actor->GetComponent<Components::ModeComponent>()->Mode();
    const auto current = std::ranges::find(_statesToCycle, mode);
    const bool isLast = current == _statesToCycle.end() || std::next(current) == _statesToCycle.end();
    const int next = isLast ? _statesToCycle.front() : *std::next(current);
    if (const auto& connection = Utils::ServiceLocator::Get<Connection::ConnectionController>()->Connection())
        connection->Mode->SendModeChange(_actor->Id(), next);
}

}
