#pragma once

namespace Multiplayer::Scripts::Server::GravelwingFeatures {

// Marks what installs itself on a connection to the game server.
class Feature {
public:
    virtual ~Feature() = default;
};

}
