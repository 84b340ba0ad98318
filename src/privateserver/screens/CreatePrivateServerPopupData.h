#pragma once

#include "privateserver/data/PrivateServerData.h"

namespace Quenlow::Zimbary::Gameplay::PrivateServer::Screen::CreatePrivateServerPopup {

// The argument of the popup in which the player makes his own server.
struct CreatePrivateServerPopupData {
    // Gets the new server, and the same one whenever it has another name.
    Engine::Callback<void(const Service::Data::PrivateServerData&)> OnPrivateServerUpdated;
};

}
