#include "player/movement/RemoteInterpolator.h"

#include "engine/core/Clock.h"
#include "player/movement/Interpolate.h"

namespace Quenlow::Zimbary::Gameplay::MovementController {

using namespace Engine;

namespace {

// The time between two sequence numbers, a tick, in seconds.
constexpr float STEP_MINIMUM = 1 / 15.0f;
constexpr int SEQUENCE_LOOP_SIZE = 128;
// Sequence numbers below this count as just after a wrap.
constexpr int SEQUENCE_START_THRESHOLD = 20;
// Sequence numbers above this count as just before a wrap.
constexpr int SEQUENCE_END_THRESHOLD = 107;
constexpr std::size_t BUFFER_SIZE_CAP = 32;
// The number of snapshots that are dropped when the buffer is full.
constexpr int DroppedSnapshots = 29;
constexpr int MAX_NO_SNAPSHOT_FALLBACKS_BEFORE_RESET = 30;
// Segments with at least this many ticks are not interpolated: the playback restarts at their end.
constexpr int LongestSegment = 30;
// After a silence of this many ticks, a wrapped sequence number looks like a late sample.
constexpr int LongestSilence = SEQUENCE_START_THRESHOLD;
// Samples from the last ticks before the object leaves a seat belong to getting up; older ones were taken on
// the seat.
constexpr int GettingUpTicks = 2;
// The delay of the playback in ticks.
constexpr int DelayTicks = 5;
// If the first sample is at least this far away, in units, the object jumps there instead of moving.
constexpr float MaxFirstDistance = 3;

}

std::uint8_t RemoteInterpolator::CalculateSequence(double time) {
    return static_cast<std::uint8_t>(static_cast<long>(std::floor(time / STEP_MINIMUM)) % SEQUENCE_LOOP_SIZE);
}

double RemoteInterpolator::StartOfTick(double time) {
    return std::floor(time / STEP_MINIMUM) * STEP_MINIMUM;
}

double RemoteInterpolator::MinimumSequenceInterval(float deltaTime) {
    return static_cast<double>(STEP_MINIMUM) - 0.5 * static_cast<double>(deltaTime);
}

int RemoteInterpolator::NearSequenceMinus(int a, int b) {
    if (a < SEQUENCE_START_THRESHOLD && b > SEQUENCE_END_THRESHOLD)
        return a + SEQUENCE_LOOP_SIZE - b;
    if (a > SEQUENCE_END_THRESHOLD && b < SEQUENCE_START_THRESHOLD)
        return a - b - SEQUENCE_LOOP_SIZE;
    return a - b;
}

void RemoteInterpolator::SetTransform(
    std::uint8_t sequence, const Vector3& position, const Quaternion& rotation, bool interpolate) {
    _hadToFallbackCounter = 0;
    if ((_isStatic && _staticSetup) || _ignoreInterpolator)
        return;
    if (!interpolate) {
        StopAtPosition(position, rotation);
        return;
    }
    if (_interpolationIsRunning && IsSilent())
        Stop();
    if (_interpolationIsRunning) {
        if (NearSequenceGreater(_lastSequence, sequence))
            return;
        if (sequence < SEQUENCE_START_THRESHOLD && _lastSequence > SEQUENCE_END_THRESHOLD)
            ++_sequenceLoops;
    }
    _lastSequence = sequence;
    _lastSampleTime = Clock::RealTime();
    if (_snapshotBuffer.size() >= BUFFER_SIZE_CAP) {
        _snapshotBuffer.erase(_snapshotBuffer.begin(), _snapshotBuffer.begin() + DroppedSnapshots);
        if (_isAnchored)
            InterpolateFromOldest();
        else
            FirstInterpolation();
    }
    _snapshotBuffer.push_back({_sequenceLoops * SEQUENCE_LOOP_SIZE + sequence, position, rotation});
    _interpolationIsRunning = true;
}

void RemoteInterpolator::ForceTransform(const Vector3& position, const Quaternion& rotation) {
    Transform().SetPlacement(position, rotation);
}

void RemoteInterpolator::AttachRemoteToSlot(Engine::Transform& parent, const Vector3& offset) {
    _isStatic = true;
    Node().SetParent(&parent.Node());
    Transform().SetLocalPosition(offset);
    Transform().SetLocalRotation(Quaternion());
}

void RemoteInterpolator::RemoveRemoteFromSlot() {
    _isStatic = false;
    DropSeatedSamples();
    if (!IsDestroyed())
        Node().SetParent(nullptr);
}

void RemoteInterpolator::DropSeatedSamples() {
    if (!_interpolationIsRunning)
        return;
    const bool isRecent = Clock::RealTime() - _lastSampleTime < GettingUpTicks * STEP_MINIMUM;
    while (!_snapshotBuffer.empty() &&
           _snapshotBuffer.back().sequence - _snapshotBuffer.front().sequence >= GettingUpTicks)
        _snapshotBuffer.pop_front();
    if (!isRecent || _snapshotBuffer.empty()) {
        Stop();
        return;
    }
    // The playback restarts from the object's present pose.
    _isAnchored = false;
    _previous = _start = _end = _next = {};
}

Vector3 RemoteInterpolator::Velocity() const {
    return HasSegment() || IsFallingBack() ? _lastSpeed : Vector3(0);
}

float RemoteInterpolator::AngularVelocity() const {
    return HasSegment() || IsFallingBack() ? _lastAngularSpeed : 0;
}

bool RemoteInterpolator::IsFallingBack() const {
    return _interpolationIsRunning && _hadToFallbackCounter > 0 &&
           _hadToFallbackCounter <= MAX_NO_SNAPSHOT_FALLBACKS_BEFORE_RESET;
}

bool RemoteInterpolator::IsSilent() const {
    return Clock::RealTime() - _lastSampleTime >= LongestSilence * STEP_MINIMUM;
}

double RemoteInterpolator::TickTime(const TransformSnapshot& snapshot) const {
    return _startTime + (snapshot.sequence - _startSequence) * STEP_MINIMUM;
}

TransformSnapshot RemoteInterpolator::PopOldest() {
    const TransformSnapshot oldest = _snapshotBuffer.front();
    _snapshotBuffer.pop_front();
    return oldest;
}

void RemoteInterpolator::FirstInterpolation() {
    const TransformSnapshot first = _snapshotBuffer.front();
    const Vector3 offset = first.position - Transform().Position();
    if (glm::length(offset) >= MaxFirstDistance) {
        InterpolateFromOldest();
        return;
    }
    // Starts from the present pose and reaches the first snapshot after the delay of the playback.
    _previous = _start = {first.sequence - DelayTicks, Transform().Position(), Transform().Rotation()};
    _end = _next = first;
    SetTimeBase(first);
    _lastSpeed = offset / AnimationDelayInterval();
    _lastAngularSpeed = 0;
}

void RemoteInterpolator::InterpolateFromOldest() {
    _previous = _start = _end = _next = PopOldest();
    SetTimeBase(_start);
    _hadToFallbackCounter = 0;
    if (!_snapshotBuffer.empty())
        _next = PopOldest();
}

void RemoteInterpolator::SetTimeBase(const TransformSnapshot& snapshot) {
    _isAnchored = true;
    _startSequence = snapshot.sequence;
    _startTime = Clock::RealTime();
}

void RemoteInterpolator::OnPhysicsStep() {
    if (!IsPlaying())
        return;
    if (!_isAnchored)
        FirstInterpolation();
    const double renderTime = Clock::RealTime() - AnimationDelayInterval();
    if (renderTime < _startTime)
        return;
    if (TickTime(_end) <= renderTime)
        Advance(renderTime);
    if (_end.sequence - _start.sequence >= LongestSegment)
        InterpolateFromOldest();
}

void RemoteInterpolator::Advance(double renderTime) {
    while (!_snapshotBuffer.empty() && TickTime(_snapshotBuffer.front()) <= renderTime) {
        // The pose before the first snapshot must not bend the curve after it.
        _previous = _start.sequence < _startSequence ? _snapshotBuffer.front() : _start;
        _start = PopOldest();
    }
    // The samples at the end of this segment and of the next one stay in the buffer.
    _end = _snapshotBuffer.empty() ? _start : _snapshotBuffer[0];
    _next = _snapshotBuffer.size() < 2 ? _end : _snapshotBuffer[1];
    const int ticks = _end.sequence - _start.sequence;
    // Segments that are not played don't count as motion.
    if (ticks <= 0 || ticks >= LongestSegment)
        return;
    const float duration = static_cast<float>(ticks) * STEP_MINIMUM;
    _lastSpeed = (_end.position - _start.position) / duration;
    _lastAngularSpeed = AngleDifference(ToEuler(_start.rotation).y, ToEuler(_end.rotation).y) / duration;
    // Owners send a little more often than once a tick. The curve leads to the last sample of a tick, or the
    // object would hop there. The speed is that on the way to the first one, which took a tick.
    const auto next = std::ranges::find_if(_snapshotBuffer,
        [this](const TransformSnapshot& snapshot) { return snapshot.sequence > _end.sequence; });
    _end = *std::prev(next);
    _next = next == _snapshotBuffer.end() ? _end : *next;
}

void RemoteInterpolator::OnFrame() {
    if (!IsPlaying() || !_isAnchored)
        return;
    if (!HasSegment()) {
        Fallback();
        return;
    }
    const float duration = static_cast<float>(_end.sequence - _start.sequence) * STEP_MINIMUM;
    // The position may overshoot the segment's end by one tick; the rotation stops there. The next segment
    // only starts with a physics step, which may be late on an overloaded machine. Without the limit, the
    // curve would lead far out of sight.
    const float elapsed =
        std::min(static_cast<float>(Clock::RealTime() - AnimationDelayInterval() - TickTime(_start)),
            duration + STEP_MINIMUM);
    Transform().SetPosition(Tools::Interpolate::CatmullRom(
        _previous.position, _start.position, _end.position, _next.position, elapsed, duration));
    Transform().SetLocalRotation(Slerp(_start.rotation, _end.rotation, Clamp01(elapsed / duration)));
    _hadToFallbackCounter = 0;
}

void RemoteInterpolator::Fallback() {
    if (_hadToFallbackCounter++ <= MAX_NO_SNAPSHOT_FALLBACKS_BEFORE_RESET)
        Transform().SetPlacement(_start.position, _start.rotation);
    else
        StopAtPosition(_start.position, _start.rotation);
}

void RemoteInterpolator::Stop() {
    _hadToFallbackCounter = 0;
    _isAnchored = false;
    _previous = _start = _end = _next = {};
    _interpolationIsRunning = false;
    _lastSequence = 0;
    _sequenceLoops = 0;
    _snapshotBuffer.clear();
}

void RemoteInterpolator::StopAtPosition(const Vector3& position, const Quaternion& rotation) {
    Transform().SetPlacement(position, rotation);
    Stop();
}

}
