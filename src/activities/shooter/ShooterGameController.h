#pragma once

#include "activities/shooter/highscore/ShooterHighScoreController.h"
#include "activities/shooter/ShooterGameResultData.h"
#include "player/players/LocalPlayerController.h"
#include "session/connection/ConnectionController.h"
#include "world/entities/EnemyState.h"

#include <set>

namespace Quenlow::Zimbary::Gameplay::Shooter {

// The zone of the zombie hunt. It runs the local player's rounds: his first hit starts one, which lasts 90
// seconds. Other players have rounds of their own against the same zombies.
class ShooterGameController final : public Engine::Component {
public:
    // In seconds.
    static constexpr int TIME_OF_ROUND = 90;
    static constexpr const char* PLAYER_TAG = "Player";

    // Global ids of the weapons that analytics events distinguish.
    int _shotgunId = 0;
    int _pistolId = 0;
    int _machineGunId = 0;
    // Ids of the themes that have this zone.
    std::vector<int> _availableInThemes;

    // --- The round ---

    bool IsGameRunning() const { return _isGameRunning; }

    // Whether the local player's hits count.
    bool CanStart() const { return _canStart && _localPlayerInsideShooterGameZone; }

    // In seconds; below 0 once the time has run out.
    int RemainingTime() const;

    // The score of the current round.
    int Score() const { return _data.Score(); }

    bool IsLocalPlayerInside() const { return _localPlayerInsideShooterGameZone; }

    const Engine::Ref<HighScore::ShooterHighScoreController>& HighScoreController() const {
        return _highScoreController;
    }

    const std::vector<int>& AvailableInThemes() const { return _availableInThemes; }

    // Ends the round if the room's new theme lacks this zone.
    void ThemeChanged(int id);

    // --- Events ---

    // Raised each second with the remaining time in seconds.
    Engine::EventPort<void(int)>& OnTimerUpdate() { return _onTimerUpdate; }

    Engine::EventPort<void(int)>& OnScoreUpdate() { return _onScoreUpdate; }

    Engine::EventPort<void()>& OnPlayerLeftArea() { return _onPlayerLeftArea; }

    Engine::EventPort<void()>& OnPlayerEnterArea() { return _onPlayerEnterArea; }

    void OnCreated() override;
    void OnTriggerEntered(Engine::Collider& collider) override;
    void OnTriggerLeft(Engine::Collider& collider) override;
    void OnFrame() override;
    void OnDestroyed() override;

private:
    using ConnectionRef = Connection::ConnectionController::ConnectionRef;
    using GameEndResponse = Server::Generated::PlayerGameEndResponse;

    Engine::Task<> FindLocalPlayer();

    // --- The round ---

    void GameStarted();
    void GameQuit();
    void UpdateScore(EnemyType type);
    void LocalPlayerHealthChanged(const float& health);
    // Tells a player who is hit while another screen hides the world that the round goes on.
    void WarnOfHiddenBlows();
    void RecordHeldWeapon();
    void OnServerChanged(const ConnectionRef& connection);
    // Resets the state of the round and hides its HUD.
    void StopRound(bool canStart);

    // --- After the round ---

    void OnTimeRanOut();
    // Shows the round's result, the rewards that the server sends for it, and in the world a new champion.
    Engine::Task<> ShowResult(ShooterGameResultData result, Engine::Task<GameEndResponse> reply);
    static void OnGameEndResponse(const GameEndResponse& response);
    // Whether the local player holds the record with this score.
    bool IsChampion(int score) const;

    bool IsAvailableIn(int theme) const;
    // The zone is destroyed with its theme's scene, before the next theme is known. Waits for that theme, and
    // tells the player if it lacks the zone.
    Engine::Task<> WaitForNextTheme();
    static void ShowThemeChangedPopup();

    Engine::Handle<Player::LocalPlayerController> _localPlayerController;
    Engine::Ref<HighScore::ShooterHighScoreController> _highScoreController;
    ShooterGameResultData _data;
    // Global ids of the items that the player has held during the round.
    std::set<int> _usedWeapons;
    int _totalGamesPlayed = 0;
    // Clock::RealTime() when the round began.
    double _currentTime = 0;
    double _nextTimeUpdate = 0;
    // Clock::RealTime() from which a player may be warned again.
    double _nextWarning = 0;
    bool _isGameRunning = false;
    bool _canStart = true;
    bool _localPlayerInsideShooterGameZone = false;
    Engine::Event<void(int)> _onTimerUpdate;
    Engine::Event<void(int)> _onScoreUpdate;
    Engine::Event<void()> _onPlayerLeftArea;
    Engine::Event<void()> _onPlayerEnterArea;
};

}
