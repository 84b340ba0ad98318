#pragma once

#include "engine/scene/DataAsset.h"
#include "engine/values/Math.h"

#include <string>
#include <vector>

namespace Engine {

// The offset, rotation and scale of a bone relative to its rest pose, within its parent.
struct BonePose {
    Vector3 Move{0};
    Quaternion Turn{1, 0, 0, 0};
    Vector3 Stretch{1};
};

// A smooth curve through keys. Between two keys it never leaves the range of their values.
template <class T>
class KeyCurve {
public:
    struct Key {
        float Time;
        T Value;
    };

    bool IsEmpty() const { return _knots.empty(); }

    // The value at a time. Before the first key it is that of the first key, after the last key that of the
    // last one. The curve must not be empty.
    T At(float time) const;

private:
    friend class AnimationClip;

    struct Knot {
        float Time;
        T Value;
        T Slope;
    };

    void SetKeys(std::vector<Key> keys);
    // Computes the slopes at the keys. A looping curve continues smoothly from its end to its start; any
    // other is flat at both ends.
    void UpdateKnots(float length, bool isLooping);

    float EndTime() const { return _keys.empty() ? 0 : _keys.back().Time; }

    std::vector<Key> _keys;
    std::vector<Knot> _knots;
};

template <class T>
T KeyCurve<T>::At(float time) const {
    const Knot& first = _knots.front();
    const Knot& last = _knots.back();
    if (time <= first.Time)
        return first.Value;
    if (time >= last.Time)
        return last.Value;
    // Keys are mostly spaced evenly, so the right interval is near this guess.
    const float share = (time - first.Time) / (last.Time - first.Time);
    auto index = static_cast<std::size_t>(share * static_cast<float>(_knots.size() - 1));
    while (_knots[index].Time > time)
        --index;
    while (_knots[index + 1].Time <= time)
        ++index;
    const Knot& from = _knots[index];
    const Knot& to = _knots[index + 1];
    const float length = to.Time - from.Time;
    const float place = (time - from.Time) / length;
    const float rest = 1 - place;
    const float toShare = place * place * (3 - 2 * place);
    T value = from.Value * (1 - toShare) + to.Value * toShare + from.Slope * (place * rest * rest * length) -
              to.Slope * (place * place * rest * length);
    if constexpr (std::is_same_v<T, Quaternion>)
        return glm::normalize(value);
    return value;
}

// An animation: curves for bones, or for any named objects below the animator's. They are relative to the
// rest poses, so one clip serves figures of different proportions, and doors at any place.
class AnimationClip final : public DataAsset {
public:
    using Moves = std::vector<KeyCurve<Vector3>::Key>;
    using Turns = std::vector<KeyCurve<Quaternion>::Key>;

    // The curves of one bone.
    struct Track {
        std::string Bone;
        KeyCurve<Vector3> Move;
        KeyCurve<Quaternion> Turn;
        KeyCurve<Vector3> Stretch;

        // Sets the parts of the pose for which the clip has keys, and leaves the others.
        void PoseAt(float time, BonePose& pose) const {
            if (!Move.IsEmpty())
                pose.Move = Move.At(time);
            if (!Turn.IsEmpty())
                pose.Turn = Turn.At(time);
            if (!Stretch.IsEmpty())
                pose.Stretch = Stretch.At(time);
        }
    };

    // A message that the components of the animator's object receive at a time of the clip.
    struct Event {
        float Time;
        std::string Method;
        std::string Text;
    };

    // --- Authoring: each call replaces earlier keys of the bone; times are in seconds ---

    // Offsets from the position at rest.
    void Move(std::string_view bone, Moves keys);
    // Rotations relative to that at rest, as FromEuler returns them.
    void Turn(std::string_view bone, Turns keys);
    // Factors of the scale at rest.
    void Stretch(std::string_view bone, Moves keys);
    void AddEvent(float time, std::string method, std::string text = "");
    void SetLooping(bool isLooping);
    // Without a set length, the clip ends at its last key or event; with none of these, after one second.
    void SetLength(float seconds);

    // For a clip of two steps: the share of the clip, up to a half, for which each foot is on the ground. The
    // left foot is halfway through its contact at the start of the clip, the right foot in the middle.
    void SetContact(float share) { _contact = std::clamp(share, 0.0f, 0.5f); }

    // --- Reading ---

    bool IsLooping() const { return _isLooping; }

    float Length() const { return _length; }

    float Contact() const { return _contact; }

    const std::vector<Track>& Tracks() const { return _tracks; }

    const std::vector<Event>& Events() const { return _events; }

private:
    Track& TrackOf(std::string_view bone);
    void UpdateCurves();

    std::vector<Track> _tracks;
    std::vector<Event> _events;
    float _authoredLength = 0;
    float _length = 1;
    float _contact = 0;
    bool _isLooping = false;
};

}
