#pragma once

#include "privateserver/data/PrivateServerData.h"

namespace Quenlow::Zimbary::Gameplay::PrivateServer::Screen::CreatePrivateServerPopup {

// The argument of the popup in which the player creates his own server.
struct CreatePrivateServerPopupData {
    // Called with the new server, and again whenever it changes.
    Engine::Callback<void(const Service::Data::PrivateServerData&)> OnPrivateServerUpdated;
};

}
