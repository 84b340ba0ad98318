/*
 * Connects the store's controller with the tabs and the scrolling list of offers. Show creates the
 * controller, which fills the screen through Initialize and Refresh; tab changes go back to it
 * through the view's own event.
 */
#include "store/screens/StoreView.h"

namespace Quenlow::Zimbary::Gameplay::Store::ContentPassStore {

using namespace Engine;

void StoreView::OnCreated() {
    ClosableView::OnCreated();
    _tabs->OnTabChanged().Subscribe(this, [this](int index) { _onTabChanged.Raise(index); });
}

void StoreView::OnDestroyed() {
    // The member is emptied first, so it is already null while the controller is disposed.
    if (const Ref<StoreController> controller = std::exchange(Controller, nullptr))
        controller->Dispose();
}

Routine StoreView::Show(ScreenFlow::ScreenArguments args) {
    Controller = Make<StoreController>(*this, args.As<StoreScreenData>());
    co_return;
}

Routine StoreView::Hide(ScreenFlow::ScreenArguments) {
    Controller = nullptr;
    co_return;
}

void StoreView::Initialize(
    const StoreCells& cellDataList, const std::vector<std::string>&, const std::vector<int>& enabledTabs) {
    // Tabs must be enabled before Refresh, which only ever disables them.
    for (const int tab : enabledTabs)
        _tabs->EnableTab(tab);
    _tabs->Init(0);
    Refresh(cellDataList);
}

void StoreView::Refresh(const StoreCells& newDataList) {
    // Disables sections and tabs without offers. Generate activates the other sections again.
    _scrollView->EnableNeededGroups({});
    _scrollView->Generate(newDataList);
    // Tab and group share an index, so the buttons need the same order as Groups.
    for (std::size_t tab = 0; tab < StoreController::Groups.size(); ++tab) {
        const auto isInSection = [&](const auto& cell) {
            return cell.OfferGroup == StoreController::Groups[tab];
        };
        if (std::ranges::none_of(newDataList, isInSection))
            _tabs->_tabButtonList.at(tab)->SetEnabled(false);
    }
    _emptyText->SetActive(newDataList.empty());
}

void StoreView::GoToCurrencies(bool instant) {
    // Relies on the currencies being the second tab.
    _tabs->Init(1);
    _scrollView->SnapToCurrencies(instant);
}

}
