#pragma once

#include "boot/choosetheme/ChooseThemeScreen.h"
#include "session/connection/ConnectionController.h"
#include "ui/screenconfigs/ScreenRegistry.h"
#include "ui/screenflow/ScreenManager.h"

namespace Quenlow::Zimbary::Gameplay::ChooseThemeScreen {

// Where the worlds are that no lobby chooses: Part<WorldSettings>().
struct WorldSettings {
    std::string APOCALYPTIC_THEME_SERVER_ID = "b9b9c1f4-1e53-4743-b36f-c2b72ce49e76";
};

// Brings the player to the world that he chooses. Who is new gets his account on the way.
class ChooseThemeController final : public Engine::Counted, public Engine::IDisposable {
public:
    struct Args {
        // Whether the player has no account yet.
        bool isOnboarding = false;
    };

    static Args CreateArgs(bool isOnboarding) { return {isOnboarding}; }

    ChooseThemeController(ChooseThemeScreen& view, Args arguments);

    void ThemeSelected(ServerThemeType type);

    // The player leaves the screen. An account that is still being made will be his the next time.
    void Dispose() override { _isDisposed = true; }

private:
    static constexpr const char* CONNECTION_ORIGIN = "ChooseThemeScreen";

    void ConnectToDefaultServer();
    void ConnectToActivityServer(const std::string& id);
    Engine::Task<> NewPlayerDefault();
    Engine::Task<> NewPlayerActivity(std::string id);
    // Does nothing for a player who has an account, because only the way into the world has failed last time.
    Engine::Task<> CreateAccount();
    Engine::Task<> JoinActivity(std::string id);
    // Waits under the loading screen, which leads back here if no server lets the player in.
    Engine::Task<> AllocateAndConnectPlayer();

    const Engine::Handle<ChooseThemeScreen> _view;
    const Args _params;
    const Engine::Handle<Connection::ConnectionController> _connectionController;
    const Engine::Handle<ScreenFlow::ScreenManager> _screenManager;
    const Engine::Handle<Main::ScreenRegistry> _screenRegistry;
    bool _isDisposed = false;
};

}
