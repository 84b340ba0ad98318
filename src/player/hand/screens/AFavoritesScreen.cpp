#include "player/hand/screens/AFavoritesScreen.h"

#include "player/hand/HotBarModelService.h"
#include "store/cells/ItemScreenModel.h"
#include "ui/screenflow/ScreenManager.h"
#include "ui/toasts/ToastService.h"
#include "world/profile/PrivateProfileService.h"

namespace Quenlow::Zimbary::Gameplay::HotBar {

using namespace Engine;
using ProfileSystem::PrivateProfileService;
using ScreenFlow::ScreenArguments;
using ScreenFlow::ScreenManager;
using Utils::ServiceLocator;

void AFavoritesScreen::OnCreated() {
    _closeButton->OnClick().Subscribe(this, [] { ServiceLocator::Get<ScreenManager>()->MoveBack(); });
    _tabsController->OnTabChanged().Subscribe(this, &AFavoritesScreen::OnTabChanged);
    _scrollView->SubscribeToCells(&FavoriteCellView::OnSelect, this, &AFavoritesScreen::OnSelect);
    _scrollView->SubscribeToCells(
        &FavoriteCellView::OnFavoriteClicked, this, &AFavoritesScreen::OnFavoriteClicked);
}

Routine AFavoritesScreen::Show(ScreenArguments) {
    _cells.clear();
    const auto hotBar = ServiceLocator::Get<HotBarModelService>();
    for (const Ref<ItemSystem::AItem>& item : Items()) {
        _cells.push_back(Make<FavoriteCellData>(item, hotBar->IsItemFavorite(item->Id())));
        _cells.back()->PassState = ItemSystem::AItemScreenModel::PassStateOf(*item);
    }
    _tabsController->ChangeTabSelected(0);
    co_return;
}

Routine AFavoritesScreen::Hide(ScreenArguments) {
    _cells.clear();
    co_return;
}

void AFavoritesScreen::OnTabChanged(int tab) {
    if (tab < 0 || tab >= std::ssize(_filters))
        return;
    const TagSystem::TagFilter& filter = *_filters[tab];
    _categoryTitle->SetText(filter.Key.Localize());
    std::vector<CellRef> shown;
    std::ranges::copy_if(
        _cells, std::back_inserter(shown), [&](const CellRef& cell) { return filter.Match(*cell->Item); });
    std::ranges::stable_partition(shown, [](const CellRef& cell) { return cell->IsFavorite; });
    _scrollView->Generate(std::move(shown));
    _scrollView->ScrollToBeginning();
}

void AFavoritesScreen::OnSelect(FavoriteCellView&, const CellRef& cell) {
    if (ServiceLocator::Get<PrivateProfileService>()->UserHasAccessToItem(*cell->Item))
        Use(*cell);
}

void AFavoritesScreen::OnFavoriteClicked(FavoriteCellView&, const CellRef& cell) {
    const auto hotBar = ServiceLocator::Get<HotBarModelService>();
    if (cell->IsFavorite) {
        hotBar->Delete(*cell->Item);
        cell->IsFavorite = false;
    } else if (hotBar->TryToFavoriteItem(cell->Item, Kind())) {
        cell->IsFavorite = true;
    } else {
        ServiceLocator::Get<ToastSystem::ToastService>()->ShowToast(ToastSystem::DefaultToastType::Error,
            Localization::LocalizationKey("ToastFavoritesBarFull", "Favorites Full"));
    }
    _scrollView->RefreshAll();
}

}
