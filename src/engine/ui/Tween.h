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

// Turns an even progress from 0 to 1 into an eased one. Some easings go beyond this range on the way.
float Ease(Easing easing, float progress);

// Base of the authored animations of something on the same object. A tween plays from its start to its end,
// and back. It goes on while its object is inactive, and changes nothing until it is first played.
class Tween : public Component {
public:
    // The duration of one run, in seconds.
    float _duration = 0.3f;
    // The delay before the first run, in seconds.
    float _delay = 0;
    Easing _easing = Easing::OutQuad;
    // Replaces the easing, over times from 0 to 1, if it has any keys.
    Curve _curve;
    // The number of runs; -1 for no end.
    int _loops = 1;
    // Whether every second run goes backwards, or else each begins at the start.
    bool _alternates = false;
    // Whether the tween plays from its start each time it is enabled.
    bool _playsWhenEnabled = false;

    // --- Playing ---

    // Plays forwards from the present position. Does nothing at the end.
    void Play();
    // Plays backwards from the present position.
    void PlayBackwards();
    // Plays forwards from the start.
    void Restart();
    // Stops at the present position.
    void Pause();
    // Stops, and returns to the start.
    void Rewind();
    // Goes to the end at once and raises Completed, as if the time had passed. An endless tween goes to the
    // end of its first run.
    void Finish();

    bool IsPlaying() const { return _direction != 0; }

    // The time from the start in seconds, with the delay and all runs.
    float Position() const { return _position; }

    // Raised when the tween reaches its end while it plays forwards.
    EventPort<void()>& Completed() { return _completed; }

    // Raised when the tween is back at its start after playing backwards.
    EventPort<void()>& Rewound() { return _rewound; }

    // Moves on by this many seconds. The engine calls this in each frame.
    void Advance(float seconds);

    void OnEnabled() override;

    void OnDestroyed() override { Pause(); }

protected:
    // Remembers the values that the animation begins with; called before Show is called first.
    virtual void Begin() = 0;
    // Shows the animation at a progress from 0 to 1, or somewhat beyond for some easings.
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

// Changes a value from one to another: from the present one if no start is authored. Subclasses choose the
// value.
template <class T>
class ValueTween : public Tween {
public:
    std::optional<T> _from;
    T _to{};

protected:
    virtual T Read() const = 0;
    virtual void Write(const T& value) = 0;

    void Begin() override {
        _start = _from ? *_from : Read();
        _end = _to;
    }

    void Show(float progress) override { Write(_start + (_end - _start) * progress); }

private:
    T _start{};
    T _end{};
};

// Animates the anchored position of the object's rectangle, or the local position of an object without one.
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

// Animates the local Euler angles, in degrees.
class RotateTween final : public ValueTween<Vector3> {
protected:
    Vector3 Read() const override;
    void Write(const Vector3& value) override;
};

// Animates the size of the object's rectangle.
class SizeTween final : public ValueTween<Vector2> {
protected:
    Vector2 Read() const override;
    void Write(const Vector2& value) override;
};

// Animates the alpha of the object's canvas group, or else that of its graphic.
class FadeTween final : public ValueTween<float> {
protected:
    float Read() const override;
    void Write(const float& value) override;
};

// Animates the fill amount of the object's image.
class FillTween final : public ValueTween<float> {
protected:
    float Read() const override;
    void Write(const float& value) override;
};

// Animates the colour of the object's graphic.
class ColorTween final : public ValueTween<Vector4> {
protected:
    Vector4 Read() const override;
    void Write(const Vector4& value) override;
};

}
