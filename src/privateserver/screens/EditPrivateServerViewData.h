#pragma once

#include "privateserver/data/PrivateServerData.h"

namespace Quenlow::Zimbary::Gameplay::PrivateServer::Screen::EditPrivateServerPopup::Data {

// The argument of the popup in which the player manages his own server.
struct EditPrivateServerViewData {
    // Called with the server whenever it is renamed, or set online or offline.
    Engine::Callback<void(const Service::Data::PrivateServerData&)> OnPrivateServerUpdated;
};

}
