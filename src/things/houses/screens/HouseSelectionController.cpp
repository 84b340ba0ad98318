#include "things/houses/screens/HouseSelectionController.h"

#include "engine/tasks/Waits.h"
#include "store/screens/StoreHelper.h"
#include "ui/popups/Question.h"
#include "ui/screenconfigs/ScreenRegistry.h"
#include "ui/time/TimestampToTimeStringConverter.h"
#include "ui/toasts/ToastService.h"

namespace Quenlow::Zimbary::Gameplay::House::Screen {

using namespace Engine;
using Main::ScreenRegistry;
using ScreenFlow::ScreenManager;
using ScreenFlow::WhenBusy;
using Store::ContentPassStore::StoreHelper;
using Utils::ServiceLocator;
using Response = HouseService::HouseSpawnResponse;

HouseSelectionController::HouseSelectionController(
    HouseSelectionScreenView& view, HouseSelectionParams params)
    : _view(view)
    , _params(std::move(params))
    , _screenManager(ServiceLocator::Get<ScreenManager>())
    , _houseService(ServiceLocator::Get<HouseService>())
    , _model(CurrentHouse()) {
    using Self = HouseSelectionController;
    view.HouseSelected().Subscribe(this, &Self::HouseSelected);
    view.CloseScreen().Subscribe(this, &Self::Close);
    view.GoToTerrainSelection().Subscribe(this, &Self::GoToTerrainSelection);
    view.Construct().Subscribe(this, &Self::ConstructHouse);
    view.ViewStarted().Subscribe(this, &Self::UpdateConstructionButton);
    InitView();
    Cooldown().Forget();
}

int HouseSelectionController::CurrentHouse() {
    const auto houses = ServiceLocator::Get<HouseService>();
    return houses->LocalPlayerHasHouse() ? houses->CurrentHouseItemId() : -1;
}

// --- The list ---

void HouseSelectionController::InitView() {
    using State = HouseSelectionState;
    const State withoutHouse = _params.GotoSelection ? State::Selection : State::NoHouse;
    std::vector<Cell> cells = AvailableHouses();
    // The player's present house may not suit this terrain.
    if (std::ranges::find(cells, _model.SelectedCell()) == cells.end())
        _model.UnselectItem();
    _view->Initialize(
        std::move(cells), _houseService->LocalPlayerHasHouse() ? State::HasHouse : withoutHouse);
}

std::vector<HouseSelectionController::Cell> HouseSelectionController::AvailableHouses() const {
    std::vector<Cell> cells = _model.Items().Values();
    if (_params.GotoSelection) {
        std::erase_if(cells, [this](const Cell& cell) {
            const auto& grounds = dynamic_cast<const HouseItem&>(*cell->Item).ValidTerrains;
            return std::ranges::find(grounds, _params.TerrainType) == grounds.end();
        });
    }
    return cells;
}

void HouseSelectionController::HouseSelected(const Cell& cell) {
    if (!_model.CanEquipItem(*cell->Item)) {
        StoreHelper::ShowContextualHardCurrencyOfferPopup(StoreHelper::Origin::ItemClick,
            _model.GetOfferIdForItem(cell->Item->Id()), {this, &HouseSelectionController::OnPurchaseSuccess});
        return;
    }
    const Cell previous = _model.SelectedCell();
    if (previous)
        _view->ShowSelected(previous, false);
    if (previous == cell) {
        _model.UnselectItem();
    } else {
        _model.SelectItem(cell);
        _view->ShowSelected(cell, true);
    }
    UpdateConstructionButton();
}

void HouseSelectionController::OnPurchaseSuccess() {
    // The screen may be closed by the time the server answers.
    if (!_view)
        return;
    _model.UpdateItemCellData();
    InitView();
    UpdateConstructionButton();
}

void HouseSelectionController::UpdateConstructionButton() {
    _view->SetConstructionButtonState(static_cast<bool>(_model.SelectedCell()));
}

// --- Building ---

Ref<ItemSystem::Houses::HouseItem> HouseSelectionController::SelectedHouse() const {
    const Cell& cell = _model.SelectedCell();
    return cell ? Ref(dynamic_cast<HouseItem*>(cell->Item.Get())) : nullptr;
}

void HouseSelectionController::ConstructHouse() {
    const Ref<HouseItem> house = SelectedHouse();
    if (!house)
        return;
    // Building on another plot replaces his house, too.
    if (_params.TerrainSlot && _houseService->LocalPlayerHasHouse() && !_houseService->IsOnCooldown())
        AskToReplace({this, [this, house] { RequestHouse(*house); }});
    else
        RequestHouse(*house);
}

void HouseSelectionController::RequestHouse(const HouseItem& house) {
    switch (_houseService->RequestSpawn(house, _params.TerrainSlot)) {
    case Response::Success:
        CloseAfterQuestion();
        break;
    case Response::Cooldown:
        ServiceLocator::Get<ToastSystem::ToastService>()->ShowToast(
            ToastSystem::DefaultToastType::Error, {"ToastCooldownHouse", "On Cooldown"});
        break;
    case Response::ChangeHouse:
        AskToReplace({this, [this] { ChangeHouseAsync().Forget(); }});
        break;
    case Response::NoHouse:
        break;
    }
}

void HouseSelectionController::AskToReplace(Callback<void()> onAccepted) {
    const auto text = [](const char* key) { return Localization::LocalizationKey(key, "").Localize(); };
    const auto question = Make<UI::Question>();
    question->Show(
        {text("HousesScreenReplaceConfirmationTitle"), text("HousesScreenReplaceConfirmationDescription"),
            {text("HousesScreenReplaceConfirmationButton"), question->Answer(std::move(onAccepted))}, {},
            question->Answer()});
}

Task<> HouseSelectionController::ChangeHouseAsync() {
    if (co_await _houseService->SendChangeHouse(SelectedHouse()) == Response::Success)
        CloseAfterQuestion();
}

// The question may still be opening or closing, and the player may have opened another screen.
void HouseSelectionController::CloseAfterQuestion() {
    if (_view && _screenManager->CurrentScreenInstance() == _view)
        _screenManager->MoveBack({}, WhenBusy::Enqueue);
}

// --- The rest of the screen ---

Task<> HouseSelectionController::Cooldown() {
    using namespace Utils::Time;
    _view->SetOnCooldown();
    while (_houseService->IsOnCooldown()) {
        // Less than a second would be an empty text.
        const float seconds = std::ceil(_houseService->HouseCooldown());
        const TimestampToTimeStringConverter left(seconds, TimeUnit::Second);
        _view->UpdateCooldown(left.ToString());
        co_await Delay(1, _source.Token());
    }
    _view->SetReady();
}

void HouseSelectionController::Close() {
    _source.Cancel();
    _screenManager->MoveBack();
}

void HouseSelectionController::GoToTerrainSelection() {
    if (_houseService->Terrains().empty())
        return;
    const auto screen = ServiceLocator::Get<ScreenRegistry>()->GetScreenConfig(TERRAIN_SCREEN_TRIGGER);
    _screenManager->MoveBack({}, WhenBusy::Enqueue);
    _screenManager->SendTrigger(screen, {}, WhenBusy::Enqueue);
}

}
