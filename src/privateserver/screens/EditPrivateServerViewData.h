#pragma once

#include "privateserver/data/PrivateServerData.h"

namespace Quenlow::Zimbary::Gameplay::PrivateServer::Screen::EditPrivateServerPopup::Data {

// The argument of the popup in which the player looks after his own server.
struct EditPrivateServerViewData {
    // Gets the server whenever it has another name.
    Engine::Callback<void(const Service::Data::PrivateServerData&)> OnPrivateServerUpdated;
};

}
