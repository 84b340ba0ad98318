#pragma once

#include "localization/LocalizationSystem.h"
#include "world/commands/AMetadata.h"
#include "world/items/AItem.h"

namespace Quenlow::Zimbary::Gameplay::Entities::Clickable {

// Lets a command's label say which item is meant.
inline Engine::Ref<AMetadata> NameOf(const ItemSystem::AItem& item) {
    return Engine::Make<AMetadata::LocalizationParameters>(
        std::vector<std::string>{item.NameLocalizationKey().Localize()});
}

}
