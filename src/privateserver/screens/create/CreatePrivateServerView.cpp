/*
 * Wires the popup's button and name field to its controller. Show creates the controller that the
 * click handler from OnCreated uses, so it must run before the first click.
 */
#include "privateserver/screens/create/CreatePrivateServerView.h"

#include "ui/fields/SubmitByEnter.h"

namespace Quenlow::Zimbary::Gameplay::PrivateServer::Screen::CreatePrivateServerPopup {

using namespace Engine;

void CreatePrivateServerView::OnCreated() {
    ClosableView::OnCreated();
    _createServerButton->OnClick().Subscribe(
        this, [this] { _controller->CreateServer(_serverNameInputField->Text()); });
    // Typing removes the error mark left by an earlier refusal.
    _serverNameInputField->OnValueChanged().Subscribe(
        this, [this](const std::string&) { _serverNameInputField->SetError(false); });
    Onboarding::SubmitByEnter(*_serverNameInputField, _createServerButton);
}

void CreatePrivateServerView::OnStarted() {
    _serverNameInputField->SetFocusAtOpening();
}

Routine CreatePrivateServerView::Show(ScreenFlow::ScreenArguments args) {
    // A missing argument, or one of another type, gives an empty callback, which the controller
    // tests before calling.
    const auto* const data = args.TryAs<CreatePrivateServerPopupData>();
    _controller = Make<CreatePrivateServerController>(*this, data ? *data : CreatePrivateServerPopupData());
    co_return;
}

}
