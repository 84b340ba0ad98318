#pragma once

#include "engine/scene/DataAsset.h"
#include "engine/values/Math.h"

#include <string>
#include <vector>

namespace Engine {

// How far a bone is from its rest: moved, turned and stretched within its parent.
struct BonePose {
    Vector3 Move{0};
    Quaternion Turn{1, 0, 0, 0};
    Vector3 Stretch{1};
};

// A smooth way through keys. Between two keys it never goes beyond them.
template <class T>
class KeyCurve {
public:
    struct Key {
        float Time;
        T Value;
    };

    bool IsEmpty() const { return _knots.empty(); }

    // Before the first key it keeps that one's value, after the last one likewise. There is at least one.
    T At(float time) const;

private:
    friend class AnimationClip;

    struct Knot {
        float Time;
        T Value;
        T Slope;
    };

    void SetKeys(std::vector<Key> keys);
    // Where it loops, it goes on smoothly from the end to the start; else it is at rest at both.
    void Lead(float length, bool isLooping);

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
    // Keys mostly lie evenly, so the right place is at the guess or beside it.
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

// A motion: curves for bones, or for any named objects below the animator's. They are told from an object's
// rest, so one clip serves figures of different proportions, and doors wherever they stand.
class AnimationClip final : public DataAsset {
public:
    using Moves = std::vector<KeyCurve<Vector3>::Key>;
    using Turns = std::vector<KeyCurve<Quaternion>::Key>;

    // What happens to one bone.
    struct Track {
        std::string Bone;
        KeyCurve<Vector3> Move;
        KeyCurve<Quaternion> Turn;
        KeyCurve<Vector3> Stretch;

        // Sets what the clip says of the bone at this moment, and leaves the rest.
        void PoseAt(float time, BonePose& pose) const {
            if (!Move.IsEmpty())
                pose.Move = Move.At(time);
            if (!Turn.IsEmpty())
                pose.Turn = Turn.At(time);
            if (!Stretch.IsEmpty())
                pose.Stretch = Stretch.At(time);
        }
    };

    // A message for the components of the animator's object, at a moment of the clip.
    struct Event {
        float Time;
        std::string Method;
        std::string Text;
    };

    // --- Authoring: each replaces what the bone had; keys go by time, in seconds ---

    // Offsets from where the bone rests.
    void Move(std::string_view bone, Moves keys);
    // Rotations from how it rests, as FromEuler gives them.
    void Turn(std::string_view bone, Turns keys);
    // Factors of its size at rest.
    void Stretch(std::string_view bone, Moves keys);
    void AddEvent(float time, std::string method, std::string text = "");
    void SetLooping(bool isLooping);
    // Else it lasts until its last key or event; without any, one second.
    void SetLength(float seconds);

    // For two steps: for which share of the clip each foot is on the ground, up to a half. The left one is
    // halfway through that at the start, the right one in the middle of the clip.
    void SetContact(float share) { _contact = std::clamp(share, 0.0f, 0.5f); }

    // --- Reading ---

    bool IsLooping() const { return _isLooping; }

    float Length() const { return _length; }

    float Contact() const { return _contact; }

    const std::vector<Track>& Tracks() const { return _tracks; }

    const std::vector<Event>& Events() const { return _events; }

private:
    Track& TrackOf(std::string_view bone);
    void LeadCurves();

    std::vector<Track> _tracks;
    std::vector<Event> _events;
    float _authoredLength = 0;
    float _length = 1;
    float _contact = 0;
    bool _isLooping = false;
};

}
