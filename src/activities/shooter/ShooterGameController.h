#pragma once

#include "activities/shooter/highscore/ShooterHighScoreController.h"
#include "activities/shooter/ShooterGameResultData.h"
#include "player/players/LocalPlayerController.h"

namespace Quenlow::Zimbary::Gameplay::Shooter {

// The zone where zombies are hunted. It runs the local player's rounds: his first hit starts one, which lasts
// 90 seconds. Others have rounds of their own against the same zombies.
class ShooterGameController final : public Engine::Component {
public:
    // In seconds.
    static constexpr int TIME_OF_ROUND = 90;
    static constexpr const char* PLAYER_TAG = "Player";

    // Global ids of the weapons that statistics tell apart.
    int _shotgunId = 0;
    int _pistolId = 0;
    int _machineGunId = 0;
    // The themes that have this zone.
    std::vector<int> _availableInThemes;

    // --- The round ---

    bool IsGameRunning() const { return _isGameRunning; }

    // Whether the local player's hits count.
    bool CanStart() const { return _canStart && _localPlayerInsideShooterGameZone; }

    // In seconds; below 0 once the time has run out.
    int RemainingTime() const;

    // Of the round that runs.
    int Score() const { return _data.Score(); }

    bool IsLocalPlayerInside() const { return _localPlayerInsideShooterGameZone; }

    const Engine::Ref<HighScore::ShooterHighScoreController>& HighScoreController() const {
        return _highScoreController;
    }

    const std::vector<int>& AvailableInThemes() const { return _availableInThemes; }

    // The room has got another theme.
    void ThemeChanged(int id);

    // --- Events ---

    // The remaining time, each second.
    Engine::EventPort<void(int)>& OnTimerUpdate() { return _onTimerUpdate; }

    Engine::EventPort<void(int)>& OnScoreUpdate() { return _onScoreUpdate; }

    Engine::EventPort<void()>& OnPlayerLeftArea() { return _onPlayerLeftArea; }

    Engine::EventPort<void()>& OnPlayerEnterArea() { return _onPlayerEnterArea; }

private:
    Engine::Ref<HighScore::ShooterHighScoreController> _highScoreController;
    ShooterGameResultData _data;
    bool _isGameRunning = false;
    bool _canStart = true;
    bool _localPlayerInsideShooterGameZone = false;
    Engine::Event<void(int)> _onTimerUpdate;
    Engine::Event<void(int)> _onScoreUpdate;
    Engine::Event<void()> _onPlayerLeftArea;
    Engine::Event<void()> _onPlayerEnterArea;
};

}
