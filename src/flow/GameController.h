#pragma once

#include "flow/scenes/WorldScenes.h"
#include "player/cameras/CameraService.h"
#include "services/ads/AdsService.h"
#include "session/connection/ConnectionController.h"
#include "things/houses/HouseService.h"
#include "things/vehicles/VehicleService.h"
#include "ui/input/InputSDKRemappingListener.h"
#include "ui/popups/GenericPopup.h"
#include "ui/screenconfigs/ScreenRegistry.h"
#include "ui/screenflow/IScreenFlowInputMapProvider.h"
#include "ui/screenflow/ScreenManager.h"
#include "world/profile/IUserProfile.h"

namespace Quenlow::Zimbary::Gameplay::Main {

// Leads the player from the connection screen into the world, and back when the connection to the game server
// has gone. Also asks whether to quit when the back key leads nowhere else. A service.
class GameController final : public Engine::Counted,
                             public ScreenFlow::IScreenFlowInputMapProvider,
                             public Engine::IDisposable {
public:
    using ConnectionRef = Connection::ConnectionController::ConnectionRef;
    using InputEventIds = InputSDK::InputSDKMappingProvider::InputEventIds;

    // The themes of public servers: usually, and while there are enemies to shoot.
    static constexpr int DEFAULT_SERVER_ID = 800001;
    static constexpr int APOCALYPTIC_SERVER_ID = 800002;

    // Shows the connection screen. The back key offers to quit on the listed screens, which must not go back
    // by themselves.
    GameController(AddressableExtras::AddressableScene mainScene,
        std::vector<Engine::Handle<ScreenFlow::ScreenConfig>> backButtonConfigs);

    // --- Scenes and themes ---

    // Shows the loading screen, which the caller's next screen replaces, and puts this scene in the place of
    // the current one. The entities of the old one go, and messages about the new ones wait until it is
    // there. Whoever can't be shown his world is disconnected; then it fails, and also if the connection
    // changes meanwhile.
    Engine::Task<> LoadScene(AddressableExtras::AddressableScene scene,
        WorldScenes::FormerTheme formerTheme = WorldScenes::FormerTheme::Goes);

    // Dresses the world, as somebody has decided for this server.
    void ThemeChanged(int id) { _scenes->LoadTheme(id).Forget(); }

    // On a private server, ends when the room is dressed as the server's owner has chosen, so that nobody
    // sees it before. He waits for it only so long.
    Engine::Task<> WaitForOwnersTheme();

    // The item's id; 0 for none.
    int CurrentTheme() const { return _scenes->CurrentTheme(); }

    Engine::EventPort<void(const Engine::Ref<PrivateServerThemeItem>&)>& ThemeChangedEvent() {
        return _scenes->ThemeChangedEvent();
    }

    // --- Leaving ---

    // Whether the player leaves of his own accord, so that the coming disconnection needs no explanation.
    bool IsLogOut() const { return _isLogOut; }

    void SetLogOut(bool isLogOut) { _isLogOut = isLogOut; }

    // Unloads the world and shows the connection screen.
    Engine::Task<> GoToConnection();

    // --- Keys ---

    // Hears which keys the player changes, on a device that is a PC; else none.
    const Engine::Ref<InputSDK::InputSDKRemappingListener>& Listener() const { return _listener; }

    // With a short label of the new key.
    Engine::EventPort<void(InputEventIds, const std::string&)>& OnButtonRemapped() {
        return _onButtonRemapped;
    }

    Engine::InputAction* GetBackButtonAction() override;

    void Dispose() override;

private:
    // In seconds of real time.
    static constexpr double LongestQuestion = 10;
    static constexpr double LongestDressing = 10;
    static constexpr int LongestWaitForAd = 5;

    void StartKeys();
    void StartKeyMap();

    void HandleButtonRemap(InputEventIds id, const std::string& label) { _onButtonRemapped.Raise(id, label); }

    void OnBackKey(const Engine::InputActionContext& context);

    void OnServerChanged(const ConnectionRef& connection);
    // What follows on a change of the connection, until the next one cancels the token.
    Engine::Task<> OnConnectionOnServerChanged(ConnectionRef connection, Engine::CancellationToken replaced);
    Engine::Task<> EnterWorld(ConnectionRef connection, Engine::CancellationToken replaced);
    Engine::Task<> ReplaceRoom(AddressableExtras::AddressableScene scene, Engine::CancellationToken replaced,
        WorldScenes::FormerTheme formerTheme);
    Engine::Task<> ChooseTheme(ConnectionRef connection, Engine::CancellationToken replaced);
    Engine::Task<> RunTermsAndPrivacyFlow(Engine::CancellationToken replaced);
    // An ad that fails costs nobody the way into the world.
    Engine::Task<> ShowAd(Engine::CancellationToken replaced);
    void ShowWhatsNewIfNeeded();

    void IdleTimeDisconnect();
    Engine::Task<> OnDisconnection();
    void CleanUpServices();

    void Trigger(
        Engine::Handle<ScreenFlow::UIEntityBaseConfig> config, ScreenFlow::ScreenArguments args = {}) {
        _screenManager->SendTrigger(std::move(config), std::move(args), ScreenFlow::WhenBusy::Enqueue);
    }

    const Engine::Handle<ScreenFlow::ScreenManager> _screenManager;
    const Engine::Ref<ScreenRegistry> _screenRegistry;
    const Engine::Handle<Connection::ConnectionController> _connectionController;
    const Engine::Handle<Entities::EntitySystem> _entitySystem;
    const Engine::Handle<House::HouseService> _houseService;
    const Engine::Handle<Vehicle::VehicleService> _vehicleService;
    const Engine::Handle<CameraSystem::CameraService> _cameraService;
    const Engine::Handle<Ads::AdsService> _adsService;
    const AddressableExtras::AddressableScene _mainScene;
    const std::vector<Engine::Handle<ScreenFlow::ScreenConfig>> _backButtonConfigs;
    const Engine::Ref<WorldScenes> _scenes;
    // How many scenes are being loaded: until the last one is there, the entities wait.
    int _loadingScenes = 0;
    bool _isLogOut = false;
    bool _idleDisconnect = false;
    bool _isGoingToConnection = false;
    Engine::CancellationSource _replaced;
    Engine::Ref<InputSDK::InputSDKRemappingListener> _listener;
    Engine::Event<void(InputEventIds, const std::string&)> _onButtonRemapped;
};

}
