#pragma once

#include "player/hand/HotBarActionData.h"
#include "session/connection/ConnectionController.h"

namespace Quenlow::Zimbary::Gameplay::HotBar {

// Remembers the player's favourites, in the order in which they were added, for as long as the connection to
// the game server lasts. Each item has to have an asset name of its own. A service.
class HotBarModelService final : public Engine::Counted {
public:
    using ItemRef = HotBarActionData::ItemRef;

    explicit HotBarModelService(Connection::ConnectionController& connectionController);

    // A new capacity empties the list, without an event. There is none at first.
    void SetCapacity(int newCapacity);

    // Whether the item was added: it is not if the list is full or has it.
    bool TryToFavoriteItem(const ItemRef& item, HotBarActionType type);

    // The place of the item, by its asset name, or -1.
    int Get(const ItemSystem::AItem& item) const;

    // Does nothing if it is not there.
    void Delete(const ItemSystem::AItem& item);

    // Takes the global id.
    bool IsItemFavorite(int id) const;

    const std::vector<HotBarActionData>& GetItems() const { return _actions; }

    // Without an event.
    void Purge() { _actions.clear(); }

    // Both tell the place.
    Engine::EventPort<void(int)>& OnItemUnfavorited() { return _onItemUnfavorited; }

    Engine::EventPort<void(int)>& OnItemFavorited() { return _onItemFavorited; }

private:
    Engine::Event<void(int)> _onItemUnfavorited;
    Engine::Event<void(int)> _onItemFavorited;
    int _capacity = 0;
    std::vector<HotBarActionData> _actions;
};

}
