#include "engine/ui/Tween.h"

#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/core/Runtime.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/TweenOptions.h"
#include "engine/ui/UiImage.h"

namespace Engine {

namespace {

// Advances the playing tweens in each frame.
class TweenLoop {
public:
    // A tween that was stopped and played again within a frame is still in the list.
    void Add(Tween& tween) {
        const Handle<Tween> added(tween);
        if (std::ranges::find(_playing, added) == _playing.end())
            _playing.push_back(added);
    }

    void SetOptions(const TweenOptions& options) {
        _playing.reserve(options.Capacity);
        _stopsFailing = options.StopsFailing;
    }

private:
    void Advance() {
        std::erase_if(_playing, [](const Handle<Tween>& tween) { return !tween || !tween->IsPlaying(); });
        // Tweens that start meanwhile advance in the next frame.
        for (const Handle<Tween>& tween : std::vector(_playing)) {
            if (tween && tween->IsPlaying())
                Advance(*tween);
        }
    }

    void Advance(Tween& tween) const {
        try {
            tween.Advance(Clock::FrameDuration());
        } catch (...) {
            Log::Exception(std::current_exception());
            if (_stopsFailing)
                tween.Pause();
        }
    }

    std::vector<Handle<Tween>> _playing;
    bool _stopsFailing = true;
    const PhaseWork _advancing{Phase::Tweens, [this] { Advance(); }};
};

// The easings that start slowly. Their opposites are the same curves, seen from the end.
float EaseIn(Easing easing, float x) {
    constexpr float Back = 1.70158f;
    switch (easing) {
    case Easing::InSine:
        return 1 - std::cos(x * std::numbers::pi_v<float> / 2);
    case Easing::InQuad:
        return x * x;
    case Easing::InCubic:
        return x * x * x;
    case Easing::InBack:
        return x * x * ((Back + 1) * x - Back);
    default:
        return x;
    }
}

float EaseInOut(Easing in, float x) {
    return x < 0.5f ? EaseIn(in, 2 * x) / 2 : 1 - EaseIn(in, 2 - 2 * x) / 2;
}

float Bounce(float x) {
    constexpr float Height = 7.5625f;
    constexpr float Length = 2.75f;
    if (x < 1 / Length)
        return Height * x * x;
    if (x < 2 / Length)
        return Height * (x - 1.5f / Length) * (x - 1.5f / Length) + 0.75f;
    if (x < 2.5f / Length)
        return Height * (x - 2.25f / Length) * (x - 2.25f / Length) + 0.9375f;
    return Height * (x - 2.625f / Length) * (x - 2.625f / Length) + 0.984375f;
}

}

void SetTweenOptions(const TweenOptions& options) {
    Part<TweenLoop>().SetOptions(options);
}

float Ease(Easing easing, float progress) {
    using enum Easing;
    const float x = Clamp01(progress);
    switch (easing) {
    case Linear:
        return x;
    case InSine:
    case InQuad:
    case InCubic:
    case InBack:
        return EaseIn(easing, x);
    case OutSine:
        return 1 - EaseIn(InSine, 1 - x);
    case OutQuad:
        return 1 - EaseIn(InQuad, 1 - x);
    case OutCubic:
        return 1 - EaseIn(InCubic, 1 - x);
    case OutBack:
        return 1 - EaseIn(InBack, 1 - x);
    case InOutSine:
        return EaseInOut(InSine, x);
    case InOutQuad:
        return EaseInOut(InQuad, x);
    case InOutCubic:
        return EaseInOut(InCubic, x);
    case InOutBack:
        return EaseInOut(InBack, x);
    case OutElastic:
        return x == 0 || x == 1
                   ? x
                   : std::exp2(-10 * x) * std::sin((x * 10 - 0.75f) * 2 * std::numbers::pi_v<float> / 3) + 1;
    case OutBounce:
        return Bounce(x);
    }
    return x;
}

void Tween::SetDirection(int direction) {
    if (_direction == 0 && direction != 0)
        Part<TweenLoop>().Add(*this);
    _direction = direction;
}

void Tween::Play() {
    if (_position < Length() || Length() == 0)
        SetDirection(1);
}

void Tween::PlayBackwards() {
    if (_position > 0)
        SetDirection(-1);
}

void Tween::Restart() {
    Rewind();
    Play();
}

void Tween::Pause() {
    _direction = 0;
}

void Tween::Rewind() {
    _direction = 0;
    _position = 0;
    if (_hasBegun)
        Show(0);
}

void Tween::Finish() {
    const bool isEndless = _loops < 0;
    _position = isEndless ? _delay + _duration : Length();
    _direction = 0;
    ShowPosition();
    _completed.Raise();
}

float Tween::Length() const {
    if (_loops < 0)
        return std::numeric_limits<float>::infinity();
    return _delay + _duration * static_cast<float>(_loops);
}

void Tween::Advance(float seconds) {
    if (_direction == 0)
        return;
    _position += seconds * static_cast<float>(_direction);
    const bool isAtEnd = _direction > 0 && _position >= Length();
    const bool isAtStart = _direction < 0 && _position <= 0;
    _position = std::clamp(_position, 0.0f, Length());
    if (isAtEnd || isAtStart)
        _direction = 0;
    ShowPosition();
    if (isAtEnd)
        _completed.Raise();
    else if (isAtStart)
        _rewound.Raise();
}

void Tween::ShowPosition() {
    const float time = _position - _delay;
    if (time < 0 && !_hasBegun)
        return;
    if (!std::exchange(_hasBegun, true))
        Begin();
    const float runs =
        _duration > 0 ? std::max(time, 0.0f) / _duration : static_cast<float>(std::max(_loops, 1));
    float run = std::floor(runs);
    // At the very end, the last run counts as complete; no other one begins.
    if (_loops > 0)
        run = std::min(run, static_cast<float>(_loops - 1));
    float progress = std::min(runs - run, 1.0f);
    if (_alternates && std::fmod(run, 2.0f) == 1)
        progress = 1 - progress;
    Show(_curve.Keys().empty() ? Ease(_easing, progress) : _curve.Evaluate(progress));
}

void Tween::OnEnabled() {
    if (_playsWhenEnabled)
        Restart();
}

Vector3 MoveTween::Read() const {
    const auto* const rectangle = dynamic_cast<const Rectangle*>(&Transform());
    return rectangle ? rectangle->AnchoredPosition3D() : Transform().LocalPosition();
}

void MoveTween::Write(const Vector3& value) {
    if (auto* const rectangle = dynamic_cast<Rectangle*>(&Transform()))
        rectangle->SetAnchoredPosition3D(value);
    else
        Transform().SetLocalPosition(value);
}

Vector3 ScaleTween::Read() const {
    return Transform().LocalScale();
}

void ScaleTween::Write(const Vector3& value) {
    Transform().SetLocalScale(value);
}

Vector3 RotateTween::Read() const {
    return Transform().LocalEuler();
}

void RotateTween::Write(const Vector3& value) {
    Transform().SetLocalEuler(value);
}

Vector2 SizeTween::Read() const {
    return Node().Require<Rectangle>().Size();
}

void SizeTween::Write(const Vector2& value) {
    Node().Require<Rectangle>().SetSize(value);
}

float FadeTween::Read() const {
    const Handle<CanvasGroup> group = Get<CanvasGroup>();
    return group ? group->Alpha() : Node().Require<Graphic>().Color().A;
}

void FadeTween::Write(const float& value) {
    if (const Handle<CanvasGroup> group = Get<CanvasGroup>())
        group->SetAlpha(value);
    else
        Node().Require<Graphic>().SetAlpha(value);
}

float FillTween::Read() const {
    return Node().Require<UiImage>().FillAmount();
}

void FillTween::Write(const float& value) {
    Node().Require<UiImage>().SetFillAmount(value);
}

Vector4 ColorTween::Read() const {
    const Color& color = Node().Require<Graphic>().Color();
    return {color.R, color.G, color.B, color.A};
}

void ColorTween::Write(const Vector4& value) {
    Node().Require<Graphic>().SetColor({value.x, value.y, value.z, value.w});
}

}
