#include "store/screens/StoreController.h"

#include "engine/core/Log.h"
#include "foundation/services/ServiceLocator.h"
#include "ui/screenflow/ScreenManager.h"

namespace Quenlow::Zimbary::Gameplay::Store::ContentPassStore {

using namespace Engine;
using ScreenFlow::PopupBase;
using ScreenFlow::ScreenManager;
using ScreenFlow::WhenBusy;
using Utils::ServiceLocator;

namespace {

// The sections of the cells, in the order in which they come.
std::vector<std::string> GetAvailiableGroups(const StoreCells& cells) {
    std::vector<std::string> groups;
    for (const ScrollView::StoreCellData& cell : cells) {
        if (std::ranges::find(groups, cell.OfferGroup) == groups.end())
            groups.push_back(cell.OfferGroup);
    }
    return groups;
}

std::vector<int> TabsOf(const std::vector<std::string>& groups) {
    std::vector<int> tabs;
    for (const std::string& group : groups) {
        const auto place = std::ranges::find(StoreController::Groups, group);
        if (place != StoreController::Groups.end())
            tabs.push_back(static_cast<int>(place - StoreController::Groups.begin()));
    }
    return tabs;
}

}

StoreController::StoreController(IStoreViewDelegate& view, StoreScreenData data)
    : _view(view) {
    view.OnClose().Subscribe(this, &StoreController::Close);
    view.OnTabChanged().Subscribe(this, &StoreController::TabChanged);
    InitializeAsync(std::move(data)).Forget();
}

Task<> StoreController::InitializeAsync(StoreScreenData data) {
    _model = Make<StoreModel>(data, Handle<ScrollView::IStoreCellDelegate>(*this));
    if (_model->IsAsynchronousInitialization() && data.ContentPassTag) {
        Close();
        co_return;
    }
    co_await _model->InitializeModel(_view->GetTokenOnDestroy());
    _view->HideSpinner();
    Log::Guard([&] {
        const std::vector<std::string> groups = GetAvailiableGroups(_model->GetCellConfiguration());
        _view->Initialize(_model->GetCellConfiguration(), groups, TabsOf(groups));
    });
    if (data.Session == StoreScreenData::StoreScreenSession::Currencies ||
        data.Origin == StoreScreenData::StoreScreenOrigin::Wallet)
        _view->GoToCurrencies(true);
}

void StoreController::TabChanged(int index) {
    _view->GoToGroup(std::string(Groups.at(static_cast<std::size_t>(index))), false);
}

void StoreController::Close() {
    const Ref<ScreenManager> screens = ServiceLocator::Get<ScreenManager>();
    const Handle<ScreenFlow::ScreenBase> screen = _view->GetScreenReference();
    if (const Handle<PopupBase> popup = screen.As<PopupBase>())
        screens->ClosePopup(popup, {}, WhenBusy::Enqueue);
    else
        screens->MoveBack();
}

void StoreController::Dispose() {
    if (!_view)
        return;
    _view->OnClose().Unsubscribe(this, &StoreController::Close);
    _view->OnTabChanged().Unsubscribe(this, &StoreController::TabChanged);
}

}
