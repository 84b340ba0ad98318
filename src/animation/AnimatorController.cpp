/*
 * Builds the description of a state machine that playbacks later read. Names of parameters and
 * references to clips are turned into indexes while authoring, so parameters and target states
 * must exist before the transitions that use them, and an unknown parameter throws at once. Most
 * authoring calls return a reference, so that they can be chained. An override controller adds no
 * states of its own: it keeps replacements by clip index and passes other indexes to the
 * controller below.
 */
#include "animation/AnimatorController.h"

#include "animation/Animator.h"
#include "engine/core/Error.h"

namespace Engine {

AnimatorTransition& AnimatorTransition::If(std::string_view parameter) {
    return Add(parameter, Comparison::On, 0);
}

AnimatorTransition& AnimatorTransition::IfNot(std::string_view parameter) {
    return Add(parameter, Comparison::Off, 0);
}

AnimatorTransition& AnimatorTransition::IfAbove(std::string_view parameter, float value) {
    return Add(parameter, Comparison::Above, value);
}

AnimatorTransition& AnimatorTransition::IfBelow(std::string_view parameter, float value) {
    return Add(parameter, Comparison::Below, value);
}

// The int converts to double without loss, so large values stay distinct.
AnimatorTransition& AnimatorTransition::IfEqual(std::string_view parameter, int value) {
    return Add(parameter, Comparison::Equal, value);
}

AnimatorTransition& AnimatorTransition::IfNotEqual(std::string_view parameter, int value) {
    return Add(parameter, Comparison::NotEqual, value);
}

// The initial exit time is minus infinity, so a transition without this call waits for no play
// time. With 2.5, it waits until the middle of the third pass.
AnimatorTransition& AnimatorTransition::After(float normalizedTime) {
    _exitTime = normalizedTime;
    return *this;
}

AnimatorTransition& AnimatorTransition::Over(float seconds) {
    _duration = std::max(seconds, 0.0f);
    return *this;
}

AnimatorTransition& AnimatorTransition::Add(std::string_view parameter, Comparison comparison, double value) {
    // Conditions add up, since all must hold: IfAbove with 1 and IfBelow with 3 on one parameter
    // give the range between them. Parameters are only ever appended, so a stored index stays
    // valid.
    _conditions.push_back({_controller->ParameterIndex(parameter), comparison, value});
    return *this;
}

AnimatorState& AnimatorState::SetTag(std::string tag) {
    _tag = std::move(tag);
    return *this;
}

AnimatorState& AnimatorState::SetSpeed(float speed) {
    // A negative speed becomes 0, so a state can stand still but not play backwards.
    _speed = std::max(speed, 0.0f);
    return *this;
}

AnimatorState& AnimatorState::Play(AnimationClip& clip) {
    _motions = {{0, _controller->ClipIndex(clip), 1}};
    _isWalk = false;
    return *this;
}

AnimatorState& AnimatorState::PlayBlend(std::string_view parameter, const std::vector<BlendClip>& clips) {
    // The lookup comes before any change to the clips, so an unknown parameter throws and leaves
    // the state's motions as they were.
    _blendParameter = _controller->ParameterIndex(parameter);
    _isWalk = false;
    _motions.clear();
    for (const BlendClip& blendClip : clips)
        _motions.push_back({blendClip.At, _controller->ClipIndex(blendClip.Clip), blendClip.Speed});
    // Clips may be authored in any order: values 3, 0 and 1.5 become 0, 1.5 and 3, which puts the
    // neighbours of a blend next to each other.
    std::ranges::stable_sort(_motions, {}, &Motion::At);
    return *this;
}

AnimatorState& AnimatorState::PlayWalkBlend(std::string_view parameter, const std::vector<BlendClip>& clips) {
    PlayBlend(parameter, clips);
    // PlayBlend clears this flag, so it must be set afterwards.
    _isWalk = true;
    return *this;
}

AnimatorTransition& AnimatorState::To(const AnimatorState& target) {
    AnimatorTransition& transition = _transitions.emplace_back();
    transition._controller = _controller;
    // Only the index is kept, and it counts within one layer. The target must therefore be a state
    // of the same layer.
    transition._target = target._index;
    return transition;
}

AnimatorState& AnimatorLayer::AddState(std::string name) {
    // A deque doesn't move its elements when it grows at the end, so references to earlier states
    // stay valid while more are added.
    AnimatorState& state = _states.emplace_back();
    state._controller = _controller;
    state._name = std::move(name);
    state._index = _states.size() - 1;
    return state;
}

AnimatorLayer& AnimatorLayer::SetMask(std::vector<std::string> bones) {
    _mask = std::move(bones);
    return *this;
}

AnimatorLayer& AnimatorLayer::SetWeight(float weight) {
    _weight = Clamp01(weight);
    return *this;
}

void AnimatorController::AddFloat(std::string name, float value) {
    AddParameter(std::move(name), AnimatorParameterType::Float, value);
}

void AnimatorController::AddInt(std::string name, int value) {
    AddParameter(std::move(name), AnimatorParameterType::Int, value);
}

void AnimatorController::AddBool(std::string name, bool value) {
    AddParameter(std::move(name), AnimatorParameterType::Bool, value);
}

void AnimatorController::AddTrigger(std::string name) {
    AddParameter(std::move(name), AnimatorParameterType::Trigger, false);
}

void AnimatorController::AddParameter(std::string name, AnimatorParameterType type, double value) {
    const int id = Animator::Hash(name);
    // Ids are compared, not names, because lookups know only the id. A different name with the
    // same hash is refused too.
    if (std::ranges::find(_parameters, id, &AnimatorParameter::Id) != _parameters.end())
        throw ArgumentError("name", "The controller has a parameter '" + name + "' already.");
    _parameters.push_back({id, type, value});
}

AnimatorLayer& AnimatorController::AddLayer(std::string name) {
    AnimatorLayer& layer = _layers.emplace_back();
    layer._controller = this;
    layer._name = std::move(name);
    return layer;
}

std::size_t AnimatorController::ParameterIndex(std::string_view name) const {
    const auto found = std::ranges::find(_parameters, Animator::Hash(name), &AnimatorParameter::Id);
    if (found == _parameters.end())
        throw ArgumentError("name", "The controller has no parameter '" + std::string(name) + "'.");
    return static_cast<std::size_t>(found - _parameters.begin());
}

std::size_t AnimatorController::ClipIndex(AnimationClip& clip) {
    // Clips are compared by address. Two states that play the same clip share one index, so a
    // single override replaces it in both.
    const auto found = std::ranges::find(_clips, &clip, &Ref<AnimationClip>::Get);
    if (found != _clips.end())
        return static_cast<std::size_t>(found - _clips.begin());
    _clips.emplace_back(&clip);
    return _clips.size() - 1;
}

AnimatorOverrideController::AnimatorOverrideController(Ref<AnimatorController> below)
    : _below(std::move(below)) {}

void AnimatorOverrideController::Apply(const std::vector<Override>& overrides) {
    const std::vector<Ref<AnimationClip>>& clips = Clips();
    // Replacements from earlier calls stay, and new places start empty. Applying one override for
    // clip 0 and later one for clip 1 leaves both in effect.
    _replacements.resize(clips.size());
    for (const auto& [original, replacement] : overrides) {
        // Originals are looked up among the base's clips, even if the controller below has
        // replaced them. Entries ahead of an unknown one have already taken effect when this
        // throws.
        const auto found = std::ranges::find(clips, original);
        if (found == clips.end())
            throw ArgumentError("overrides",
                "The controller has no clip '" + (original ? original->Name() : std::string()) + "'.");
        _replacements[static_cast<std::size_t>(found - clips.begin())] = replacement;
    }
}

AnimationClip& AnimatorOverrideController::ClipAt(std::size_t index) const {
    // The list is empty before the first Apply, and shorter than the clip list if clips were added
    // since, hence the check of the range. If only index 1 is replaced here, index 0 goes to the
    // controller below, which may have a replacement of its own.
    const bool isReplaced = index < _replacements.size() && _replacements[index];
    return isReplaced ? *_replacements[index] : _below->ClipAt(index);
}

}
