#include "player/hand/HotBarModelService.h"

#include "world/items/GestureItem.h"
#include "world/items/HoldableItem.h"

namespace Quenlow::Zimbary::Gameplay::HotBar {

using namespace Engine;
using Gestures::GestureItem;
using ItemSystem::AItem;
using ItemSystem::Holdables::HoldableItem;

HotBarActionData::HotBarActionData(HotBarActionType type, const ItemRef& item)
    : _type(type) {
    switch (type) {
    case HotBarActionType::HOLDABLE:
        _item = Ref<AItem>(dynamic_cast<HoldableItem*>(item.Get()));
        return;
    case HotBarActionType::GESTURE:
        _item = Ref<AItem>(dynamic_cast<GestureItem*>(item.Get()));
        return;
    }
    throw ArgumentOutOfRangeError("type");
}

HotBarModelService::HotBarModelService(Connection::ConnectionController& connectionController) {
    using ConnectionRef = Connection::ConnectionController::ConnectionRef;
    connectionController.ServerChanged().Subscribe(this, [this](const ConnectionRef& connection) {
        if (!connection)
            Purge();
    });
}

void HotBarModelService::SetCapacity(int newCapacity) {
    if (newCapacity == _capacity)
        return;
    _capacity = newCapacity;
    _actions.clear();
}

bool HotBarModelService::TryToFavoriteItem(const ItemRef& item, HotBarActionType type) {
    const int count = static_cast<int>(_actions.size());
    if (count >= _capacity || std::ranges::find(_actions, item, &HotBarActionData::Item) != _actions.end())
        return false;
    _actions.emplace_back(type, item);
    _onItemFavorited.Raise(count);
    return true;
}

int HotBarModelService::Get(const AItem& item) const {
    const auto found = std::ranges::find_if(_actions, [&](const HotBarActionData& action) {
        return action.Item() && action.Item()->Name() == item.Name();
    });
    return found == _actions.end() ? -1 : static_cast<int>(found - _actions.begin());
}

void HotBarModelService::Delete(const AItem& item) {
    const int index = Get(item);
    if (index < 0)
        return;
    _actions.erase(_actions.begin() + index);
    _onItemUnfavorited.Raise(index);
}

bool HotBarModelService::IsItemFavorite(int id) const {
    return std::ranges::any_of(_actions,
        [id](const HotBarActionData& action) { return action.Item() && action.Item()->Id() == id; });
}

}
