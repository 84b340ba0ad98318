#include "animation/AnimationClip.h"

#include "engine/core/Error.h"

namespace Engine {

namespace {

// The same rotation has two quaternions; those of one curve are chosen so that each is near to the one
// before.
void PutNearTo(Quaternion& rotation, const Quaternion& previous) {
    if (glm::dot(rotation, previous) < 0)
        rotation = -rotation;
}

void PutNearTo(Vector3&, const Vector3&) {}

// The way from one key to the next: an offset, or an axis as long as the angle in radians.
Vector3 Way(const Vector3& from, const Vector3& to) {
    return to - from;
}

Vector3 Way(const Quaternion& from, const Quaternion& to) {
    const Quaternion turn = Inverse(from) * to;
    const Vector3 half(turn.x, turn.y, turn.z);
    const float sine = Length(half);
    return sine < 1e-6f ? half * 2.0f : half * (2 * std::atan2(sine, turn.w) / sine);
}

// How fast a value changes that goes so far in a second.
Vector3 SlopeOf(const Vector3&, const Vector3& speed) {
    return speed;
}

Quaternion SlopeOf(const Quaternion& rotation, const Vector3& speed) {
    return rotation * Quaternion(0, speed * 0.5f);
}

bool IsSame(const Quaternion& a, const Quaternion& b) {
    return std::abs(glm::dot(a, b)) > 0.99999f;
}

bool IsSame(const Vector3& a, const Vector3& b) {
    return Distance(a, b) < 0.00001f;
}

// How steep a curve is at a key between two others: flat where it turns back, so that it never swings beyond.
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
    // Two keys at one moment would make a jump without any width.
    for (std::size_t i = 1; i < keys.size(); ++i) {
        if (keys[i].Time <= keys[i - 1].Time)
            throw ArgumentError("keys", "Two keys of a curve have the same time.");
    }
    if (!keys.empty() && keys.front().Time < 0)
        throw ArgumentOutOfRangeError("keys");
    _keys = std::move(keys);
}

template <class T>
void KeyCurve<T>::Lead(float length, bool isLooping) {
    std::vector<Key> keys = _keys;
    bool isRound = isLooping && keys.size() > 1;
    if (isRound && keys.front().Time == 0 && keys.back().Time >= length) {
        // Its end is its start; where they differ, it is meant to jump.
        isRound = IsSame(keys.front().Value, keys.back().Value);
        if (isRound)
            keys.pop_back();
    }
    _knots.clear();
    for (int round = isRound ? -1 : 0; round <= (isRound ? 1 : 0); ++round) {
        for (const Key& key : keys)
            _knots.push_back({key.Time + static_cast<float>(round) * length, key.Value, key.Value * 0.0f});
    }
    for (std::size_t i = 1; i < _knots.size(); ++i)
        PutNearTo(_knots[i].Value, _knots[i - 1].Value);
    for (std::size_t i = 1; i + 1 < _knots.size(); ++i) {
        const float timeBefore = _knots[i].Time - _knots[i - 1].Time;
        const float timeAfter = _knots[i + 1].Time - _knots[i].Time;
        const Vector3 before = Way(_knots[i - 1].Value, _knots[i].Value) / timeBefore;
        const Vector3 after = Way(_knots[i].Value, _knots[i + 1].Value) / timeAfter;
        Vector3 speed;
        for (int axis = 0; axis < 3; ++axis)
            speed[axis] = SlopeBetween(before[axis], after[axis], timeBefore, timeAfter);
        _knots[i].Slope = SlopeOf(_knots[i].Value, speed);
    }
    if (!isRound)
        return;
    // Of the rounds before and after, only what reaches into this one.
    while (_knots[1].Time <= 0)
        _knots.erase(_knots.begin());
    while (_knots[_knots.size() - 2].Time >= length)
        _knots.pop_back();
}

template class KeyCurve<Vector3>;
template class KeyCurve<Quaternion>;

void AnimationClip::Move(std::string_view bone, Moves keys) {
    TrackOf(bone).Move.SetKeys(std::move(keys));
    LeadCurves();
}

void AnimationClip::Turn(std::string_view bone, Turns keys) {
    TrackOf(bone).Turn.SetKeys(std::move(keys));
    LeadCurves();
}

void AnimationClip::Stretch(std::string_view bone, Moves keys) {
    TrackOf(bone).Stretch.SetKeys(std::move(keys));
    LeadCurves();
}

void AnimationClip::AddEvent(float time, std::string method, std::string text) {
    if (time < 0)
        throw ArgumentOutOfRangeError("time");
    _events.push_back({time, std::move(method), std::move(text)});
    std::ranges::stable_sort(_events, {}, &Event::Time);
    LeadCurves();
}

void AnimationClip::SetLooping(bool isLooping) {
    _isLooping = isLooping;
    LeadCurves();
}

void AnimationClip::SetLength(float seconds) {
    if (seconds <= 0)
        throw ArgumentOutOfRangeError("seconds");
    _authoredLength = seconds;
    LeadCurves();
}

AnimationClip::Track& AnimationClip::TrackOf(std::string_view bone) {
    const auto found = std::ranges::find(_tracks, bone, &Track::Bone);
    return found != _tracks.end() ? *found : _tracks.emplace_back(Track{std::string(bone), {}, {}, {}});
}

void AnimationClip::LeadCurves() {
    float end = _events.empty() ? 0 : _events.back().Time;
    for (const Track& track : _tracks)
        end = std::max({end, track.Move.EndTime(), track.Turn.EndTime(), track.Stretch.EndTime()});
    _length = _authoredLength > 0 ? _authoredLength : end > 0 ? end : 1;
    for (Track& track : _tracks) {
        track.Move.Lead(_length, _isLooping);
        track.Turn.Lead(_length, _isLooping);
        track.Stretch.Lead(_length, _isLooping);
    }
}

}
