#pragma once

#include "engine/scene/Component.h"
#include "ui/buttons/TweenButton.h"

namespace Quenlow::Zimbary::Gameplay::PrivateServer::Screen::PrivateServerMainScreen {

// Opens the screen of private servers. Its ball tells of invitations, until the player has been there.
class PrivateServerScreenButton final : public Engine::Component {
public:
    Engine::Handle<Tools::TweenButton> _tweenButton;
    Engine::Handle<Engine::SceneNode> _notificationBallParent;

    void OnStarted() override;

private:
    void OnInvitationListCountChanged(const int& count);
    void OpenPrivateServerScreen();

    bool _openedOnce = false;
};

}
