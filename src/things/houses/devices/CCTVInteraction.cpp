#include "things/houses/devices/CCTVInteraction.h"

namespace Quenlow::Zimbary::Gameplay::House {

void CCTVInteraction::OnStarted() {
    Enabled = true;
    ASingleCommandEntity::OnStarted();
}

}
