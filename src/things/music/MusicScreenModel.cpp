#include "things/music/MusicScreenModel.h"

#include "foundation/services/ServiceLocator.h"
#include "world/items/AudioItem.h"
#include "world/items/ItemService.h"

namespace Quenlow::Zimbary::Gameplay::UI::Music {

using ItemSystem::Audio::AudioItem;

MusicScreenModel::MusicScreenModel(const TagSystem::TagFilter& filter, int currentTrack) {
    const auto catalogue = Utils::ServiceLocator::Get<ItemSystem::ItemService>();
    for (const Engine::Ref<AudioItem>& track : catalogue->GetAllItemsOfType<AudioItem>()) {
        if (filter.Match(*track))
            _items.Set(track->Id(), Engine::Make<ItemSystem::ItemCellData>(track));
    }
    SelectItem(TryGetItem(currentTrack));
}

void MusicScreenModel::SelectItem(const Cell& cell) {
    if (_selectedItem)
        _selectedItem->IsSelected = false;
    _selectedItem = cell;
    if (cell)
        cell->IsSelected = true;
}

}
