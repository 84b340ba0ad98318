#pragma once

#include "localserver/GameServer.h"
#include "localserver/LobbyServer.h"

// The servers that the game talks to, on this machine, for whoever plays without real ones. They end with the
// game, and keep the players' accounts in its data folder.
class LocalServers {
public:
    // Starts them if the settings name no lobby, and tells the game where they are. To be called once the
    // settings are known, before the first scene.
    static void StartIfNeeded();

    LocalServers();

private:
    // Made for this run.
    const LocalServer::ApplicationId _application{LocalServer::RandomText(), LocalServer::RandomText()};
    const LocalServer::AccountsServer _accounts;
    const LocalServer::GameServer _game;
    const LocalServer::LobbyServer _lobby;
};
