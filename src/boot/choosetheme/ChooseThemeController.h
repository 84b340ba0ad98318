#pragma once

#include "boot/choosetheme/ChooseThemeScreen.h"
#include "session/connection/ConnectionController.h"
#include "ui/screenconfigs/ScreenRegistry.h"
#include "ui/screenflow/ScreenManager.h"

namespace Quenlow::Zimbary::Gameplay::ChooseThemeScreen {

// Ids of the servers that are not chosen by the lobby. Read from Part<WorldSettings>().
struct WorldSettings {
    std::string APOCALYPTIC_THEME_SERVER_ID = "b9b9c1f4-1e53-4743-b36f-c2b72ce49e76";
};

// Connects the player to the world that he chooses. A new player gets an account first.
class ChooseThemeController final : public Engine::Counted, public Engine::IDisposable {
public:
    struct Args {
        // Whether the player has no account yet.
        bool isOnboarding = false;
    };

    static Args CreateArgs(bool isOnboarding) { return {isOnboarding}; }

    ChooseThemeController(ChooseThemeScreen& view, Args arguments);

    void ThemeSelected(ServerThemeType type);

    // Called when the player leaves the screen. An account that is still being created is kept for the next
    // time.
    void Dispose() override { _isDisposed = true; }

private:
    static constexpr const char* CONNECTION_ORIGIN = "ChooseThemeScreen";

    void ConnectToDefaultServer();
    void ConnectToActivityServer(const std::string& id);
    Engine::Task<> NewPlayerDefault();
    Engine::Task<> NewPlayerActivity(std::string id);
    // Does nothing if the player has an account already, because last time only the connection failed.
    Engine::Task<> CreateAccount();
    Engine::Task<> JoinActivity(std::string id);
    // Connects the player under the loading screen. Returns to this screen if no server accepts him.
    Engine::Task<> AllocateAndConnectPlayer();

    const Engine::Handle<ChooseThemeScreen> _view;
    const Args _params;
    const Engine::Handle<Connection::ConnectionController> _connectionController;
    const Engine::Handle<ScreenFlow::ScreenManager> _screenManager;
    const Engine::Handle<Main::ScreenRegistry> _screenRegistry;
    bool _isDisposed = false;
};

}
