#pragma once

#include "engine/scene/Component.h"
#include "ui/buttons/TweenButton.h"

namespace Quenlow::Zimbary::Gameplay::PrivateServer::Screen::PrivateServerMainScreen {

// The button that opens the screen of private servers. It shows a notification ball for new invitations until
// the player has opened the screen.
class PrivateServerScreenButton final : public Engine::Component {
public:
    Engine::Handle<Tools::TweenButton> _tweenButton;
    Engine::Handle<Engine::SceneNode> _notificationBallParent;

    void OnStarted() override;

private:
    void OnInvitationListCountChanged(const int& count);
    void OpenPrivateServerScreen();
};

}
