#include "social/news/OpenNewsClickableEntity.h"

#include "world/configuration/GlobalAudios.h"

namespace Quenlow::Zimbary::Gameplay::News {

void OpenNewsClickableEntity::OnPerformed() {
    Configuration::GlobalAudios::PlaySlotInteractClick();
    _openHouseConstructionMenu.Raise();
}

}
