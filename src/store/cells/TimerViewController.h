#pragma once

#include "engine/core/Callback.h"
#include "engine/ui/Slider.h"
#include "engine/ui/UiText.h"
#include "ui/time/TimestampToTimeStringConverter.h"

namespace Quenlow::Zimbary::Gameplay::Store::ContentPassStore::ScrollView {

// Shows a countdown. The text is updated once a second, or once a minute if the countdown started with more
// than a day.
class TimerViewController final : public Engine::UiComponent {
public:
    // If this is none, the callback receives the text instead.
    Engine::Handle<Engine::UiText> _timerText;
    // Shows the share of the time that has passed; may be none.
    Engine::Handle<Engine::Slider> _slider;
    // An animated object that is active near the end; may be none.
    Engine::Handle<Engine::SceneNode> _animationObject;
    bool _animationStartActive = false;
    // A format with a placeholder for the time; may be empty.
    std::string _prefixText;

    static constexpr float SECONDS_PER_DAY = 86400;

    // Restarts the countdown with this time.
    void SetTotalRemainingTimeISeconds(float remainingTime);

    void SetupRemainingTime(std::int64_t remainingTime) {
        SetTotalRemainingTimeISeconds(static_cast<float>(remainingTime));
    }

    // The time, in seconds, that corresponds to the slider's full range.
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
    // The time of the engine's clock at the start of the countdown.
    double _initialTime = 0;
    float _tickTime = 0;
    bool _isStopped = false;
    float _animationStartTime = 0;
    bool _isAnimationActive = false;
    Engine::Callback<void(const std::string&)> _timerValue;
    Engine::Callback<void()> _timeIsOver;
};

}
