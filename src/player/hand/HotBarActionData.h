#pragma once

#include "world/items/AItem.h"

namespace Quenlow::Zimbary::Gameplay::HotBar {

enum class HotBarActionType : int { HOLDABLE = 1, GESTURE = 2 };

// A favourite on the hot bar: what a tap on its button does.
class HotBarActionData {
public:
    using ItemRef = Engine::Ref<ItemSystem::AItem>;

    // An item of another kind than the type's is left out. Throws ArgumentOutOfRangeError for a type that is
    // none.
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
