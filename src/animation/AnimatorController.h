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

// A way from one state to another. It is taken as soon as all its conditions hold; of several, the first one
// that was authored. The parameters that it names are added to the controller before.
class AnimatorTransition {
public:
    // A bool that is on, or a trigger that is set; taking the way uses the trigger up.
    AnimatorTransition& If(std::string_view parameter);
    AnimatorTransition& IfNot(std::string_view parameter);
    AnimatorTransition& IfAbove(std::string_view parameter, float value);
    AnimatorTransition& IfBelow(std::string_view parameter, float value);
    AnimatorTransition& IfEqual(std::string_view parameter, int value);
    AnimatorTransition& IfNotEqual(std::string_view parameter, int value);
    // Not before the state has played so often: 1 is the end of its clip.
    AnimatorTransition& After(float normalizedTime);
    // How long the blend takes, in seconds; at once unless it is set.
    AnimatorTransition& Over(float seconds);

private:
    friend class AnimatorState;
    friend class AnimatorPlayback;

    enum class Comparison { On, Off, Above, Below, Equal, NotEqual };

    struct Condition {
        std::size_t Parameter;
        Comparison How;
        double Value;
    };

    AnimatorTransition& Add(std::string_view parameter, Comparison comparison, double value);

    const AnimatorController* _controller = nullptr;
    std::size_t _target = 0;
    std::vector<Condition> _conditions;
    float _exitTime = -std::numeric_limits<float>::infinity();
    float _duration = 0;
};

// A state of a layer: what plays, for how long, and where it leads.
class AnimatorState {
public:
    // A clip at a place along the parameter of a blend.
    struct Blended {
        float At;
        AnimationClip& Clip;
        // How much faster than authored it plays there.
        float Speed = 1;
    };

    AnimatorState& SetTag(std::string tag);
    AnimatorState& SetSpeed(float speed);

    AnimatorState& Play(AnimationClip& clip);
    // Clips that go over into each other along a float, from the lowest place to the highest. They play in
    // step, so their feet should touch the ground at the same shares of their lengths.
    AnimatorState& PlayAlong(std::string_view parameter, const std::vector<Blended>& clips);
    // The same with steps: the parameter is the speed over the ground, and each clip's place is the speed
    // that its steps are made for. At any speed the feet stay where they touch the ground; see SetContact.
    AnimatorState& WalkAlong(std::string_view parameter, const std::vector<Blended>& clips);

    AnimatorTransition& To(const AnimatorState& target);

    // Each animator gets a T of its own for this state, which `author` fills in.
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

// States of which one plays, or two during a blend. Its clips go over those of the layers below.
class AnimatorLayer {
public:
    // The first one is where animators begin. A state without a clip leaves everything to the layers below.
    AnimatorState& AddState(std::string name);
    // Only these bones move, each with all below it; without any, all do.
    AnimatorLayer& SetMask(std::vector<std::string> bones);
    // What animators begin with: 1 unless it is set.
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

// How a figure moves: parameters that the game sets, and layers of states that they lead through. Authored
// once, then played by any number of animators.
class AnimatorController : public DataAsset {
public:
    // --- Authoring ---

    void AddFloat(std::string name, float value = 0);
    void AddInt(std::string name, int value = 0);
    void AddBool(std::string name, bool value = false);
    void AddTrigger(std::string name);
    // Later layers lie over earlier ones.
    AnimatorLayer& AddLayer(std::string name);

    // --- Reading ---

    // The controller itself, below all overrides.
    virtual const AnimatorController& Base() const { return *this; }

    // The clips as they were authored, each one once.
    const std::vector<Ref<AnimationClip>>& Clips() const { return Base()._clips; }

    // What plays in the place of Clips()[index].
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

// Another controller with some of its clips replaced. Swapping clips restarts no state: they go on at the
// same share of their lengths.
class AnimatorOverrideController final : public AnimatorController {
public:
    // A clip of the base controller, and what plays in its place; none gives the place back.
    struct Override {
        Ref<AnimationClip> Original;
        Ref<AnimationClip> Replacement;
    };

    // The other one may be an override controller too: what is not replaced here is as it has it.
    explicit AnimatorOverrideController(Ref<AnimatorController> below);

    void Apply(const std::vector<Override>& overrides);

    const AnimatorController& Base() const override { return _below->Base(); }

    AnimationClip& ClipAt(std::size_t index) const override;

private:
    const Ref<AnimatorController> _below;
    std::vector<Ref<AnimationClip>> _replacements;
};

}
