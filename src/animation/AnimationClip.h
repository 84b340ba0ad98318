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

    bool IsEmpty() const { return _keys.empty(); }

    float EndTime() const { return _keys.empty() ? 0 : _keys.back().Time; }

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
    void SmoothOut(bool isLooping);

    std::vector<Knot> _keys;
};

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

    // --- Reading ---

    bool IsLooping() const { return _isLooping; }

    float Length() const;

    const std::vector<Track>& Tracks() const { return _tracks; }

    const std::vector<Event>& Events() const { return _events; }

private:
    Track& TrackOf(std::string_view bone);

    std::vector<Track> _tracks;
    std::vector<Event> _events;
    float _length = 0;
    bool _isLooping = false;
};

}
