#pragma once

#include "engine/values/OrderedMap.h"
#include "store/cells/ItemCellData.h"
#include "world/tags/TagFilter.h"

namespace Quenlow::Zimbary::Gameplay::UI::Music {

// The tracks to choose from, and the one that plays.
class MusicScreenModel {
public:
    using Cell = Engine::Ref<ItemSystem::ItemCellData>;

    // Takes the id of the current track, or an unknown id for silence.
    MusicScreenModel(const TagSystem::TagFilter& filter, int currentTrack);

    std::vector<Cell> Items() const { return _items.Values(); }

    // The cell of this track, or none if the list lacks it.
    Cell TryGetItem(int id) const { return _items.ValueOr(id, nullptr); }

    // The cell of the current track. None for silence, and for a track that the list lacks.
    const Cell& SelectedItem() const { return _selectedItem; }

    void SelectItem(const Cell& cell);

    void UnselectItem() { SelectItem(nullptr); }

private:
    Engine::OrderedMap<int, Cell> _items;
    Cell _selectedItem;
};

}
