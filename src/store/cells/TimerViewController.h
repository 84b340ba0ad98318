#pragma once

#include "engine/core/Callback.h"
#include "engine/ui/Slider.h"
#include "engine/ui/UiText.h"
#include "ui/time/TimestampToTimeStringConverter.h"

namespace Quenlow::Zimbary::Gameplay::Store::ContentPassStore::ScrollView {

// Counts down on a text. It is written once a second, or once a minute if there was more than a day to go.
class TimerViewController final : public Engine::UiComponent {
public:
    // Without one, the callback gets the text.
    Engine::Handle<Engine::UiText> _timerText;
    // Shows how much of the time has passed; may be none.
    Engine::Handle<Engine::Slider> _slider;
    // Draws attention near the end; may be none.
    Engine::Handle<Engine::SceneNode> _animationObject;
    bool _animationStartActive = false;
    // With a place for the time; may be empty.
    std::string _prefixText;

    static constexpr float SECONDS_PER_DAY = 86400;

    // Begins anew with this time.
    void SetTotalRemainingTimeISeconds(float remainingTime);

    void SetupRemainingTime(std::int64_t remainingTime) {
        SetTotalRemainingTimeISeconds(static_cast<float>(remainingTime));
    }

    // The time for which the slider is full.
    void SetupDuration(std::int64_t totalDuration) { _totalDuration = static_cast<float>(totalDuration); }

    void SetupFor24Hours(std::int64_t timeToFinish);

    void SetPrefixTimerText(std::string text) { _prefixText = std::move(text); }

    void SetAnimationStartTime(float secondsRemaining) { _animationStartTime = secondsRemaining; }

    void RegisterTimerUpdateCallback(Engine::Callback<void(const std::string&)> timerValueCallback,
        Engine::Callback<void()> timeIsOverCallback);

    void UnregisterTimerUpdateCallback() { RegisterTimerUpdateCallback({}, {}); }

    void RegisterTimerIsOverCallback(Engine::Callback<void()> timeIsOverCallback) {
        _timeIsOver = std::move(timeIsOverCallback);
    }

    void UnregisterTimerIsOverCallback() { _timeIsOver = {}; }

    void StartTimer() { _isStopped = false; }

    void StopTimer() { _isStopped = true; }

    void OnStarted() override;
    void OnFrame() override;

    void OnDisabled() override { _isStopped = false; }

private:
    void Reset();
    void UpdateView();
    void ShowAnimation(bool isActive);

    float _totalRemainingTime = 0;
    float _totalDuration = 500;
    // On the engine's clock.
    double _initialTime = 0;
    float _tickTime = 0;
    bool _isStopped = false;
    float _animationStartTime = 0;
    bool _isAnimationActive = false;
    Engine::Callback<void(const std::string&)> _timerValue;
    Engine::Callback<void()> _timeIsOver;
};

}
