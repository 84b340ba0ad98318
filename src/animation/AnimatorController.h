#pragma once

#include "animation/AnimationClip.h"
#include "animation/StateBehaviour.h"

#include <deque>
#include <functional>
#include <limits>
#include <string>
#include <vector>

namespace Engine {

class AnimatorController;

enum class AnimatorParameterType { Float, Int, Bool, Trigger };

struct AnimatorParameter {
    int Id;
    AnimatorParameterType Type;
    double Default;
};

// A transition between two states. It starts as soon as all its conditions hold; of several, the first
// authored one. Parameters must be added to the controller before the conditions that use them.
class AnimatorTransition {
public:
    // Adds the condition that a bool is on or a trigger is set. Starting the transition resets the trigger.
    AnimatorTransition& If(std::string_view parameter);
    AnimatorTransition& IfNot(std::string_view parameter);
    AnimatorTransition& IfAbove(std::string_view parameter, float value);
    AnimatorTransition& IfBelow(std::string_view parameter, float value);
    AnimatorTransition& IfEqual(std::string_view parameter, int value);
    AnimatorTransition& IfNotEqual(std::string_view parameter, int value);
    // The transition waits until the state has played through this many times; 1 is the end of its clip.
    AnimatorTransition& After(float normalizedTime);
    // The duration of the blend in seconds; 0 unless it is set.
    AnimatorTransition& Over(float seconds);

private:
    friend class AnimatorState;
    friend class AnimatorPlayback;

    enum class Comparison { On, Off, Above, Below, Equal, NotEqual };

    struct Condition {
        std::size_t Parameter;
        Comparison Operator;
        double Value;
    };

    AnimatorTransition& Add(std::string_view parameter, Comparison comparison, double value);

    const AnimatorController* _controller = nullptr;
    std::size_t _target = 0;
    std::vector<Condition> _conditions;
    float _exitTime = -std::numeric_limits<float>::infinity();
    float _duration = 0;
};

// A state of a layer: the clips that it plays, and its transitions.
class AnimatorState {
public:
    // A clip of a blend, with the parameter's value at which it plays alone.
    struct BlendClip {
        float At;
        AnimationClip& Clip;
        // The factor of the clip's playback speed.
        float Speed = 1;
    };

    AnimatorState& SetTag(std::string tag);
    AnimatorState& SetSpeed(float speed);

    AnimatorState& Play(AnimationClip& clip);
    // Blends between neighbouring clips by the value of a float parameter. The clips play in step, so their
    // feet should touch the ground at the same shares of their lengths.
    AnimatorState& PlayBlend(std::string_view parameter, const std::vector<BlendClip>& clips);
    // Like PlayBlend, for walking clips: the parameter is the speed over the ground, and At is the speed for
    // which the steps of a clip are made. At any speed, feet don't slide on the ground; see
    // AnimationClip::SetContact.
    AnimatorState& PlayWalkBlend(std::string_view parameter, const std::vector<BlendClip>& clips);

    AnimatorTransition& To(const AnimatorState& target);

    // Adds a behaviour to the state. Each animator creates its own T, which `author` fills in.
    template <class T, class F>
    AnimatorState& Add(F author) {
        _behaviours.push_back([author = std::move(author)]() -> Ref<StateBehaviour> {
            const Ref<T> behaviour = Make<T>();
            author(*behaviour);
            return behaviour;
        });
        return *this;
    }

    template <class T>
    AnimatorState& Add() {
        return Add<T>([](T&) {});
    }

    const std::string& Name() const { return _name; }

private:
    friend class AnimatorLayer;
    friend class AnimatorPlayback;

    struct Motion {
        float At;
        std::size_t Clip;
        float Speed;
    };

    AnimatorController* _controller = nullptr;
    std::string _name;
    std::string _tag;
    std::size_t _index = 0;
    float _speed = 1;
    std::size_t _blendParameter = 0;
    bool _isWalk = false;
    std::vector<Motion> _motions;
    std::deque<AnimatorTransition> _transitions;
    std::vector<std::function<Ref<StateBehaviour>()>> _behaviours;
};

// A layer of states. One of them plays, or two during a blend. Its clips override those of the layers below.
class AnimatorLayer {
public:
    // Animators start in the first state. A state without a clip leaves the pose to the layers below.
    AnimatorState& AddState(std::string name);
    // The layer moves only these bones and all below them. Without a mask it moves all.
    AnimatorLayer& SetMask(std::vector<std::string> bones);
    // The weight with which animators start; 1 unless it is set.
    AnimatorLayer& SetWeight(float weight);

private:
    friend class AnimatorController;
    friend class AnimatorPlayback;

    AnimatorController* _controller = nullptr;
    std::string _name;
    float _weight = 1;
    std::vector<std::string> _mask;
    std::deque<AnimatorState> _states;
};

// Defines how a figure moves: parameters that the game sets, and layers of states with transitions. One
// controller serves any number of animators.
class AnimatorController : public DataAsset {
public:
    // --- Authoring ---

    void AddFloat(std::string name, float value = 0);
    void AddInt(std::string name, int value = 0);
    void AddBool(std::string name, bool value = false);
    void AddTrigger(std::string name);
    // Later layers override earlier ones.
    AnimatorLayer& AddLayer(std::string name);

    // --- Reading ---

    // The controller below all overrides.
    virtual const AnimatorController& Base() const { return *this; }

    // All authored clips, each one once.
    const std::vector<Ref<AnimationClip>>& Clips() const { return Base()._clips; }

    // The clip that plays in place of Clips()[index].
    virtual AnimationClip& ClipAt(std::size_t index) const { return *_clips[index]; }

private:
    friend class AnimatorTransition;
    friend class AnimatorState;
    friend class AnimatorPlayback;

    void AddParameter(std::string name, AnimatorParameterType type, double value);
    std::size_t ParameterIndex(std::string_view name) const;
    std::size_t ClipIndex(AnimationClip& clip);

    std::vector<AnimatorParameter> _parameters;
    std::deque<AnimatorLayer> _layers;
    std::vector<Ref<AnimationClip>> _clips;
};

// Replaces some clips of another controller. A change restarts no state; the new clips continue at the same
// share of their lengths.
class AnimatorOverrideController final : public AnimatorController {
public:
    // An original clip of the base controller and its replacement; none restores the original.
    struct Override {
        Ref<AnimationClip> Original;
        Ref<AnimationClip> Replacement;
    };

    // The controller below may be an override controller too. Clips that are not replaced here come from it.
    explicit AnimatorOverrideController(Ref<AnimatorController> below);

    void Apply(const std::vector<Override>& overrides);

    const AnimatorController& Base() const override { return _below->Base(); }

    AnimationClip& ClipAt(std::size_t index) const override;

private:
    const Ref<AnimatorController> _below;
    std::vector<Ref<AnimationClip>> _replacements;
};

}
