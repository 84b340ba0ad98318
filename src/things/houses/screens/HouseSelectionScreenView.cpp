#include "things/houses/screens/HouseSelectionScreenView.h"

#include "things/houses/screens/HouseSelectionController.h"

namespace Quenlow::Zimbary::Gameplay::House::Screen {

using namespace Engine;
using ItemSystem::ItemCellView;
using ScreenFlow::ScreenArguments;

void HouseSelectionScreenView::OnCreated() {
    _scrollView->SubscribeToCells(&ItemCellView::OnSelect, this, &HouseSelectionScreenView::OnHouseSelected);
}

Routine HouseSelectionScreenView::Show(ScreenArguments args) {
    const auto* params = args.TryAs<HouseSelectionParams>();
    SetController(Make<HouseSelectionController>(*this, params ? *params : HouseSelectionParams()));
    co_return;
}

void HouseSelectionScreenView::Initialize(std::vector<Cell> items, HouseSelectionState state) {
    const bool isEmpty = state == HouseSelectionState::NoHouse;
    _emptyState->SetActive(isEmpty);
    _selectionState->SetActive(!isEmpty);
    if (isEmpty)
        return;
    _scrollView->Generate(std::move(items));
    SetConstructionButtonState(state == HouseSelectionState::HasHouse);
}

void HouseSelectionScreenView::ShowSelected(const Cell& cell, bool isSelected) const {
    const Handle<ItemCellView> view = _scrollView->FindViewByData(cell);
    if (!view)
        return;
    if (isSelected)
        view->Selected();
    else
        view->Unselected();
}

void HouseSelectionScreenView::SetOnCooldown() const {
    constexpr float Pale = 0.3f;
    _cooldown->Show();
    _cooldownFeedback->SetAlpha(Pale);
    SetConstructionButtonState(false);
}

void HouseSelectionScreenView::UpdateCooldown(std::string text) const {
    _cooldown->UpdateTime(std::move(text));
}

void HouseSelectionScreenView::SetReady() const {
    _cooldown->Hide();
    _cooldownFeedback->SetAlpha(1);
    SetConstructionButtonState(true);
}

void HouseSelectionScreenView::SetConstructionButtonState(bool isInteractable) const {
    _constructButton->SetInteractable(isInteractable);
}

}
