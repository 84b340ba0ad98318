#pragma once

#include "animation/Animator.h"

#include <array>
#include <vector>

namespace Engine {

// The states of one animator as they play, with its parameters and behaviours. A part of Animator. Which
// clips play is said by the controller that each call is given: the base itself, or one laid over it.
class AnimatorPlayback {
public:
    explicit AnimatorPlayback(const AnimatorController& base);

    const AnimatorController& Base() const { return *_base; }

    // The parameter, or null if there is none of this id and type.
    double* Find(int id, AnimatorParameterType type);
    // Its value, or 0.
    double ValueOf(int id) const;

    // Goes on by so many seconds, from state to state, and calls the behaviours.
    void Advance(Animator& animator, const AnimatorController& controller, float seconds);
    // Poses the bones as the states have them now.
    void Pose(const AnimatorController& controller, Skeleton& skeleton);
    // Tells the components beside the animator what the clips have had to tell since the last frame.
    void SendEvents(Animator& animator, const AnimatorController& controller) const;

    std::optional<AnimatorStateInfo> CurrentState(int layer) const;
    std::optional<AnimatorStateInfo> NextState(int layer) const;
    int LayerIndex(std::string_view name) const;
    float LayerWeight(int layer) const;
    void SetLayerWeight(int layer, float weight);
    std::vector<Ref<StateBehaviour>> Behaviours() const;

private:
    // A state, and how often it has played through, now and a frame ago.
    struct Playing {
        const AnimatorState* State = nullptr;
        double Time = 0;
        // Before the start at first, so that events at the very start count.
        double Before = -1;
    };

    struct Layer {
        const AnimatorLayer* Authored;
        float Weight;
        // For each state.
        std::vector<std::vector<Ref<StateBehaviour>>> Behaviours;
        // None before the first frame.
        Playing Current{};
        // Only while a blend into it lasts.
        Playing Next{};
        float Blend = 0;
        float BlendDuration = 0;
        // For each bone whether it moves, for this version of the skeleton; without any, all do.
        std::vector<char> Mask{};
        unsigned MaskVersion = 0;
    };

    // A clip at a moment, and how much it counts among those of its layer.
    struct Sample {
        std::size_t Clip;
        float Share;
        float Speed;
        float At;
        double Time;
        double Before;
    };

    // Those of two states with two clips each, at most.
    struct Samples {
        std::array<Sample, 4> Items;
        std::size_t Count = 0;
    };

    // What the clips of a layer make of a bone together, and how much of it they name.
    struct Mixture {
        BonePose Sum{Vector3(0), Quaternion(0, 0, 0, 0), Vector3(0)};
        float MoveShare = 0;
        float TurnShare = 0;
        float StretchShare = 0;

        void Add(const AnimationClip::Track& track, float time, float share);
        // Lays it over what the layers below have made of the bone.
        void PutOver(BonePose& pose, float weight) const;
    };

    struct BoundClip {
        Ref<AnimationClip> Clip;
        // For each of its tracks.
        std::vector<std::size_t> Bones;
    };

    void Advance(std::size_t index, Animator& animator, const AnimatorController& controller, float seconds);
    void Move(Playing& playing, const AnimatorController& controller, float seconds) const;
    // How often a state plays through in a second.
    float RateOf(const Playing& playing, const AnimatorController& controller) const;
    // The way that leads out of the state now, or null. Its triggers are used up.
    const AnimatorTransition* FindWay(const Playing& playing);
    void Take(const AnimatorTransition& way, std::size_t layer, Animator& animator);
    void GoOnBlending(
        std::size_t layer, Animator& animator, const AnimatorController& controller, float seconds);
    bool Holds(const AnimatorTransition::Condition& condition) const;
    void Call(void (StateBehaviour::*callback)(Animator&, const AnimatorStateInfo&), std::size_t layer,
        const Playing& playing, Animator& animator) const;

    float WeightOf(std::size_t layer) const { return layer == 0 ? 1 : _layers[layer].Weight; }

    void AddSamples(
        Samples& samples, const Playing& playing, const AnimatorController& controller, float share) const;
    Samples SamplesOf(const Layer& layer, const AnimatorController& controller) const;
    // Finds the bones of a clip, unless they are known.
    void Bind(std::size_t clip, const AnimatorController& controller, Skeleton& skeleton);
    const std::vector<char>& MaskOf(Layer& layer, Skeleton& skeleton) const;
    static AnimatorStateInfo InfoOf(const Playing& playing, std::size_t layer);

    const Ref<const AnimatorController> _base;
    std::vector<double> _parameters;
    std::vector<Layer> _layers;
    std::vector<BoundClip> _boundClips;
    std::vector<Mixture> _mixtures;
};

}
