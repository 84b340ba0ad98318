/*
 * Fills a message popup from its arguments and passes clicks on to the callbacks in them.
 * OnCreated connects the three buttons once; Show stores the arguments, which the click handlers
 * read later. Hide leaves them in place, so a click still fires its callback while the popup
 * closes.
 */
#include "ui/popups/GenericPopup.h"

#include "foundation/callbacks/ActionExtensions.h"

namespace Quenlow::Zimbary::Gameplay::UI {

using namespace Engine;
using Vostra::VXCore::Utils::Extensions::Fire;

void GenericPopup::OnCreated() {
    _continueButton->OnClick().Subscribe(this, &GenericPopup::OnContinueClicked);
    _cancelButton->OnClick().Subscribe(this, &GenericPopup::OnCancelClicked);
    _closeButton->OnClick().Subscribe(this, &GenericPopup::OnCloseClicked);
}

Routine GenericPopup::Show(ScreenFlow::ScreenArguments args) {
    // Kept in a member, because the click handlers need the callbacks after Show has finished.
    _args = args.As<Args>();
    _title->SetText(_args->Title);
    _body->SetText(_args->Body);
    _buttonText->SetText(_args->PrimaryButtonInfo.Text);
    _cancelButtonText->SetText(_args->SecondaryButtonInfo ? _args->SecondaryButtonInfo->Text : "");
    // Set on every Show, so that a button from an earlier message does not stay visible.
    _closeButton->Node().SetActive(static_cast<bool>(_args->CloseButtonCallBack));
    _cancelButton->Node().SetActive(_args->SecondaryButtonInfo.has_value());
    co_await NextFrame();
}

Routine GenericPopup::Hide(ScreenFlow::ScreenArguments) {
    co_await NextFrame();
}

void GenericPopup::OnContinueClicked() {
    // There are no arguments until the first Show.
    if (_args)
        Fire(_args->PrimaryButtonInfo.Callback);
}

void GenericPopup::OnCancelClicked() {
    if (_args && _args->SecondaryButtonInfo)
        Fire(_args->SecondaryButtonInfo->Callback);
}

void GenericPopup::OnCloseClicked() {
    if (_args)
        Fire(_args->CloseButtonCallBack);
}

}
