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

// Takes the player from the connection screen into the world, and back when the connection to the game server
// is lost. Also offers to quit when the back key has nothing else to do. A service.
class GameController final : public Engine::Counted,
                             public ScreenFlow::IScreenFlowInputMapProvider,
                             public Engine::IDisposable {
public:
    using ConnectionRef = Connection::ConnectionController::ConnectionRef;
    using InputEventIds = InputSDK::InputSDKMappingProvider::InputEventIds;

    // The usual theme of public servers.
    static constexpr int DEFAULT_SERVER_ID = 800001;
    // The theme of public servers while there are enemies to shoot.
    static constexpr int APOCALYPTIC_SERVER_ID = 800002;

    // Shows the connection screen. On the listed screens, the back key offers to quit; these screens must not
    // handle the key themselves.
    GameController(AddressableExtras::AddressableScene mainScene,
        std::vector<Engine::Handle<ScreenFlow::ScreenConfig>> backButtonConfigs);

    // --- Scenes and themes ---

    // Replaces the current room's scene by this one. The loading screen stays until the caller shows another
    // screen. All entities are removed, and messages about new ones are held back until the scene is loaded.
    // Fails if the scene can't be loaded, which also disconnects the player, and if the connection changes
    // meanwhile.
    Engine::Task<> LoadScene(AddressableExtras::AddressableScene scene,
        WorldScenes::FormerTheme formerTheme = WorldScenes::FormerTheme::Discard);

    // Loads the theme that was chosen for this server.
    void ThemeChanged(int id) { _scenes->LoadTheme(id).Forget(); }

    // On a private server, waits until the owner's theme is loaded, so that the player doesn't see the room
    // without it. Ends after a timeout in any case.
    Engine::Task<> WaitForOwnersTheme();

    // The id of the theme's item; 0 for none.
    int CurrentTheme() const { return _scenes->CurrentTheme(); }

    Engine::EventPort<void(const Engine::Ref<PrivateServerThemeItem>&)>& ThemeChangedEvent() {
        return _scenes->ThemeChangedEvent();
    }

    // --- Leaving ---

    // Whether the player is logging out. The disconnection that follows then needs no explanation.
    bool IsLogOut() const { return _isLogOut; }

    void SetLogOut(bool isLogOut) { _isLogOut = isLogOut; }

    // Unloads the world and shows the connection screen.
    Engine::Task<> GoToConnection();

    // --- Keys ---

    // Receives the player's changes of keys. None unless the device is a PC.
    const Engine::Ref<InputSDK::InputSDKRemappingListener>& Listener() const { return _listener; }

    // Raised with a short label of the new key.
    Engine::EventPort<void(InputEventIds, const std::string&)>& OnButtonRemapped() {
        return _onButtonRemapped;
    }

    Engine::InputAction* GetBackButtonAction() override;

    void Dispose() override;

private:
    // Timeouts in seconds of real time.
    static constexpr double ShooterModeTimeout = 10;
    static constexpr double OwnersThemeTimeout = 10;
    static constexpr int AdTimeout = 5;

    void InitializeBackKey();
    void InitializeKeyMap();

    void HandleButtonRemap(InputEventIds id, const std::string& label) { _onButtonRemapped.Raise(id, label); }

    void OnBackKey(const Engine::InputActionContext& context);

    void OnServerChanged(const ConnectionRef& connection);
    // Handles a change of the connection. The next change cancels the token.
    Engine::Task<> OnConnectionOnServerChanged(ConnectionRef connection, Engine::CancellationToken replaced);
    Engine::Task<> EnterWorld(ConnectionRef connection, Engine::CancellationToken replaced);
    Engine::Task<> ReplaceRoom(AddressableExtras::AddressableScene scene, Engine::CancellationToken replaced,
        WorldScenes::FormerTheme formerTheme);
    Engine::Task<> ChooseTheme(ConnectionRef connection, Engine::CancellationToken replaced);
    Engine::Task<> RunTermsAndPrivacyFlow(Engine::CancellationToken replaced);
    // A failed ad must not keep the player from entering the world.
    Engine::Task<> ShowAd(Engine::CancellationToken replaced);
    void ShowWhatsNewIfNeeded();

    void IdleTimeDisconnect();
    // Leads to the connection screen.
    Engine::Task<> OnDisconnection(Engine::CancellationToken replaced);
    // Ends when the player has closed the message.
    Engine::Task<> ExplainDisconnection(Engine::CancellationToken replaced);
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
    // The number of scenes that are being loaded. Entity messages are held back until it is 0.
    int _loadingScenes = 0;
    bool _isLogOut = false;
    bool _idleDisconnect = false;
    bool _isGoingToConnection = false;
    Engine::CancellationSource _replaced;
    Engine::Ref<InputSDK::InputSDKRemappingListener> _listener;
    Engine::Event<void(InputEventIds, const std::string&)> _onButtonRemapped;
};

}
