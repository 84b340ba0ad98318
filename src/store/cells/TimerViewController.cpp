#include "store/cells/TimerViewController.h"

#include "engine/core/Clock.h"
#include "engine/values/Format.h"

namespace Quenlow::Zimbary::Gameplay::Store::ContentPassStore::ScrollView {

using namespace Engine;
using Utils::Time::TimestampToTimeStringConverter;
using Utils::Time::TimeUnit;

void TimerViewController::SetTotalRemainingTimeISeconds(float remainingTime) {
    _totalRemainingTime = remainingTime;
    Reset();
}

void TimerViewController::SetupFor24Hours(std::int64_t timeToFinish) {
    _totalDuration = SECONDS_PER_DAY;
    SetupRemainingTime(timeToFinish);
}

void TimerViewController::RegisterTimerUpdateCallback(
    Callback<void(const std::string&)> timerValueCallback, Callback<void()> timeIsOverCallback) {
    _timerValue = std::move(timerValueCallback);
    _timeIsOver = std::move(timeIsOverCallback);
}

void TimerViewController::OnStarted() {
    _isAnimationActive = _animationStartActive;
    if (_animationObject)
        _animationObject->SetActive(_animationStartActive);
    Reset();
}

void TimerViewController::OnFrame() {
    if (_isStopped)
        return;
    _tickTime += Clock::FrameDuration();
    const float interval = _totalRemainingTime > SECONDS_PER_DAY ? 60 : 1;
    if (_tickTime <= interval)
        return;
    _tickTime = 0;
    UpdateView();
}

void TimerViewController::Reset() {
    _initialTime = Clock::Time();
    UpdateView();
}

void TimerViewController::UpdateView() {
    const auto remaining =
        static_cast<float>(_totalRemainingTime - (std::trunc(Clock::Time()) - _initialTime));
    if (remaining <= 0) {
        StopTimer();
        if (_timeIsOver)
            _timeIsOver();
        return;
    }
    ShowAnimation(remaining <= _animationStartTime);
    const std::string time = TimestampToTimeStringConverter(remaining, TimeUnit::Second).ToString();
    if (_timerText)
        _timerText->SetText(_prefixText.empty() ? time : Format(_prefixText, time));
    else if (_timerValue)
        _timerValue(time);
    if (_slider)
        _slider->SetValue((_totalDuration - remaining) / _totalDuration);
}

void TimerViewController::ShowAnimation(bool isActive) {
    if (_isAnimationActive == isActive || !_animationObject)
        return;
    _isAnimationActive = isActive;
    _animationObject->SetActive(isActive);
}

}
