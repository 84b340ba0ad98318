#pragma once

#include "localization/LocalizationSystem.h"
#include "world/commands/AMetadata.h"
#include "world/items/AItem.h"

namespace Quenlow::Zimbary::Gameplay::Entities::Clickable {

// Metadata that fills the item's name into a command's label.
inline Engine::Ref<AMetadata> NameOf(const ItemSystem::AItem& item) {
    return Engine::Make<AMetadata::LocalizationParameters>(
        std::vector<std::string>{item.NameLocalizationKey().Localize()});
}

}
