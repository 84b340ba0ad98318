#pragma once

#include "world/items/AItem.h"

namespace Quenlow::Zimbary::Gameplay::HotBar {

enum class HotBarActionType : int { HOLDABLE = 1, GESTURE = 2 };

// A favourite on the hot bar: a thing or a gesture that a tap uses.
class HotBarActionData {
public:
    using ItemRef = Engine::Ref<ItemSystem::AItem>;

    // The item is dropped if its kind doesn't match the type. Throws ArgumentOutOfRangeError for an invalid
    // type.
    HotBarActionData(HotBarActionType type, const ItemRef& item);

    HotBarActionType Type() const { return _type; }

    // May be none.
    const ItemRef& Item() const { return _item; }

    friend bool operator==(const HotBarActionData&, const HotBarActionData&) = default;

private:
    HotBarActionType _type;
    ItemRef _item;
};

}
