#include "things/menu/InteractionCommandView.h"

#include "ui/toasts/ToastService.h"

namespace Quenlow::Zimbary::Gameplay::UI {

using namespace Engine;

void InteractionCommandView::OnCreated() {
    _button->OnClick().Subscribe(this, &InteractionCommandView::OnClick);
    _button->OnInvalidClick().Subscribe(this, &InteractionCommandView::OnClick);
}

void InteractionCommandView::Bind(Ref<const IWorldClickInfo> click, Ref<InteractionCommand> command) {
    _label->SetText(command->GetLocalizedLabel());
    _button->SetInteractable(command->GetStatus(*click).IsValid());
    _click = std::move(click);
    _current = std::move(command);
    _icon.Display(*_current);
    _offer.Display(*_current);
    _buttonBg->SetColor(_current->GetButtonBgColor());
}

// The status is evaluated again: the world may have changed since the button was shown.
void InteractionCommandView::OnClick() {
    if (!_current)
        return;
    const auto status = _current->GetStatus(*_click);
    if (status.IsValid())
        _clicked.Raise(_current);
    else
        Utils::ServiceLocator::Get<ToastSystem::ToastService>()->ShowToast(
            ToastSystem::DefaultToastType::Error, status.LocalizedReasonKey(), status.LocalizedArgs());
}

}
