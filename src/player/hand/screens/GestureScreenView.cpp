#include "player/hand/screens/GestureScreenView.h"

#include "player/hand/GestureService.h"

namespace Quenlow::Zimbary::Gameplay::Gestures::Screen {

using namespace Engine;
using ScreenFlow::ScreenArguments;
using Utils::ServiceLocator;

Routine GestureScreenView::Show(ScreenArguments args) {
    co_await AFavoritesScreen::Show(std::move(args));
    _observer = Make<Player::LocalPlayerObserver>();
    _observer->GestureChanged().Subscribe(this, &GestureScreenView::OnGestureChanged);
    _observer->Begin();
}

Routine GestureScreenView::Hide(ScreenArguments args) {
    _observer = nullptr;
    return AFavoritesScreen::Hide(std::move(args));
}

ItemSystem::ItemList GestureScreenView::Items() const {
    const auto& gestures = ServiceLocator::Get<ItemSystem::ItemService>()->GetAllItemsOfType<GestureItem>();
    return {gestures.begin(), gestures.end()};
}

void GestureScreenView::Use(const HotBar::FavoriteCellData& cell) {
    const auto service = ServiceLocator::Get<GestureService>();
    if (cell.IsSelected)
        service->StopGesture();
    else
        service->UseGesture(dynamic_cast<const GestureItem&>(*cell.Item));
}

void GestureScreenView::OnGestureChanged(int itemId) {
    constexpr int none = -1;
    const auto is = [itemId](const CellRef& cell) { return cell->Item->Id() == itemId; };
    // Ignores ids that are not in the list.
    if (itemId != none && std::ranges::none_of(Cells(), is))
        return;
    for (const CellRef& cell : Cells())
        cell->IsSelected = is(cell);
    _scrollView->RefreshAll();
}

}
