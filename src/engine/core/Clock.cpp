#include "engine/core/Clock.h"

#include "engine/core/FrameClock.h"

namespace Engine {

namespace Detail {

void FrameClock::Start(bool isLive) {
    std::destroy_at(this);
    std::construct_at(this);
    _isLive = isLive;
    _began = std::chrono::steady_clock::now();
    const std::time_t now = std::time(nullptr);
    std::tm local = {};
    localtime_r(&now, &local);
    if (isLive) {
        LocalOffset = std::chrono::minutes(local.tm_gmtoff / 60);
        MoveUtc(std::chrono::time_point_cast<std::chrono::microseconds>(std::chrono::system_clock::now()));
    } else {
        // A day like any other, so that tests see the same times whenever they run.
        MoveUtc(std::chrono::sys_days(std::chrono::January / 1 / 2024) + std::chrono::hours(12));
    }
}

void FrameClock::Advance(double seconds) {
    ++FrameNumber;
    UnscaledDuration = seconds;
    Duration = seconds * TimeScale;
    UnscaledTime += seconds;
    Time += Duration;
    SmoothedDuration = FrameNumber == 1 ? seconds : SmoothedDuration + (seconds - SmoothedDuration) * 0.2;
    _realTime = _realTime + seconds;
}

double FrameClock::RealTime() const {
    if (!_isLive)
        return _realTime;
    return std::chrono::duration<double>(std::chrono::steady_clock::now() - _began).count();
}

UtcTime FrameClock::UtcNow() const {
    return UtcTime(std::chrono::microseconds(_utcAtStart)) +
           std::chrono::microseconds(std::llround(RealTime() * 1e6));
}

void FrameClock::MoveUtc(UtcTime now) {
    _utcAtStart = now.time_since_epoch().count() - std::llround(RealTime() * 1e6);
}

FrameClock& TheClock() {
    static FrameClock clock;
    return clock;
}

}

using Detail::TheClock;

float Clock::FrameDuration() {
    return static_cast<float>(TheClock().Duration);
}

float Clock::UnscaledFrameDuration() {
    return static_cast<float>(TheClock().UnscaledDuration);
}

float Clock::SmoothedFrameDuration() {
    return static_cast<float>(TheClock().SmoothedDuration);
}

long Clock::FrameNumber() {
    return TheClock().FrameNumber;
}

double Clock::Time() {
    return TheClock().Time;
}

double Clock::UnscaledTime() {
    return TheClock().UnscaledTime;
}

double Clock::RealTime() {
    return TheClock().RealTime();
}

UtcTime Clock::UtcNow() {
    return TheClock().UtcNow();
}

LocalTime Clock::LocalNow() {
    return LocalTime((UtcNow() + TheClock().LocalOffset.load()).time_since_epoch());
}

float Clock::TimeScale() {
    return TheClock().TimeScale;
}

void Clock::SetTimeScale(float scale) {
    TheClock().TimeScale = scale;
}

float Clock::StepLength() {
    return TheClock().StepLength;
}

void Clock::SetStepLength(float seconds) {
    TheClock().StepLength = seconds;
}

int Clock::TargetFrameRate() {
    return TheClock().TargetFrameRate;
}

void Clock::SetTargetFrameRate(int framesPerSecond) {
    TheClock().TargetFrameRate = framesPerSecond;
}

void Clock::SetUtcNow(UtcTime now) {
    TheClock().MoveUtc(now);
}

void Clock::SetLocalOffset(std::chrono::minutes offset) {
    TheClock().LocalOffset = offset;
}

}
