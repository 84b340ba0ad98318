/*
 * Fills the popup from its arguments and forwards clicks to the callbacks in them. The buttons are
 * wired once, on creation, and read the callback at each click, so they follow the arguments of
 * the latest Show.
 */
#include "activities/delivery/hud/DeliveryStartPopup.h"

#include "foundation/callbacks/ActionExtensions.h"

namespace Quenlow::Zimbary::Gameplay::Delivery {

using namespace Engine;
using Vostra::VXCore::Utils::Extensions::Fire;

void DeliveryStartPopup::OnCreated() {
    _continueButton->OnClick().Subscribe(this, [this] {
        // Before the first Show there are no arguments, and a click does nothing.
        if (_args)
            Fire(_args->PrimaryButtonInfo.Callback);
    });
    _cancelButton->OnClick().Subscribe(this, [this] {
        if (_args)
            Fire(_args->SecondaryButtonInfo.Callback);
    });
}

Routine DeliveryStartPopup::Show(ScreenFlow::ScreenArguments args) {
    _args = args.As<Args>();
    _title->SetText(_args->Title);
    _body->SetText(_args->Body);
    _continueButtonText->SetText(_args->PrimaryButtonInfo.Text);
    _cancelButtonText->SetText(_args->SecondaryButtonInfo.Text);
    // The smaller count ends the loop: with 5 targets and 3 holders, i stops at 3.
    for (std::size_t i = 0; i < std::min(_args->Targets.size(), _targets.size()); ++i) {
        _targets[i]->Node().SetActive(true);
        _targets[i]->TurnIconFromTypeOn(_args->Targets[i]);
    }
    co_await NextFrame();
}

Routine DeliveryStartPopup::Hide(ScreenFlow::ScreenArguments) {
    co_await NextFrame();
}

}
