#pragma once

#include "animation/Animator.h"

#include <array>
#include <vector>

namespace Engine {

// The running state of one animator: the states that play, its parameters and its behaviours. Only for
// Animator. The controller passed to each call supplies the clips; it is the base itself or an override
// controller on top of it.
class AnimatorPlayback {
public:
    explicit AnimatorPlayback(const AnimatorController& base);

    const AnimatorController& Base() const { return *_base; }

    // The parameter, or null if there is none of this id and type.
    double* Find(int id, AnimatorParameterType type);
    // The parameter's value, or 0 if there is none of this id.
    double ValueOf(int id) const;

    // Advances all layers by this time, follows transitions and calls the behaviours.
    void Advance(Animator& animator, const AnimatorController& controller, float seconds);
    // Poses the bones for the present states.
    void Pose(const AnimatorController& controller, Skeleton& skeleton);
    // Sends the clip events since the last frame to the components of the animator's object.
    void SendEvents(Animator& animator, const AnimatorController& controller) const;

    std::optional<AnimatorStateInfo> CurrentState(int layer) const;
    std::optional<AnimatorStateInfo> NextState(int layer) const;
    int LayerIndex(std::string_view name) const;
    float LayerWeight(int layer) const;
    void SetLayerWeight(int layer, float weight);
    std::vector<Ref<StateBehaviour>> Behaviours() const;

private:
    // A state, and how many times it has played through, in this frame and in the last one.
    struct Playing {
        const AnimatorState* State = nullptr;
        double Time = 0;
        // Starts below 0, so that events at time 0 are sent.
        double PreviousTime = -1;
    };

    struct Layer {
        const AnimatorLayer* Authored;
        float Weight;
        // The behaviours of each state.
        std::vector<std::vector<Ref<StateBehaviour>>> Behaviours;
        // No state before the first frame.
        Playing Current{};
        // The state that is being blended in, if any.
        Playing Next{};
        float Blend = 0;
        float BlendDuration = 0;
        // Whether the layer moves each bone, for this version of the skeleton. If the mask is empty, it moves
        // all.
        std::vector<char> Mask{};
        unsigned MaskVersion = 0;
    };

    // A clip at one time, with its share in the pose of its layer.
    struct Sample {
        std::size_t Clip;
        float Share;
        float Speed;
        float At;
        double Time;
        double PreviousTime;
    };

    // At most two states with two clips each.
    struct Samples {
        std::array<Sample, 4> Items;
        std::size_t Count = 0;
    };

    // The weighted sum of a layer's clips for one bone, and the total share of the clips that have such keys.
    struct Mixture {
        BonePose Sum{Vector3(0), Quaternion(0, 0, 0, 0), Vector3(0)};
        float MoveShare = 0;
        float TurnShare = 0;
        float StretchShare = 0;

        void Add(const AnimationClip::Track& track, float time, float share);
        // Blends the sum over the pose from the layers below.
        void BlendOver(BonePose& pose, float weight) const;
    };

    struct BoundClip {
        Ref<AnimationClip> Clip;
        // The skeleton's bone for each track of the clip.
        std::vector<std::size_t> Bones;
    };

    void Advance(std::size_t index, Animator& animator, const AnimatorController& controller, float seconds);
    void Move(Playing& playing, const AnimatorController& controller, float seconds) const;
    // How many times a state plays through in a second.
    float RateOf(const Playing& playing, const AnimatorController& controller) const;
    // The transition that now leaves the state, or null. Its triggers are reset.
    const AnimatorTransition* FindTransition(const Playing& playing);
    void StartTransition(const AnimatorTransition& transition, std::size_t layer, Animator& animator);
    void AdvanceBlend(
        std::size_t layer, Animator& animator, const AnimatorController& controller, float seconds);
    bool IsMet(const AnimatorTransition::Condition& condition) const;
    void CallBehaviours(void (StateBehaviour::*callback)(Animator&, const AnimatorStateInfo&),
        std::size_t layer, const Playing& playing, Animator& animator) const;

    float WeightOf(std::size_t layer) const { return layer == 0 ? 1 : _layers[layer].Weight; }

    void AddSamples(
        Samples& samples, const Playing& playing, const AnimatorController& controller, float share) const;
    Samples SamplesOf(const Layer& layer, const AnimatorController& controller) const;
    // Looks up the bones of a clip, unless they are known.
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
