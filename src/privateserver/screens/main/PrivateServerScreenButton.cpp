/*
 * Opens the private server screen on a click and keeps the notification ball in step with the
 * service's invitations.
 */
#include "privateserver/screens/main/PrivateServerScreenButton.h"

#include "privateserver/PrivateServerService.h"
#include "privateserver/screens/PrivateServerScreenBehavior.h"

namespace Quenlow::Zimbary::Gameplay::PrivateServer::Screen::PrivateServerMainScreen {

void PrivateServerScreenButton::OnStarted() {
    _tweenButton->OnClick().Subscribe(this, &PrivateServerScreenButton::OpenPrivateServerScreen);
    const auto service = Utils::ServiceLocator::Get<Service::PrivateServerService>();
    // Sets the ball for the invitations that are already known, since the subscription below
    // reports only later changes.
    OnInvitationListCountChanged(service->InvitationListCount());
    service->InvitationListCountChanged().Subscribe(
        this, &PrivateServerScreenButton::OnInvitationListCountChanged);
}

// The count serves only as a signal. Whether the ball shows depends on HasNewInvitations, as a
// list may hold invitations already seen.
void PrivateServerScreenButton::OnInvitationListCountChanged(const int&) {
    const auto service = Utils::ServiceLocator::Get<Service::PrivateServerService>();
    _notificationBallParent->SetActive(service->HasNewInvitations());
}

void PrivateServerScreenButton::OpenPrivateServerScreen() {
    PrivateServerScreenBehavior::ShowPrivateServerScreen();
    Utils::ServiceLocator::Get<Service::PrivateServerService>()->MarkInvitationsSeen();
    // Hides the ball directly, without waiting for a change of the count.
    _notificationBallParent->SetActive(false);
}

}
