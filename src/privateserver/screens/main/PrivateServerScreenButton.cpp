#include "privateserver/screens/main/PrivateServerScreenButton.h"

#include "privateserver/PrivateServerService.h"
#include "privateserver/screens/PrivateServerScreenBehavior.h"

namespace Quenlow::Zimbary::Gameplay::PrivateServer::Screen::PrivateServerMainScreen {

void PrivateServerScreenButton::OnStarted() {
    _tweenButton->OnClick().Subscribe(this, &PrivateServerScreenButton::OpenPrivateServerScreen);
    const auto service = Utils::ServiceLocator::Get<Service::PrivateServerService>();
    OnInvitationListCountChanged(service->InvitationListCount());
    service->InvitationListCountChanged().Subscribe(
        this, &PrivateServerScreenButton::OnInvitationListCountChanged);
}

void PrivateServerScreenButton::OnInvitationListCountChanged(const int& count) {
    _notificationBallParent->SetActive(count > 0 && !_openedOnce);
}

void PrivateServerScreenButton::OpenPrivateServerScreen() {
    PrivateServerScreenBehavior::ShowPrivateServerScreen();
    _openedOnce = true;
    _notificationBallParent->SetActive(false);
}

}
