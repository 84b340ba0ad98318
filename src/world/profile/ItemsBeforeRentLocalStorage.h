#pragma once

#include "engine/core/Runtime.h"
#include "engine/device/KeyValueStore.h"

namespace Quenlow::Zimbary::Gameplay::ProfileSystem {

// Stores on the device which item a wardrobe slot had before the player tried on one that he does not own.
class ItemsBeforeRentLocalStorage {
public:
    ItemsBeforeRentLocalStorage() = delete;

    static constexpr char ITEMS_BEFORE_RENT_PREFIX[] = "com.quenlow.zimbary.ITEMS_BEFORE_RENT_";

    static void SetRentItemFallback(const std::string& slot, int itemId) {
        Store().SetInt(KeyOf(slot), itemId);
    }

    static void DeleteRentItemFallback(const std::string& slot) { Store().Delete(KeyOf(slot)); }

    // Returns the stored item, or -1 if there is none, and deletes it from the storage.
    static int GetRentItem(const std::string& slot) {
        const int item = Store().GetInt(KeyOf(slot), -1);
        DeleteRentItemFallback(slot);
        return item;
    }

private:
    static Engine::KeyValueStore& Store() { return Engine::Part<Engine::KeyValueStore>(); }

    static std::string KeyOf(const std::string& slot) { return ITEMS_BEFORE_RENT_PREFIX + slot; }
};

}
