#include "things/contextualmenu/ContextMenuController.h"

namespace Quenlow::Zimbary::Gameplay::UI::ContextualMenu {

void ContextualButton::ContractMenu() {
    if (_expand->Position() > 0) {
        _expand->PlayBackwards();
        return;
    }
    // The expansion has not moved yet, so there is nothing to play backwards.
    _expand->Rewind();
    NotifyContracted();
}

void ContextMenuController::OnCreated() {
    _button->OnClick().Subscribe(this, &ContextMenuController::ButtonClicked);
    _button->ContractedCompleted().Subscribe(this, &ContextMenuController::OnContracted);
}

void ContextMenuController::ButtonClicked() {
    if (_doubleClick.IsSecond())
        return;
    if (_isExpanded)
        Contract();
    else
        Expand();
}

void ContextMenuController::Expand() {
    Show();
    _onExpand.Raise(_type);
    _button->ExpandMenu();
    _isExpanded = true;
}

void ContextMenuController::Contract(Engine::Callback<void()> onContracted) {
    if (!_isExpanded)
        return;
    // A tap on the button while the menu contracts must not drop a waiting callback.
    if (onContracted)
        _onContracted = std::move(onContracted);
    _button->ContractMenu();
}

void ContextMenuController::OnContracted() {
    _isExpanded = false;
    if (const auto onContracted = std::exchange(_onContracted, {}))
        onContracted();
}

}
