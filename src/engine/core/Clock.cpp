#include "engine/core/Clock.h"

#include "engine/core/FrameClock.h"

#include <ctime>

namespace Engine {

namespace Detail {

void FrameClock::Start(bool isLive) {
    std::destroy_at(this);
    std::construct_at(this);
    _isLive = isLive;
    _began = std::chrono::steady_clock::now();
    if (isLive) {
        _localOffset = SystemOffset;
        MoveUtc(std::chrono::time_point_cast<std::chrono::microseconds>(std::chrono::system_clock::now()));
    } else {
        // A fixed date, so that tests see the same times whenever they run.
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

// The microseconds that UTC is counted with. Unlike real time, they go on while the machine sleeps.
static long UtcBase(const FrameClock& clock) {
    if (!clock.IsLive())
        return std::llround(clock.RealTime() * 1e6);
    std::timespec sinceBoot = {};
    clock_gettime(CLOCK_BOOTTIME, &sinceBoot);
    return sinceBoot.tv_sec * 1'000'000 + sinceBoot.tv_nsec / 1000;
}

UtcTime FrameClock::UtcNow() const {
    return UtcTime(std::chrono::microseconds(_utcAtStart + UtcBase(*this)));
}

void FrameClock::MoveUtc(UtcTime now) {
    _utcAtStart = now.time_since_epoch().count() - UtcBase(*this);
}

LocalTime FrameClock::ToLocal(UtcTime time) const {
    std::chrono::seconds offset = _localOffset.load();
    if (offset == SystemOffset) {
        const std::time_t seconds = std::chrono::floor<std::chrono::seconds>(time).time_since_epoch().count();
        std::tm local = {};
        localtime_r(&seconds, &local);
        offset = std::chrono::seconds(local.tm_gmtoff);
    }
    return LocalTime(time.time_since_epoch() + offset);
}

UtcTime FrameClock::ToUtc(LocalTime time) const {
    const std::chrono::seconds offset = _localOffset;
    if (offset != SystemOffset)
        return UtcTime(time.time_since_epoch() - offset);
    const auto whole = std::chrono::floor<std::chrono::seconds>(time);
    const std::time_t seconds = whole.time_since_epoch().count();
    std::tm local = {};
    gmtime_r(&seconds, &local);
    local.tm_isdst = -1;
    return UtcTime(std::chrono::seconds(std::mktime(&local)) + (time - whole));
}

}

using Detail::theClock;

float Clock::FrameDuration() {
    return static_cast<float>(theClock.Duration);
}

float Clock::UnscaledFrameDuration() {
    return static_cast<float>(theClock.UnscaledDuration);
}

float Clock::SmoothedFrameDuration() {
    return static_cast<float>(theClock.SmoothedDuration);
}

long Clock::FrameNumber() {
    return theClock.FrameNumber;
}

double Clock::Time() {
    return theClock.Time;
}

double Clock::UnscaledTime() {
    return theClock.UnscaledTime;
}

double Clock::RealTime() {
    return theClock.RealTime();
}

UtcTime Clock::UtcNow() {
    return theClock.UtcNow();
}

LocalTime Clock::LocalNow() {
    return ToLocal(UtcNow());
}

LocalTime Clock::ToLocal(UtcTime time) {
    return theClock.ToLocal(time);
}

UtcTime Clock::ToUtc(LocalTime time) {
    return theClock.ToUtc(time);
}

float Clock::TimeScale() {
    return theClock.TimeScale;
}

void Clock::SetTimeScale(float scale) {
    theClock.TimeScale = scale;
}

float Clock::StepLength() {
    return theClock.StepLength;
}

int Clock::TargetFrameRate() {
    return theClock.TargetFrameRate;
}

void Clock::SetTargetFrameRate(int framesPerSecond) {
    theClock.TargetFrameRate = framesPerSecond;
}

void Clock::SetUtcNow(UtcTime now) {
    theClock.MoveUtc(now);
}

void Clock::SetLocalOffset(std::chrono::minutes offset) {
    theClock.SetLocalOffset(offset);
}

}
