#pragma once

#include "content/Game.h"
#include "content/Settings.h"
#include "engine/device/KeyValueStore.h"
#include "engine/graphics/Graphics.h"
#include "localserver/Backend.h"
#include "session/configuration/NetworkingConfiguration.h"
#include "session/connection/ConnectionController.h"
#include "session/device/LocalPlugins.h"
#include "support/UiTest.h"

// A test of the game as it starts, with servers of its own.
class BootTest : public UiTest {
protected:
    using ConnectionController = Quenlow::Zimbary::Gameplay::Connection::ConnectionController;
    using ServiceLocator = Quenlow::Zimbary::Gameplay::Utils::ServiceLocator;

    BootTest() {
        Quenlow::Zimbary::Plugins::RegisterLocalPlugins();
        Content::Register();
        // No window shows the frames, so they are not drawn. Pictures that the game itself takes are drawn.
        Engine::Part<Engine::Graphics>().SetWatched(false);
    }

    // Makes the game use these servers. A test calls it unless it has servers of its own.
    void UseBackend() { Content::UseServers(Addresses()); }

    Content::ServerAddresses Addresses() const {
        return {Servers.LobbyUrl(), Servers.AccountsUrl(), Servers.Application().Key,
            Servers.Application().Secret, "", Servers.CatalogueUrl(), Servers.CatalogueKey(),
            Servers.PlatformUrl()};
    }

    // Starts the game, and runs frames until the service is there.
    template <class T = ConnectionController>
    Engine::Ref<T> StartUntil() {
        Content::Start();
        TurnUntil([] { return static_cast<bool>(ServiceLocator::TryGet<T>()); }, 0.1);
        return ServiceLocator::Get<T>();
    }

    // Makes a token for a player in the accounts file, and stores it on the device as if he had signed in.
    static void RememberPlayer(const std::filesystem::path& accountsFile) {
        const std::string token = LocalServer::Accounts(accountsFile).AddToken("ann");
        Engine::Part<Engine::KeyValueStore>().SetText("AUTH_TOKEN_EDITOR", token);
    }

    static std::filesystem::path ServerFolder() { return Engine::DataFolder() + "/servers"; }

    static std::chrono::local_seconds LocalTime() {
        return std::chrono::floor<std::chrono::seconds>(Engine::Clock::LocalNow());
    }

    LocalServer::Backend Servers{ServerFolder(), "1.0.0", &LocalTime};
};
