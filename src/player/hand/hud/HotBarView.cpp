#include "player/hand/hud/HotBarView.h"

#include "player/hand/GestureService.h"
#include "world/entities/components/HoldableComponent.h"
#include "world/profile/PrivateProfileService.h"

namespace Quenlow::Zimbary::Gameplay::HotBar {

using namespace Engine;
using Analytics::GameAnalyticsEvent::HoldablesEvent;
using Entities::Components::HoldableComponent;
using Gestures::GestureItem;
using Gestures::GestureService;
using Utils::ServiceLocator;

void HotBarView::OnStarted() {
    _modelService = ServiceLocator::Get<HotBarModelService>();
    _modelService->SetCapacity(static_cast<int>(_items.size()));
    _modelService->OnItemFavorited().Subscribe(this, &HotBarView::OnItemFavorited);
    _modelService->OnItemUnfavorited().Subscribe(this, &HotBarView::OnItemUnfavorited);
    for (int i = 0; i < std::ssize(_modelService->GetItems()); ++i)
        OnItemFavorited(i);
    if (_interactable) {
        for (const Handle<HotBarItemView>& item : _items)
            item->OnHotBarAction().Subscribe(this, &HotBarView::OnItemClick);
    }
    _observer->HeldChanged().Subscribe(this, &HotBarView::OnHeldChanged);
    _observer->GestureChanged().Subscribe(this, &HotBarView::OnGestureChanged);
    _observer->Begin();
}

void HotBarView::OnItemClick(const HotBarActionData& data) {
    // A favourite may be an item that the player doesn't own.
    if (!ServiceLocator::Get<ProfileSystem::PrivateProfileService>()->UserHasAccessToItem(*data.Item()))
        return;
    switch (data.Type()) {
    case HotBarActionType::GESTURE:
        ServiceLocator::Get<GestureService>()->UseGesture(dynamic_cast<GestureItem&>(*data.Item()));
        return;
    case HotBarActionType::HOLDABLE:
        ServiceLocator::Get<Player::PlayerService>()->GetLocalPlayer()->Hold(
            data.Item()->Id(), HoldablesEvent::HoldableOriginType::HotBar, true);
        return;
    }
    throw ArgumentOutOfRangeError("type");
}

// --- Favourites ---

void HotBarView::OnItemFavorited(int index) {
    _items.at(index)->ChangeData(_modelService->GetItems().at(index));
    ShowSelection();
}

// Moves the empty button to the end, so that the buttons keep the order of the list.
void HotBarView::OnItemUnfavorited(int index) {
    const Handle<HotBarItemView> removed = _items.at(index);
    removed->ChangeData({});
    removed->Node().SetSiblingIndex(_items.back()->Node().SiblingIndex());
    std::rotate(_items.begin() + index, _items.begin() + index + 1, _items.end());
}

// --- Selection ---

void HotBarView::OnHeldChanged(const Player::LocalPlayerObserver::ActorRef& thing) {
    _held = thing ? thing->GetComponent<HoldableComponent>()->Item->Id() : 0;
    ShowSelection();
}

void HotBarView::OnGestureChanged(int itemId) {
    _gesture = itemId;
    ShowSelection();
}

void HotBarView::ShowSelection() const {
    for (const Handle<HotBarItemView>& item : _items) {
        const int id = item->Id();
        item->ChangeSelection(id > 0 && (id == _held || id == _gesture));
    }
}

}
