#pragma once

#include "engine/core/Event.h"
#include "engine/scene/SceneNode.h"
#include "engine/ui/Graphic.h"
#include "engine/values/Curve.h"

namespace Engine {

enum class Easing {
    Linear,
    InSine,
    OutSine,
    InOutSine,
    InQuad,
    OutQuad,
    InOutQuad,
    InCubic,
    OutCubic,
    InOutCubic,
    InBack,
    OutBack,
    InOutBack,
    OutElastic,
    OutBounce,
};

// How far something is that goes from 0 to 1; some go beyond on the way.
float Ease(Easing easing, float progress);

// An authored animation of something beside it: plays from the start to the end, and back. It goes on whether
// or not its object is active, and leaves what it animates as it is until it is first played.
class Tween : public Component {
public:
    // In seconds.
    float _duration = 0.3f;
    // Before it begins to move, each time it is played from its start.
    float _delay = 0;
    Easing _easing = Easing::OutQuad;
    // In place of the easing, over times from 0 to 1; without keys it does not count.
    Curve _curve;
    // How often it runs through; -1 for ever.
    int _loops = 1;
    // Whether every second run goes back, or else each begins at the start.
    bool _swings = false;
    // Whether it plays from its start each time its object becomes active.
    bool _playsWhenEnabled = false;
    bool _ignoresTimeScale = false;

    // --- Playing ---

    // Forwards from where it stands; nothing happens at the end.
    void Play();
    // Backwards from where it stands.
    void PlayBackwards();
    // Forwards from its start.
    void Restart();
    // Stops where it is.
    void Pause();
    // Stops, and puts it back to its start.
    void Rewind();
    // Goes to the end at once and tells so, as if the time had passed: for tests, and for players in a hurry.
    void Finish();

    bool IsPlaying() const { return _direction != 0; }

    // In seconds from the start, with the delay and all its runs.
    float Position() const { return _position; }

    // It has reached its end, forwards.
    EventPort<void()>& Completed() { return _completed; }

    // It is back at its start after playing backwards.
    EventPort<void()>& Rewound() { return _rewound; }

    // Moves on by so many seconds. The engine does this in each frame.
    void Advance(float seconds);

    void OnEnabled() override;

    void OnDestroyed() override { Pause(); }

protected:
    // Remembers what the animation begins with; called before it is first shown.
    virtual void Begin() = 0;
    // From 0 to 1, and somewhat beyond for some easings.
    virtual void Show(float progress) = 0;

private:
    float Length() const;
    void ShowPosition();
    void SetDirection(int direction);

    float _position = 0;
    int _direction = 0;
    bool _hasBegun = false;
    Event<void()> _completed;
    Event<void()> _rewound;
};

// Goes from one value to another: from the present one where no start is authored. Subclasses say of what.
template <class T>
class ValueTween : public Tween {
public:
    std::optional<T> _from;
    T _to{};
    // Whether the end is counted from the start.
    bool _isRelative = false;

protected:
    virtual T Read() const = 0;
    virtual void Write(const T& value) = 0;

    void Begin() override {
        _start = _from ? *_from : Read();
        _end = _isRelative ? _start + _to : _to;
    }

    void Show(float progress) override { Write(_start + (_end - _start) * progress); }

private:
    T _start{};
    T _end{};
};

// The anchored position of the object's rectangle, or the local position where it has none.
class MoveTween final : public ValueTween<Vector3> {
protected:
    Vector3 Read() const override;
    void Write(const Vector3& value) override;
};

class ScaleTween final : public ValueTween<Vector3> {
protected:
    Vector3 Read() const override;
    void Write(const Vector3& value) override;
};

// In degrees.
class RotateTween final : public ValueTween<Vector3> {
protected:
    Vector3 Read() const override;
    void Write(const Vector3& value) override;
};

// The size of the object's rectangle.
class SizeTween final : public ValueTween<Vector2> {
protected:
    Vector2 Read() const override;
    void Write(const Vector2& value) override;
};

// The alpha of the object's canvas group, or else of its graphic.
class FadeTween final : public ValueTween<float> {
protected:
    float Read() const override;
    void Write(const float& value) override;
};

// The fill amount of the object's image.
class FillTween final : public ValueTween<float> {
protected:
    float Read() const override;
    void Write(const float& value) override;
};

// The colour of the object's graphic.
class ColorTween final : public ValueTween<Vector4> {
protected:
    Vector4 Read() const override;
    void Write(const Vector4& value) override;
};

}
