/*
 * Leads the player between the connection screen and the world as the server connection changes.
 * OnServerChanged cancels the flow in progress through the shared _replaced and starts a new one,
 * which cleans up the services and then runs either EnterWorld or OnDisconnection. These flows are
 * coroutines, so a newer one can start during any of their waits; a cancelled flow must not act on
 * the connection that replaced its own. The constructor also sets up the back key and, on an
 * Android PC, the key map, which Dispose detaches again.
 */
#include "flow/GameController.h"

#include "engine/device/DeviceInfo.h"
#include "engine/device/KeyValueStore.h"
#include "engine/tasks/FailureOf.h"
#include "engine/tasks/Waits.h"
#include "engine/ui/CanvasGroup.h"
#include "foundation/device/AndroidUtils.h"
#include "session/features/EnemyShooterFeature.h"
#include "session/features/KeepAliveFeature.h"
#include "session/features/PrivateServerFeature.h"
#include "session/ProtobufExtensions.h"
#include "ui/screenflow/NewInputSystemEscapeKeyBehaviour.h"

namespace Quenlow::Zimbary::Gameplay::Main {

using namespace Engine;
using namespace ScreenFlow;
using AddressableExtras::AddressableScene;
using Localization::LocalizationKey;
using Server::Generated::LoginResponse;
using UI::GenericPopup;
using Utils::ServiceLocator;

namespace {

std::string Text(const char* key, const char* fallback = "") {
    return LocalizationKey(key, fallback).Localize();
}

}

// The handler for server changes is subscribed before the connection screen is triggered, so that
// a connection made from there already finds it.
GameController::GameController(
    AddressableScene mainScene, std::vector<Handle<ScreenConfig>> backButtonConfigs)
    : _screenManager(ServiceLocator::Get<ScreenManager>())
    , _screenRegistry(ServiceLocator::Get<ScreenRegistry>())
    , _connectionController(ServiceLocator::Get<Connection::ConnectionController>())
    , _entitySystem(ServiceLocator::Get<Entities::EntitySystem>())
    , _houseService(ServiceLocator::Get<House::HouseService>())
    , _vehicleService(ServiceLocator::Get<Vehicle::VehicleService>())
    , _cameraService(ServiceLocator::Get<CameraSystem::CameraService>())
    , _adsService(ServiceLocator::Get<Ads::AdsService>())
    , _mainScene(std::move(mainScene))
    , _backButtonConfigs(std::move(backButtonConfigs))
    , _scenes(Make<WorldScenes>(ServiceLocator::Get<AddressableExtras::AddressableLoadQueue>())) {
    InitializeBackKey();
    _connectionController->ServerChanged().Subscribe(this, &GameController::OnServerChanged);
    Trigger(_screenRegistry->Connection());
    if (Utils::AndroidUtils::IsAndroidPC())
        InitializeKeyMap();
}

// The listener exists only after InitializeKeyMap, so without a key map, or on a second call,
// there is nothing to do.
void GameController::Dispose() {
    if (!_listener)
        return;
    _listener->ButtonRemapped().Unsubscribe(this, &GameController::HandleButtonRemap);
    _listener = nullptr;
    Part<KeyMapClient>().SetProvider(nullptr);
    Part<KeyMapClient>().SetListener(nullptr);
}

// --- Keys ---

InputAction* GameController::GetBackButtonAction() {
    // There may be no input manager, and the caller has to expect null.
    const auto input = ServiceLocator::TryGet<InputSystem::InputManager>();
    return input ? &input->BaseInputActions().BackKey().Back() : nullptr;
}

void GameController::InitializeBackKey() {
    InputAction* const back = GetBackButtonAction();
    if (!back)
        return;
    back->Enable();
    // This handler must be called before the screen flow's, which may close the popup that the handler looks
    // for.
    back->Performed().Subscribe(this, &GameController::OnBackKey);
    _screenManager->Get<NewInputSystemEscapeKeyBehaviour>()->Init(*this);
}

void GameController::InitializeKeyMap() {
    const auto provider =
        Make<InputSDK::InputSDKMappingProvider>(*ServiceLocator::Get<Localization::LocalizationSystem>());
    // The listener is kept as a member because Dispose needs it to unsubscribe; the provider is
    // only handed to the client.
    _listener = Make<InputSDK::InputSDKRemappingListener>(provider->OnProvideInputMap());
    _listener->ButtonRemapped().Subscribe(this, &GameController::HandleButtonRemap);
    Part<KeyMapClient>().SetListener(_listener);
    Part<KeyMapClient>().SetProvider(provider);
}

void GameController::OnBackKey(const InputActionContext&) {
    // Quitting is offered only on the screens whose configurations were given to the constructor.
    const bool offersToQuit = std::ranges::find(_backButtonConfigs, _screenManager->CurrentScreenConfig()) !=
                              _backButtonConfigs.end();
    // While the player types, the key only ends the input of text.
    if (!offersToQuit || _screenManager->PopupStackCount() > 0 || Part<Input>().IsTextWanted())
        return;
    // Captures the screen manager instead of the controller, so the button does not depend on this
    // object.
    const auto resume = [screens = _screenManager] { screens->CloseForegroundPopup(); };
    const auto quit = [] { Runtime::Current().Quit(); };
    Trigger(_screenRegistry->Generic(),
        GenericPopup::Args(Text("ExitGameAndroidTitle"), Text("ExitGameAndroidDescription"),
            {Text("ExitGameAndroidResumeButton"), resume},
            GenericPopup::Args::ButtonInfo(Text("ExitGameAndroidQuitButton"), quit)));
}

// --- Into the world ---

void GameController::OnServerChanged(const ConnectionRef& connection) {
    // There is nothing left to do when the game ends and its services go.
    if (Runtime::Current().IsQuitting() || !_houseService)
        return;
    // The old flow is cancelled before its source is replaced. The new source must be in place
    // before the next flow starts, because LoadScene and WaitForOwnersTheme read their token from
    // it.
    _replaced.Cancel();
    _replaced = CancellationSource();
    OnConnectionOnServerChanged(connection, _replaced.Token()).Forget();
}

// The connection is taken by value: the coroutine goes on after its caller, and with it the
// caller's reference, is gone.
Task<> GameController::OnConnectionOnServerChanged(ConnectionRef connection, CancellationToken replaced) {
    // Runs for a new connection as well as for a lost one, before the first wait.
    CleanUpServices();
    if (!connection) {
        co_await OnDisconnection(replaced);
        co_return;
    }
    // A catch block may not contain co_await, so the failure is fetched as a value and the
    // disconnection awaited afterwards. The failure of a replaced flow is ignored, since
    // disconnecting would then hit the newer connection.
    const std::exception_ptr failure = co_await FailureOf(EnterWorld(connection, replaced));
    // The player must not be left on the loading screen.
    if (!failure || replaced.IsCancelled())
        co_return;
    Log::Exception(failure);
    co_await _connectionController->Disconnect();
}

// Takes the player from a fresh connection to the first usable screen: login, room, theme, legal
// terms, then onboarding for a player without a profile, or else ad and main HUD. An exception
// from any step ends the sequence and reaches OnConnectionOnServerChanged.
Task<> GameController::EnterWorld(ConnectionRef connection, CancellationToken replaced) {
    const TaskSource<LoginResponse> loggedIn;
    // The handlers are attached before the first wait, so that they are in place when the login
    // response arrives.
    connection->OnLoggedIn([loggedIn](const LoginResponse& response) { loggedIn.TrySetResult(response); });
    connection->KeepAlive->IdleTimeDisconnect().Subscribe(this, &GameController::IdleTimeDisconnect);
    connection->PrivateServer->RoomThemeChanged().Subscribe(this, &GameController::ThemeChanged);
    const LoginResponse login = co_await AttachToken(loggedIn.Task(), replaced);
    // Requested this early so that the ad can load along with the scene. Players without a profile
    // leave for onboarding before ShowAd and need none.
    if (login.has_profile())
        Log::Guard([this] { _adsService->LoadInterstitialAd(); });

    // Entity messages from here on belong to the new scene. LoadScene holds them back, so there must be no
    // wait before it.
    co_await LoadScene(_mainScene);
    co_await ChooseTheme(connection, replaced);
    // Stands before the branch on the profile, so that new and returning players alike must agree
    // first.
    if (!login.islatestlegalinfoagreed())
        co_await RunTermsAndPrivacyFlow(replaced);
    if (!login.has_profile()) {
        Trigger(_screenRegistry->Onboarding());
        co_return;
    }
    co_await ShowAd(replaced);
    Trigger(_screenRegistry->MainHud());
    ShowWhatsNewIfNeeded();
}

// An ad that fails is logged and does not keep the player out of the world.
Task<> GameController::ShowAd(CancellationToken replaced) {
    try {
        co_await _adsService->ShowInterstitialAd(AdTimeout, replaced);
    } catch (...) {
        // Cancellation may arrive as an exception, too. If the flow was replaced it must go on to
        // the caller, or EnterWorld would continue.
        replaced.ThrowIfCancelled();
        Log::Exception(std::current_exception());
    }
}

// Replaces the room while the dispatcher of entity messages is paused. Throws if loading failed or
// if the flow was replaced meanwhile, so a caller that continues can count on the room.
Task<> GameController::LoadScene(AddressableScene scene, WorldScenes::FormerTheme formerTheme) {
    const ConnectionRef connection = _connectionController->Connection();
    // Copied now, because a server change during the load puts another source into _replaced.
    const CancellationToken replaced = _replaced.Token();
    Trigger(_screenRegistry->Loading());
    _entitySystem->RemoveAllEntities();
    _entitySystem->Dispatcher().SetPaused(true);
    // Loads can overlap when a new flow starts before the old one has ended. With two running, the
    // first to end lowers the count to 1 and the dispatcher stays paused; the second lowers it to
    // 0 and resumes it.
    ++_loadingScenes;
    // The failure is held back as a value so that the count is lowered on every outcome.
    const std::exception_ptr failure =
        co_await FailureOf(ReplaceRoom(std::move(scene), replaced, formerTheme));
    if (--_loadingScenes == 0)
        _entitySystem->Dispatcher().SetPaused(false);
    if (!replaced.IsCancelled() && failure)
        co_await _connectionController->Disconnect();
    if (failure)
        std::rethrow_exception(failure);
    // Even a load that succeeded must not let a replaced flow continue.
    replaced.ThrowIfCancelled();
}

// Waits until no screen is in transition.
Task<> GameController::ReplaceRoom(
    AddressableScene scene, CancellationToken replaced, WorldScenes::FormerTheme formerTheme) {
    co_await WaitWhile([screens = _screenManager] { return screens->IsTransiting(); }, replaced);
    co_await _scenes->LoadRoom(std::move(scene), replaced, formerTheme);
}

Task<> GameController::ChooseTheme(ConnectionRef connection, CancellationToken replaced) {
    // On a private server the owner's choice decides, so the shooter mode is not asked for.
    if (_connectionController->CurrentServerType() == Server::IServer::ServerType::PrivateServer) {
        co_await WaitForOwnersTheme();
        co_return;
    }
    const CancellationToken limit = CancelledAfter(ShooterModeTimeout);
    // The wait has three ends: the answer, a newer flow, or the time limit.
    const bool isShooterModeHappening =
        co_await AttachToken(AttachToken(connection->ShooterFeature->IsMechanicRunning(), replaced), limit);
    // LoadTheme gets no token, so a replacement during the load is noticed only by the check after
    // it.
    co_await _scenes->LoadTheme(isShooterModeHappening ? APOCALYPTIC_SERVER_ID : DEFAULT_SERVER_ID);
    replaced.ThrowIfCancelled();
}

Task<> GameController::WaitForOwnersTheme() {
    if (_connectionController->CurrentServerType() != Server::IServer::ServerType::PrivateServer)
        co_return;
    const CancellationToken replaced = _replaced.Token();
    const CancellationToken limit = CancelledAfter(OwnersThemeTimeout);
    // The two tokens act differently. The time limit is part of the condition and ends the wait
    // normally, so entry goes on without a theme; `replaced` cancels the wait itself.
    co_await WaitUntil(
        [=, scenes = _scenes] { return scenes->CurrentTheme() != 0 || limit.IsCancelled(); }, replaced);
}

// Has no time limit: the flow rests until the player agrees or the connection changes.
Task<> GameController::RunTermsAndPrivacyFlow(CancellationToken replaced) {
    const TaskSource<> agreed;
    Trigger(_screenRegistry->TermsAndPrivacy(), Callback<void()>([agreed] { agreed.TrySetResult(); }));
    co_await AttachToken(agreed.Task(), replaced);
}

void GameController::ShowWhatsNewIfNeeded() {
    auto& store = Part<KeyValueStore>();
    // The version is part of the key, so the popup comes once for each version of the app: for
    // "1.2" the key is "whatsnew1.2".
    const std::string key = "whatsnew" + Part<DeviceInfo>().AppVersion();
    if (store.GetInt(key) != 0)
        return;
    Trigger(_screenRegistry->GetPopupConfig("WhatsNew"));
    // Marked as seen once the popup is requested, not when it is closed.
    store.SetInt(key, 1);
    store.Save();
}

// --- Out of the world ---

void GameController::IdleTimeDisconnect() {
    // Set before disconnecting, because ExplainDisconnection reads it to choose the text.
    _idleDisconnect = true;
    _connectionController->Disconnect().Forget();
}

Task<> GameController::OnDisconnection(CancellationToken replaced) {
    // The exchange also clears the flag, so a logout silences the explanation for one
    // disconnection only.
    if (!std::exchange(_isLogOut, false))
        co_await ExplainDisconnection(std::move(replaced));
    co_await GoToConnection();
}

Task<> GameController::ExplainDisconnection(CancellationToken replaced) {
    // Cleared while it is read, so that the next disconnection gets the general text again.
    const bool isIdle = std::exchange(_idleDisconnect, false);
    const auto leave = [screens = _screenManager] { screens->CloseForegroundPopup({}, WhenBusy::Enqueue); };
    const GenericPopup::Args args =
        isIdle ? GenericPopup::Args(
                     Text("NetworkIdleTitle"), Text("NetworkIdleBody"), {Text("NetworkIdleOk"), leave})
               : GenericPopup::Args(Text("NetworkGenericDisconnectionTitle", "Disconnected!"),
                     Text("NetworkGenericDisconnectionBody", "Oops! Lost connection to server."),
                     {Text("NetworkGenericDisconnectionButton", "Ok"), leave});
    const Handle<ScreenBase> popup =
        co_await _screenManager->Show(_screenRegistry->Generic(), args, WhenBusy::Enqueue);
    // Without a popup there is nothing to wait for, and the way to the connection screen is free.
    if (!popup)
        co_return;
    popup->BackKeyBehaviourOverride = BackKeyBehaviourOverride::NotAllowed;
    // A screen that the player opened just before closes the popup, too.
    co_await WaitWhile([popup] { return popup != nullptr; }, replaced);
}

// A second call during the unloading returns at once; the first one shows the connection screen
// for both.
Task<> GameController::GoToConnection() {
    if (std::exchange(_isGoingToConnection, true))
        co_return;
    // The present screen stays for some frames, but the world on which its controls act is going.
    if (const Handle<ScreenBase>& screen = _screenManager->CurrentScreenInstance())
        screen->Node().Add<CanvasGroup>().SetTakesPointer(false);
    co_await _scenes->UnloadAll();
    _isGoingToConnection = false;
    Trigger(_screenRegistry->Connection());
}

void GameController::CleanUpServices() {
    _houseService->Cleanup();
    _vehicleService->Cleanup();
    _cameraService->CleanUp();
}

}
