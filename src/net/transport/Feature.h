#pragma once

namespace Multiplayer::Scripts::Server::GravelwingFeatures {

// Base of features that are installed on a connection to the game server.
class Feature {
public:
    virtual ~Feature() = default;
};

}
