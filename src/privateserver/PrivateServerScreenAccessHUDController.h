#pragma once

#include "session/connection/ConnectionController.h"
#include "ui/buttons/TweenButton.h"

namespace Quenlow::Zimbary::Gameplay::UI {

// The way back from a private server to a public one.
class PrivateServerScreenAccessHUDController final : public Engine::Component {
public:
    // There only on a private server.
    Engine::Handle<Engine::SceneNode> _exitParent;
    Engine::Handle<Tools::TweenButton> _exitServer;

    void OnStarted() override;

private:
    void ExitServerClicked();
    void ExitServer();
    // Waits under the loading screen, which leads back here if no server lets the player in.
    Engine::Task<> AllocateAndConnectPlayer();

    bool _isLeaving = false;
};

}
