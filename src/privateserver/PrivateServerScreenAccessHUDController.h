#pragma once

#include "session/connection/ConnectionController.h"
#include "ui/buttons/TweenButton.h"

namespace Quenlow::Zimbary::Gameplay::UI {

// The HUD's button for leaving a private server for a public one.
class PrivateServerScreenAccessHUDController final : public Engine::Component {
public:
    // Visible only on a private server.
    Engine::Handle<Engine::SceneNode> _exitParent;
    Engine::Handle<Tools::TweenButton> _exitServer;

    void OnStarted() override;

private:
    void ExitServerClicked();
    void ExitServer();
    // Connects the player to a public server under the loading screen. Returns to the HUD if no server
    // accepts him.
    Engine::Task<> AllocateAndConnectPlayer();

    bool _isLeaving = false;
};

}
