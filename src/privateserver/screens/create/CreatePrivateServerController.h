#pragma once

#include "privateserver/screens/create/ICreateServerScreenViewDelegate.h"
#include "privateserver/screens/CreatePrivateServerPopupData.h"

namespace Quenlow::Zimbary::Gameplay::PrivateServer::Screen::CreatePrivateServerPopup {

// Creates the player's own server, and then opens the popup in which he manages it.
class CreatePrivateServerController final : public Engine::Counted {
public:
    CreatePrivateServerController(
        ICreateServerScreenViewDelegate& viewDelegate, CreatePrivateServerPopupData popupData);

    // The game server checks the name.
    void CreateServer(std::string serverName);
    void Close();

private:
    Engine::Task<> CreateServerAsync(std::string serverName);

    const Engine::Handle<ICreateServerScreenViewDelegate> _viewDelegate;
    const CreatePrivateServerPopupData _createPrivateServerPopupData;
};

}
