#include "privateserver/screens/create/CreatePrivateServerView.h"

#include "engine/device/DeviceInfo.h"
#include "ui/fields/SubmitByEnter.h"

namespace Quenlow::Zimbary::Gameplay::PrivateServer::Screen::CreatePrivateServerPopup {

using namespace Engine;

void CreatePrivateServerView::OnCreated() {
    ClosableView::OnCreated();
    _createServerButton->OnClick().Subscribe(
        this, [this] { _controller->CreateServer(_serverNameInputField->Text()); });
    _serverNameInputField->OnValueChanged().Subscribe(
        this, [this](const std::string&) { _serverNameInputField->SetError(false); });
    Onboarding::SubmitByEnter(*_serverNameInputField, _createServerButton);
}

void CreatePrivateServerView::OnStarted() {
    // On a phone, the focus would open a keyboard that covers half of the popup.
    if (!Part<DeviceInfo>().IsPhone())
        _serverNameInputField->SetFocus();
}

Routine CreatePrivateServerView::Show(ScreenFlow::ScreenArguments args) {
    const auto* const data = args.TryAs<CreatePrivateServerPopupData>();
    _controller = Make<CreatePrivateServerController>(*this, data ? *data : CreatePrivateServerPopupData());
    co_return;
}

}
