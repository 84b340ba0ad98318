#include "activities/shooter/hud/StrayTapGuard.h"

#include "activities/shooter/hud/CurrentZone.h"
#include "things/dispensers/AItemDispenser.h"

namespace Quenlow::Zimbary::Gameplay::Shooter::HUD {

void StrayTapGuard::OnPressed() {
    const auto round = CurrentZone();
    if (round && round->IsGameRunning() && IsLocalPlayerArmed() && !_menu->HasCandidateFrom<AItemDispenser>())
        _menu->DropPress();
}

}
