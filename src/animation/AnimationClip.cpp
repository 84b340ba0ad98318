#include "animation/AnimationClip.h"

#include "engine/core/Error.h"

namespace Engine {

namespace {

// A quaternion and its negative are the same rotation. The sign is chosen so that neighbouring keys of a
// curve are close to each other.
void MatchSign(Quaternion& rotation, const Quaternion& previous) {
    if (glm::dot(rotation, previous) < 0)
        rotation = -rotation;
}

void MatchSign(Vector3&, const Vector3&) {}

// The difference between two values: an offset, or a rotation axis scaled by the angle in radians.
Vector3 Difference(const Vector3& from, const Vector3& to) {
    return to - from;
}

Vector3 Difference(const Quaternion& from, const Quaternion& to) {
    const Quaternion turn = Inverse(from) * to;
    const Vector3 half(turn.x, turn.y, turn.z);
    const float sine = Length(half);
    return sine < 1e-6f ? half * 2.0f : half * (2 * std::atan2(sine, turn.w) / sine);
}

// The derivative of a value that changes at this velocity.
Vector3 DerivativeOf(const Vector3&, const Vector3& speed) {
    return speed;
}

Quaternion DerivativeOf(const Quaternion& rotation, const Vector3& speed) {
    return rotation * Quaternion(0, speed * 0.5f);
}

bool IsSame(const Quaternion& a, const Quaternion& b) {
    return std::abs(glm::dot(a, b)) > 0.99999f;
}

bool IsSame(const Vector3& a, const Vector3& b) {
    return Distance(a, b) < 0.00001f;
}

// The slope of a curve at a key, from the slopes before and after it. It is 0 at a turning point, so that the
// curve never overshoots.
float SlopeBetween(float before, float after, float timeBefore, float timeAfter) {
    if (before * after <= 0)
        return 0;
    const float weightBefore = 2 * timeAfter + timeBefore;
    const float weightAfter = timeAfter + 2 * timeBefore;
    return (weightBefore + weightAfter) / (weightBefore / before + weightAfter / after);
}

}

template <class T>
void KeyCurve<T>::SetKeys(std::vector<Key> keys) {
    std::ranges::stable_sort(keys, {}, &Key::Time);
    // Two keys at the same time would make a jump without any width.
    for (std::size_t i = 1; i < keys.size(); ++i) {
        if (keys[i].Time <= keys[i - 1].Time)
            throw ArgumentError("keys", "Two keys of a curve have the same time.");
    }
    if (!keys.empty() && keys.front().Time < 0)
        throw ArgumentOutOfRangeError("keys");
    _keys = std::move(keys);
}

template <class T>
void KeyCurve<T>::UpdateKnots(float length, bool isLooping) {
    std::vector<Key> keys = _keys;
    bool isClosed = isLooping && keys.size() > 1;
    if (isClosed && keys.front().Time == 0 && keys.back().Time >= length) {
        // The last key is the first one of the next loop. If their values differ, the curve jumps there on
        // purpose.
        isClosed = IsSame(keys.front().Value, keys.back().Value);
        if (isClosed)
            keys.pop_back();
    }
    _knots.clear();
    for (int loop = isClosed ? -1 : 0; loop <= (isClosed ? 1 : 0); ++loop) {
        for (const Key& key : keys)
            _knots.push_back({key.Time + static_cast<float>(loop) * length, key.Value, key.Value * 0.0f});
    }
    for (std::size_t i = 1; i < _knots.size(); ++i)
        MatchSign(_knots[i].Value, _knots[i - 1].Value);
    for (std::size_t i = 1; i + 1 < _knots.size(); ++i) {
        const float timeBefore = _knots[i].Time - _knots[i - 1].Time;
        const float timeAfter = _knots[i + 1].Time - _knots[i].Time;
        const Vector3 before = Difference(_knots[i - 1].Value, _knots[i].Value) / timeBefore;
        const Vector3 after = Difference(_knots[i].Value, _knots[i + 1].Value) / timeAfter;
        Vector3 speed;
        for (int axis = 0; axis < 3; ++axis)
            speed[axis] = SlopeBetween(before[axis], after[axis], timeBefore, timeAfter);
        _knots[i].Slope = DerivativeOf(_knots[i].Value, speed);
    }
    if (!isClosed)
        return;
    // Keys of the neighbouring loops count only where they overlap this loop.
    while (_knots[1].Time <= 0)
        _knots.erase(_knots.begin());
    while (_knots[_knots.size() - 2].Time >= length)
        _knots.pop_back();
}

template class KeyCurve<Vector3>;
template class KeyCurve<Quaternion>;

void AnimationClip::Move(std::string_view bone, Moves keys) {
    TrackOf(bone).Move.SetKeys(std::move(keys));
    UpdateCurves();
}

void AnimationClip::Turn(std::string_view bone, Turns keys) {
    TrackOf(bone).Turn.SetKeys(std::move(keys));
    UpdateCurves();
}

void AnimationClip::Stretch(std::string_view bone, Moves keys) {
    TrackOf(bone).Stretch.SetKeys(std::move(keys));
    UpdateCurves();
}

void AnimationClip::AddEvent(float time, std::string method, std::string text) {
    if (time < 0)
        throw ArgumentOutOfRangeError("time");
    _events.push_back({time, std::move(method), std::move(text)});
    std::ranges::stable_sort(_events, {}, &Event::Time);
    UpdateCurves();
}

void AnimationClip::SetLooping(bool isLooping) {
    _isLooping = isLooping;
    UpdateCurves();
}

void AnimationClip::SetLength(float seconds) {
    if (seconds <= 0)
        throw ArgumentOutOfRangeError("seconds");
    _authoredLength = seconds;
    UpdateCurves();
}

AnimationClip::Track& AnimationClip::TrackOf(std::string_view bone) {
    const auto found = std::ranges::find(_tracks, bone, &Track::Bone);
    return found != _tracks.end() ? *found : _tracks.emplace_back(Track{std::string(bone), {}, {}, {}});
}

void AnimationClip::UpdateCurves() {
    float end = _events.empty() ? 0 : _events.back().Time;
    for (const Track& track : _tracks)
        end = std::max({end, track.Move.EndTime(), track.Turn.EndTime(), track.Stretch.EndTime()});
    _length = _authoredLength > 0 ? _authoredLength : end > 0 ? end : 1;
    for (Track& track : _tracks) {
        track.Move.UpdateKnots(_length, _isLooping);
        track.Turn.UpdateKnots(_length, _isLooping);
        track.Stretch.UpdateKnots(_length, _isLooping);
    }
}

}
