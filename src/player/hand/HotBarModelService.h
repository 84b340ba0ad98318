#pragma once

#include "player/hand/HotBarActionData.h"
#include "session/connection/ConnectionController.h"

namespace Quenlow::Zimbary::Gameplay::HotBar {

// The player's favourites in the order in which they were added. They are kept until the connection to the
// game server ends. Items are identified by their asset names, which must be unique. A service.
class HotBarModelService final : public Engine::Counted {
public:
    using ItemRef = HotBarActionData::ItemRef;

    explicit HotBarModelService(Connection::ConnectionController& connectionController);

    // Sets the largest number of favourites; initially 0. A change clears the list without an event.
    void SetCapacity(int newCapacity);

    // Returns whether the item was added. It isn't if the list is full or already has it.
    bool TryToFavoriteItem(const ItemRef& item, HotBarActionType type);

    // The index of the item, found by its asset name, or -1.
    int Get(const ItemSystem::AItem& item) const;

    // Does nothing if the item is not in the list.
    void Delete(const ItemSystem::AItem& item);

    // The argument is the item's global id.
    bool IsItemFavorite(int id) const;

    const std::vector<HotBarActionData>& GetItems() const { return _actions; }

    // Clears the list without an event.
    void Purge() { _actions.clear(); }

    // Passes the item's index.
    Engine::EventPort<void(int)>& OnItemUnfavorited() { return _onItemUnfavorited; }

    // Passes the item's index.
    Engine::EventPort<void(int)>& OnItemFavorited() { return _onItemFavorited; }

private:
    Engine::Event<void(int)> _onItemUnfavorited;
    Engine::Event<void(int)> _onItemFavorited;
    int _capacity = 0;
    std::vector<HotBarActionData> _actions;
};

}
