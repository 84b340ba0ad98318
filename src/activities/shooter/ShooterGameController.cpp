#include "activities/shooter/ShooterGameController.h"

#include "activities/shooter/ShooterGameFinished.h"
#include "activities/shooter/ShooterGameService.h"
#include "activities/shooter/ui/ShooterGameScreenBehavior.h"
#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/physics/Collider.h"
#include "engine/tasks/Waits.h"
#include "foundation/analytics/events/TransactionEvent.h"
#include "player/hud/HUDService.h"
#include "player/players/PlayerService.h"
#include "protocol/MapField.h"
#include "ui/popups/GenericPopup.h"
#include "ui/toasts/ToastService.h"
#include "world/profile/PrivateProfileService.h"

namespace Quenlow::Zimbary::Gameplay::Shooter {

using namespace Engine;
using Connection::ConnectionController;
using Gameplay::HUD::HUDService;
using Localization::LocalizationKey;
using Player::PlayerService;
using ScreenFlow::ScreenManager;
using UI::ShooterGameScreenBehavior;
using Utils::ServiceLocator;

namespace {

const Ref<Server::EnemyShooterFeature>& Feature() {
    return ServiceLocator::Get<ConnectionController>()->Connection()->ShooterFeature;
}

using ConnectionHandle = Handle<ConnectionController::AnnotatedServerConnection>;

// The current connection, or none.
ConnectionHandle CurrentConnection() {
    const auto connections = ServiceLocator::TryGet<ConnectionController>();
    return connections ? ConnectionHandle(connections->Connection()) : nullptr;
}

bool IsCurrent(const ConnectionHandle& connection) {
    return connection && connection == CurrentConnection();
}

void ShowToast(const char* key, const char* fallback) {
    ServiceLocator::Get<ToastSystem::ToastService>()->ShowToast(
        ToastSystem::DefaultToastType::Default, LocalizationKey(key, fallback));
}

void ShowRoundLeftToast() {
    ShowToast("ToastZombieHuntQuit", "You left Zombie Hunt!");
}

// Whether the HUD is the current screen, and not one that hides the world, such as the store.
bool IsHudShown() {
    return ServiceLocator::Get<ScreenManager>()->CurrentScreenConfig() ==
           ServiceLocator::Get<Main::ScreenRegistry>()->MainHud();
}

// Whether the player sees the world, without another screen or a popup in front.
bool IsWorldInView() {
    const auto screens = ServiceLocator::Get<ScreenManager>();
    return !screens->IsTransiting() && screens->PopupStackCount() == 0 && IsHudShown();
}

// Ends with the server's reply. Without a reply, it never ends.
Task<Server::Generated::PlayerGameEndResponse> SendGameEnd() {
    using Response = Server::Generated::PlayerGameEndResponse;
    const TaskSource<Response> reply;
    Feature()->SendGameEnd([reply](const Response& response) { reply.TrySetResult(response); });
    return reply.Task();
}

}

void ShooterGameController::OnCreated() {
    _highScoreController = Make<HighScore::ShooterHighScoreController>();
    if (const auto service = ServiceLocator::TryGet<ShooterGameService>()) {
        service->OnGameStarted().Subscribe(this, &ShooterGameController::GameStarted);
        service->OnGameQuit().Subscribe(this, &ShooterGameController::GameQuit);
        service->OnEnemyKill().Subscribe(this, &ShooterGameController::UpdateScore);
        service->RegisterShooterGameController(*this);
    }
    ServiceLocator::Get<ConnectionController>()->ServerChanged().Subscribe(
        this, &ShooterGameController::OnServerChanged);
    FindLocalPlayer().Forget();
}

Task<> ShooterGameController::FindLocalPlayer() {
    _localPlayerController = co_await ServiceLocator::Get<PlayerService>()->WaitForLocalPlayer(LifeToken());
    _localPlayerController->PlayerHealthModule()->SubscribeToHealthChanges(
        {this, &ShooterGameController::LocalPlayerHealthChanged});
    _localPlayerController->Holdable()->WeaponChanged().Subscribe(
        this, [this](const auto&) { RecordHeldWeapon(); });
}

void ShooterGameController::OnTriggerEntered(Collider& collider) {
    if (collider.Node().Tag() != PLAYER_TAG)
        return;
    _localPlayerInsideShooterGameZone = true;
    _onPlayerEnterArea.Raise();
}

void ShooterGameController::OnTriggerLeft(Collider& collider) {
    if (collider.Node().Tag() != PLAYER_TAG)
        return;
    _localPlayerInsideShooterGameZone = false;
    _onPlayerLeftArea.Raise();
}

// --- The round ---

void ShooterGameController::GameStarted() {
    _isGameRunning = true;
    _currentTime = Clock::RealTime();
    // Naps before the round cost nothing.
    _data.DeathCount = 0;
    Feature()->SendGameStart();
    ServiceLocator::Get<HUDService>()->ShowShooterGameInfo();
    _localPlayerController->PlayerHealthModule()->ResetHealth();
    ++_totalGamesPlayed;
    RecordHeldWeapon();
    ShowToast("ToastZombieHuntStarting", "Starting Zombie Hunt!");
}

void ShooterGameController::RecordHeldWeapon() {
    const auto held = _localPlayerController->HoldableInHand();
    if (_isGameRunning && held)
        _usedWeapons.insert(held->Item->Id());
}

void ShooterGameController::UpdateScore(EnemyType type) {
    ++(type == EnemyType::Elite ? _data.EliteZombieCount : _data.CommonZombieCount);
    _onScoreUpdate.Raise(Score());
}

void ShooterGameController::LocalPlayerHealthChanged(const float& health) {
    if (health < 1)
        WarnOfHiddenBlows();
    if (health > 0)
        return;
    ++_data.DeathCount;
    _onScoreUpdate.Raise(Score());
}

void ShooterGameController::WarnOfHiddenBlows() {
    // In seconds. Each blow by itself would fill the screen with toasts.
    constexpr double Interval = 8;
    if (!_isGameRunning || IsHudShown() || Clock::RealTime() < _nextWarning)
        return;
    _nextWarning = Clock::RealTime() + Interval;
    ShowToast("ToastZombieHuntGoesOn", "The hunt goes on, and you have been hit!");
}

// Both times are cut to whole seconds separately, so a round can last up to a second longer.
int ShooterGameController::RemainingTime() const {
    return TIME_OF_ROUND - static_cast<int>(Clock::RealTime()) + static_cast<int>(_currentTime);
}

void ShooterGameController::OnFrame() {
    // When the room changes, the player is destroyed before the zone.
    if (!_isGameRunning || !_localPlayerController)
        return;
    if (RemainingTime() < 0)
        OnTimeRanOut();
    if (_nextTimeUpdate <= 0) {
        _nextTimeUpdate = 1;
        _onTimerUpdate.Raise(RemainingTime());
    } else {
        _nextTimeUpdate -= Clock::FrameDuration();
    }
}

void ShooterGameController::GameQuit() {
    // The time may have run out while the confirmation was open.
    if (!_isGameRunning)
        return;
    Feature()->SendGameQuit();
    StopRound(true);
    ShowRoundLeftToast();
}

void ShooterGameController::StopRound(bool canStart) {
    if (const auto hud = ServiceLocator::TryGet<HUDService>())
        hud->HideShooterGameInfo();
    _data = {};
    _usedWeapons.clear();
    _isGameRunning = false;
    _canStart = canStart;
}

// A zone belongs to one connection: the next connection loads its own.
void ShooterGameController::OnServerChanged(const ConnectionRef&) {
    if (_isGameRunning)
        StopRound(false);
    _canStart = false;
}

// --- After the round ---

void ShooterGameController::OnTimeRanOut() {
    const Task<GameEndResponse> reply = SendGameEnd();
    ShooterGameResultData result = _data;
    result.HighScore = _highScoreController->Model()->HighScore();
    const auto& powerUp = _localPlayerController->PlayerPowerUpModule()->CurrentPowerUp();
    Make<ShooterGameFinished>(ShooterGameFinishedParameters{
                                  .Result = result,
                                  .TotalSessionsPlayed = _totalGamesPlayed,
                                  .UsedPistol = _usedWeapons.contains(_pistolId),
                                  .UsedMachineGun = _usedWeapons.contains(_machineGunId),
                                  .UsedShotgun = _usedWeapons.contains(_shotgunId),
                                  .HasArmorEquipped = powerUp && powerUp->DamageReductionPercentage() > 0,
                              })
        ->Send();
    StopRound(false);
    // This must come last: if the result can't be shown, the next round may begin at once.
    ShowResult(result, reply).Forget();
}

Task<> ShooterGameController::ShowResult(ShooterGameResultData result, Task<GameEndResponse> reply) {
    const ConnectionHandle connection = CurrentConnection();
    co_await ShooterGameScreenBehavior::ShowGameResultScreen(result);
    if (!IsCurrent(connection))
        co_return;
    _canStart = true;
    const GameEndResponse response = co_await reply;
    OnGameEndResponse(response);
    co_await ShooterGameScreenBehavior::ShowRewardTrackScreen(
        response.oldtrackprogress(), response.currenttrackprogress());
    if (!IsChampion(result.Score()))
        co_return;
    // The player may have gone on to the store.
    co_await WaitUntil(IsWorldInView, LifeToken());
    ServiceLocator::Get<ShooterGameService>()->StartZoomRoutine();
}

void ShooterGameController::OnGameEndResponse(const GameEndResponse& response) {
    using Vostra::VXCore::Analytics::DefaultEvents::NewTransactionEvents::TransactionEvent;
    const auto rewards = Gameplay::Server::ToOrderedMap(response.receivedrewards());
    const auto& profile = ServiceLocator::Get<ProfileSystem::PrivateProfileService>()->Profile();
    profile->SetInventory(profile->Inventory() + rewards);
    if (rewards.IsEmpty())
        return;
    std::string items;
    for (const auto& [id, quantity] : rewards)
        items += Format("{0}[{1}, {2}]", items.empty() ? "" : ",", id, quantity);
    items = "[" + items + "]";
    Log::Info("received items " + items);
    Make<TransactionEvent>("SHOOTER_ZOMBIE_SEASON", items, "", "", "", "", "0", "0")->Send();
}

bool ShooterGameController::IsChampion(int score) const {
    const auto& record = _highScoreController->Model();
    const auto& player = ServiceLocator::Get<PlayerService>()->TryGetLocalPlayer();
    const bool holdsRecord = player && player->Id() == record->UserId();
    return score > record->HighScore() || (score == record->HighScore() && holdsRecord);
}

// --- The end of the zone ---

bool ShooterGameController::IsAvailableIn(int theme) const {
    return std::ranges::find(_availableInThemes, theme) != _availableInThemes.end();
}

void ShooterGameController::ThemeChanged(int id) {
    if (!_isGameRunning || IsAvailableIn(id))
        return;
    StopRound(true);
    ShowThemeChangedPopup();
}

void ShooterGameController::OnDestroyed() {
    if (const auto service = ServiceLocator::TryGet<ShooterGameService>();
        service && service->ShooterGameController() == this)
        service->UnregisterShooterGameController();
    _highScoreController->Dispose();
    if (!_isGameRunning)
        return;
    StopRound(false);
    WaitForNextTheme().Forget();
}

Task<> ShooterGameController::WaitForNextTheme() {
    const ConnectionHandle connection = CurrentConnection();
    const Handle<Main::GameController> game = ServiceLocator::TryGet<Main::GameController>();
    co_await WaitWhile([=] { return IsCurrent(connection) && game && game->CurrentTheme() == 0; });
    if (IsCurrent(connection) && game && !IsAvailableIn(game->CurrentTheme()))
        ShowThemeChangedPopup();
}

void ShooterGameController::ShowThemeChangedPopup() {
    const Handle<ScreenManager> screens = ServiceLocator::Get<ScreenManager>();
    const auto text = [](const char* key, const char* fallback) {
        return LocalizationKey(key, fallback).Localize();
    };
    const auto close = [screens] {
        screens->CloseForegroundPopup();
        ShowRoundLeftToast();
    };
    screens->SendTrigger(ServiceLocator::Get<Main::ScreenRegistry>()->Generic(),
        Gameplay::UI::GenericPopup::Args(text("ServerThemeChangedPopupTitle", "Theme Changed!"),
            text("ServerThemeChangedPopupBody", "Theme Changed!"),
            {text("ServerThemeChangedPopupButton", "Ok"), close}),
        ScreenFlow::WhenBusy::Enqueue);
}

}
