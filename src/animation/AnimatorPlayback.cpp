/*
 * Runs an animator's layers of states. Advance moves each state's time, starts and ends blends
 * between states, and calls their behaviours; Pose and SendEvents then read the result. Both go
 * through SamplesOf, which turns a layer into at most four clips with shares. Parameter values sit
 * in the same order as the base controller's parameters, so one index serves both lists.
 * SendEvents covers the span between the last two times, so it belongs after Advance, once per
 * call.
 */
#include "animation/AnimatorPlayback.h"

#include "engine/core/Log.h"

namespace Engine {

namespace {

// The time in a clip, in seconds, after a state has played through this many times.
float TimeIn(const AnimationClip& clip, double normalizedTime) {
    // A looping clip keeps only the fraction, so 2.25 rounds give 0.25 and exactly 2 give the
    // start. Another clip stays at its end from 1 on.
    const double share =
        clip.IsLooping() ? normalizedTime - std::floor(normalizedTime) : std::min(normalizedTime, 1.0);
    return static_cast<float>(share) * clip.Length();
}

// Maps the time of a blend of walking clips to the time of one of them, both as shares of their lengths, so
// that the feet touch and leave the ground together. The two contacts are the shares of the time that each
// foot is on the ground, in the blend and in the clip.
double AlignSteps(double time, float contact, float clipContact) {
    // Each step begins in the middle of one foot's contact and ends in the middle of the other's.
    const double start = std::floor(time * 2) / 2;
    const double offset = time - start;
    const auto half = static_cast<double>(contact) / 2;
    const auto clipHalf = static_cast<double>(clipContact) / 2;
    // Without contact there are no phases to match, and the divisions below would be by zero.
    if (half <= 0 || clipHalf <= 0)
        return time;
    // The step has three phases: leaving contact, no contact, and coming into contact. Each is
    // stretched onto the clip's own phase. With contacts 0.4 and 0.2, time 0.7 has offset 0.2, the
    // end of the first phase, and gives 0.5 + 0.1 = 0.6.
    if (offset <= half)
        return start + offset / half * clipHalf;
    if (offset >= 0.5 - half)
        return start + 0.5 - (0.5 - offset) / half * clipHalf;
    // Reached only if half < offset < 0.5 - half, so the divisor is above 0. With contacts 0.4 and
    // 0.2, offset 0.25 gives 0.1 + 0.05 / 0.1 * 0.3 = 0.25.
    return start + clipHalf + (offset - half) / (0.5 - 2 * half) * (0.5 - 2 * clipHalf);
}

}

AnimatorPlayback::AnimatorPlayback(const AnimatorController& base)
    : _base(&base)
    , _boundClips(base._clips.size()) {
    for (const AnimatorParameter& parameter : base._parameters)
        _parameters.push_back(parameter.Default);
    for (const AnimatorLayer& layer : base._layers) {
        Layer& added = _layers.emplace_back(Layer{&layer, layer._weight, {}});
        for (const AnimatorState& state : layer._states) {
            // Every state gets a list, even an empty one, because CallBehaviours finds it by the
            // state's index.
            auto& behaviours = added.Behaviours.emplace_back();
            for (const auto& make : state._behaviours)
                behaviours.push_back(make());
        }
    }
}

double* AnimatorPlayback::Find(int id, AnimatorParameterType type) {
    const auto found = std::ranges::find(_base->_parameters, id, &AnimatorParameter::Id);
    if (found == _base->_parameters.end() || found->Type != type)
        return nullptr;
    // The values are only added in the constructor, so this pointer stays valid as long as the
    // playback lives unmoved.
    return &_parameters[static_cast<std::size_t>(found - _base->_parameters.begin())];
}

double AnimatorPlayback::ValueOf(int id) const {
    const auto found = std::ranges::find(_base->_parameters, id, &AnimatorParameter::Id);
    if (found == _base->_parameters.end())
        return 0;
    return _parameters[static_cast<std::size_t>(found - _base->_parameters.begin())];
}

void AnimatorPlayback::Advance(Animator& animator, const AnimatorController& controller, float seconds) {
    for (std::size_t layer = 0; layer < _layers.size(); ++layer) {
        // There is one list per state, so this skips a layer without states, which has no first
        // state to start.
        if (!_layers[layer].Behaviours.empty())
            Advance(layer, animator, controller, seconds);
    }
}

void AnimatorPlayback::Advance(
    std::size_t index, Animator& animator, const AnimatorController& controller, float seconds) {
    Layer& layer = _layers[index];
    // At most one transition starts in a frame, so each state lasts at least one frame.
    if (!layer.Current.State) {
        // The first frame does not move the time: it stays 0 with a previous time of -1, so that
        // SendEvents finds events at 0.
        layer.Current = {&layer.Authored->_states.front()};
        CallBehaviours(&StateBehaviour::OnStateEntered, index, layer.Current, animator);
    } else {
        Move(layer.Current, controller, seconds);
        // While a blend runs, no transition is looked for, so a blend always finishes before the
        // next one starts. Triggers set in the meantime stay set for this layer.
        if (layer.Next.State)
            AdvanceBlend(index, animator, controller, seconds);
        else if (const AnimatorTransition* const transition = FindTransition(layer.Current))
            StartTransition(*transition, index, animator);
    }
    CallBehaviours(&StateBehaviour::OnStateFrame, index, layer.Current, animator);
    if (layer.Next.State)
        CallBehaviours(&StateBehaviour::OnStateFrame, index, layer.Next, animator);
}

void AnimatorPlayback::StartTransition(
    const AnimatorTransition& transition, std::size_t index, Animator& animator) {
    Layer& layer = _layers[index];
    // The new state starts at time 0 and first moves in the next frame. The callbacks get this
    // local copy.
    const Playing next{&layer.Authored->_states[transition._target]};
    if (transition._duration > 0) {
        layer.Next = next;
        layer.Blend = 0;
        layer.BlendDuration = transition._duration;
    } else {
        // Without a blend the old state is left before the new one is entered. With a blend the
        // order is reversed: the new state is entered now, and the old one is left only when
        // AdvanceBlend finishes.
        const Playing previous = std::exchange(layer.Current, next);
        CallBehaviours(&StateBehaviour::OnStateLeft, index, previous, animator);
    }
    CallBehaviours(&StateBehaviour::OnStateEntered, index, next, animator);
}

void AnimatorPlayback::AdvanceBlend(
    std::size_t index, Animator& animator, const AnimatorController& controller, float seconds) {
    Layer& layer = _layers[index];
    Move(layer.Next, controller, seconds);
    // StartTransition sets up a blend only for a duration above 0, so this division is defined.
    // With a duration of 0.25 and frames of 0.1 seconds, the blend goes 0.4, 0.8, 1.2 and ends in
    // the third frame.
    layer.Blend += seconds / layer.BlendDuration;
    if (layer.Blend < 1)
        return;
    // The inner exchange empties Next, the outer one makes it Current and hands back the old
    // state. The new state keeps the time it has gathered during the blend.
    const Playing previous = std::exchange(layer.Current, std::exchange(layer.Next, {}));
    CallBehaviours(&StateBehaviour::OnStateLeft, index, previous, animator);
}

void AnimatorPlayback::Move(Playing& playing, const AnimatorController& controller, float seconds) const {
    // Must come before the time moves: FindTransition compares the previous time with the exit
    // time, and SendEvents needs both ends of the span.
    playing.PreviousTime = playing.Time;
    playing.Time += static_cast<double>(RateOf(playing, controller) * playing.State->_speed * seconds);
}

float AnimatorPlayback::RateOf(const Playing& playing, const AnimatorController& controller) const {
    Samples samples;
    AddSamples(samples, playing, controller, 1);
    // A state without clips has no length of its own, so it counts as one second long.
    float rate = samples.Count == 0 ? 1.0f : 0.0f;
    // The distance that a foot on the ground moves backwards in a cycle, and the share of the cycle for which
    // it is there.
    float distance = 0;
    float contact = 0;
    for (std::size_t i = 0; i < samples.Count; ++i) {
        const Sample& sample = samples.Items[i];
        const AnimationClip& clip = controller.ClipAt(sample.Clip);
        // For clips of 1 and 2 seconds with equal shares and speed 1, the rate is 0.5 + 0.25 =
        // 0.75 rounds a second.
        rate += sample.Share * sample.Speed / clip.Length();
        distance += sample.Share * sample.At * clip.Length() * clip.Contact();
        contact += sample.Share * clip.Contact();
    }
    // A walk also falls back to the plain rate if its distance is 0, as for a clip placed at 0 or
    // one without contact. This keeps the division below defined.
    if (!playing.State->_isWalk || distance <= 0)
        return rate;
    // Picks the rate at which the feet on the ground move as fast as the blend parameter says. A
    // clip at 2, one second long with contact 0.5, has distance 1; the value 3 then gives 3 * 0.5
    // / 1 = 1.5 rounds a second. The motions' own speeds play no part here.
    return static_cast<float>(_parameters[playing.State->_blendParameter]) * contact / distance;
}

const AnimatorTransition* AnimatorPlayback::FindTransition(const Playing& playing) {
    // The order of the list is the priority: the first transition that is ready wins. One without
    // conditions needs only its exit time.
    for (const AnimatorTransition& transition : playing.State->_transitions) {
        // The exit time counts only from the frame after it was reached, so that code which reads the state's
        // time once a frame does not miss that moment.
        if (playing.PreviousTime < static_cast<double>(transition._exitTime) ||
            !std::ranges::all_of(
                transition._conditions, [this](const auto& condition) { return IsMet(condition); }))
            continue;
        // Only the chosen transition uses up its triggers, so a trigger survives a transition
        // whose other conditions fail. Layers advance in order, so those after this one no longer
        // see it.
        for (const auto& condition : transition._conditions) {
            if (_base->_parameters[condition.Parameter].Type == AnimatorParameterType::Trigger)
                _parameters[condition.Parameter] = 0;
        }
        return &transition;
    }
    return nullptr;
}

bool AnimatorPlayback::IsMet(const AnimatorTransition::Condition& condition) const {
    using enum AnimatorTransition::Comparison;
    const double value = _parameters[condition.Parameter];
    switch (condition.Operator) {
    case On:
        return value != 0;
    case Off:
        return value == 0;
    case Above:
        return value > condition.Value;
    case Below:
        return value < condition.Value;
    case Equal:
        // An exact comparison, which suits whole numbers better than values that are computed in
        // fractions.
        return value == condition.Value;
    case NotEqual:
        return value != condition.Value;
    }
    return false;
}

void AnimatorPlayback::CallBehaviours(void (StateBehaviour::*callback)(Animator&, const AnimatorStateInfo&),
    std::size_t layer, const Playing& playing, Animator& animator) const {
    const AnimatorStateInfo info = InfoOf(playing, layer);
    for (const Ref<StateBehaviour>& behaviour : _layers[layer].Behaviours[playing.State->_index])
        Log::Guard([&] { (behaviour.Get()->*callback)(animator, info); }, &animator);
}

void AnimatorPlayback::AddSamples(
    Samples& samples, const Playing& playing, const AnimatorController& controller, float share) const {
    const AnimatorState& state = *playing.State;
    const auto add = [&](const AnimatorState::Motion& motion, float part) {
        // A clip without a part takes no place in the array, so a value exactly on a motion yields
        // one sample. The share is not tested: a state whose blend is still at 0 does add samples.
        if (part > 0)
            samples.Items[samples.Count++] = {
                motion.Clip, share * part, motion.Speed, motion.At, playing.Time, playing.PreviousTime};
    };
    if (state._motions.empty())
        return;
    // Without parameters the state's index would point outside the empty list.
    const auto value = static_cast<float>(_parameters.empty() ? 0 : _parameters[state._blendParameter]);
    // Needs the motions in ascending order of At. For motions at 0, 2 and 6 and the value 3, the
    // neighbours are 2 and 6 with part 0.25, so they get 0.75 and 0.25 of the share.
    const auto after = std::ranges::upper_bound(state._motions, value, {}, &AnimatorState::Motion::At);
    // A value outside the range is not extrapolated; the nearest end plays alone.
    if (after == state._motions.begin() || after == state._motions.end() || state._motions.size() == 1) {
        add(after == state._motions.begin() ? state._motions.front() : state._motions.back(), 1);
        return;
    }
    const auto before = std::prev(after);
    const float part = InverseLerp(before->At, after->At, value);
    // The array may already hold the samples of the state that is being left, so the pair does not
    // always start at 0.
    const std::size_t first = samples.Count;
    add(*before, 1 - part);
    add(*after, part);
    if (!state._isWalk || samples.Count - first < 2)
        return;
    const float slow = controller.ClipAt(before->Clip).Contact();
    const float fast = controller.ClipAt(after->Clip).Contact();
    const float contact = Lerp(slow, fast, part);
    for (const auto& [sample, clipContact] : {std::pair(first, slow), std::pair(first + 1, fast)}) {
        samples.Items[sample].Time = AlignSteps(playing.Time, contact, clipContact);
        // The previous time is mapped in the same way, so that SendEvents compares two times of
        // the same clip. The starting value -1 maps to itself.
        samples.Items[sample].PreviousTime = AlignSteps(playing.PreviousTime, contact, clipContact);
    }
}

AnimatorPlayback::Samples AnimatorPlayback::SamplesOf(
    const Layer& layer, const AnimatorController& controller) const {
    Samples samples;
    // The shares of both states add up to 1, since AdvanceBlend ends a blend once it reaches 1.
    // Before the first Advance there are no samples.
    if (layer.Next.State) {
        AddSamples(samples, layer.Current, controller, 1 - layer.Blend);
        AddSamples(samples, layer.Next, controller, layer.Blend);
    } else if (layer.Current.State) {
        AddSamples(samples, layer.Current, controller, 1);
    }
    return samples;
}

void AnimatorPlayback::Pose(const AnimatorController& controller, Skeleton& skeleton) {
    // Layers build on this neutral pose, so a bone that no clip moves returns to it instead of
    // keeping last frame's pose.
    std::ranges::fill(skeleton.Poses(), BonePose());
    for (std::size_t i = 0; i < _layers.size(); ++i) {
        const float weight = WeightOf(i);
        if (weight <= 0)
            continue;
        const Samples samples = SamplesOf(_layers[i], controller);
        // Binding first, because it may add bones to the skeleton.
        for (std::size_t sample = 0; sample < samples.Count; ++sample)
            Bind(samples.Items[sample].Clip, controller, skeleton);
        // Taken after binding, so that the mask and the poses include bones that were just added.
        const std::vector<char>& mask = MaskOf(_layers[i], skeleton);
        const auto isInMask = [&mask](std::size_t bone) { return mask.empty() || mask[bone]; };
        std::vector<BonePose>& poses = skeleton.Poses();
        const auto forEachTrack = [&](const Sample& sample, const auto& visit) {
            const BoundClip& bound = _boundClips[sample.Clip];
            const float time = TimeIn(*bound.Clip, sample.Time);
            for (std::size_t track = 0; track < bound.Bones.size(); ++track) {
                const std::size_t bone = bound.Bones[track];
                if (isInMask(bone))
                    visit(bound.Clip->Tracks()[track], bone, time);
            }
        };
        // The share must be 1 too: a lone sample with a smaller share would otherwise replace the
        // pose completely.
        if (samples.Count == 1 && samples.Items[0].Share == 1 && weight == 1) {
            // No blending is needed; this is the usual case.
            forEachTrack(samples.Items[0], [&](const AnimationClip::Track& track, std::size_t bone,
                                               float time) { track.PoseAt(time, poses[bone]); });
            continue;
        }
        // The buffer is kept between frames to reuse its memory, so it must be cleared for each
        // layer.
        _mixtures.assign(poses.size(), {});
        for (std::size_t sample = 0; sample < samples.Count; ++sample) {
            const float share = samples.Items[sample].Share;
            forEachTrack(samples.Items[sample], [&](const AnimationClip::Track& track, std::size_t bone,
                                                    float time) { _mixtures[bone].Add(track, time, share); });
        }
        for (std::size_t bone = 0; bone < poses.size(); ++bone)
            _mixtures[bone].BlendOver(poses[bone], weight);
    }
}

// Each kind of key has its own share, because a clip may, for example, turn a bone without moving
// it.
void AnimatorPlayback::Mixture::Add(const AnimationClip::Track& track, float time, float share) {
    if (!track.Move.IsEmpty()) {
        Sum.Move += track.Move.At(time) * share;
        MoveShare += share;
    }
    if (!track.Turn.IsEmpty()) {
        const Quaternion turn = track.Turn.At(time);
        // A quaternion and its negative are the same rotation. Adding with the sign that agrees
        // with the sum keeps two similar turns from cancelling out.
        Sum.Turn += turn * (glm::dot(turn, Sum.Turn) < 0 ? -share : share);
        TurnShare += share;
    }
    if (!track.Stretch.IsEmpty()) {
        Sum.Stretch += track.Stretch.At(time) * share;
        StretchShare += share;
    }
}

void AnimatorPlayback::Mixture::BlendOver(BonePose& pose, float weight) const {
    // The sum already contains the shares, so it is scaled by the weight alone, and the pose below
    // fills the rest. With share 0.5 and weight 0.5, the layer contributes 0.25 and the pose keeps
    // 0.75.
    if (MoveShare > 0)
        pose.Move = pose.Move * (1 - MoveShare * weight) + Sum.Move * weight;
    if (TurnShare > 0) {
        // If the two turns have opposite signs, the factor of the pose below is negated, so that
        // the blend takes the shorter way round.
        const float below =
            glm::dot(pose.Turn, Sum.Turn) < 0 ? TurnShare * weight - 1 : 1 - TurnShare * weight;
        pose.Turn = glm::normalize(pose.Turn * below + Sum.Turn * weight);
    }
    if (StretchShare > 0)
        pose.Stretch = pose.Stretch * (1 - StretchShare * weight) + Sum.Stretch * weight;
}

void AnimatorPlayback::Bind(std::size_t index, const AnimatorController& controller, Skeleton& skeleton) {
    BoundClip& bound = _boundClips[index];
    AnimationClip& clip = controller.ClipAt(index);
    // Binds again if the controller now supplies another clip in this place, or if the number of
    // tracks has changed.
    if (bound.Clip.Get() == &clip && bound.Bones.size() == clip.Tracks().size())
        return;
    bound.Clip = Ref<AnimationClip>(&clip);
    bound.Bones.clear();
    for (const AnimationClip::Track& track : clip.Tracks())
        bound.Bones.push_back(static_cast<std::size_t>(skeleton.IndexOf(track.Bone)));
}

const std::vector<char>& AnimatorPlayback::MaskOf(Layer& layer, Skeleton& skeleton) const {
    const std::vector<std::string>& names = layer.Authored->_mask;
    const unsigned version = skeleton.Version();
    // The exchange stores the new version while comparing the old one, so the mask is rebuilt only
    // after the skeleton has changed.
    if (names.empty() || std::exchange(layer.MaskVersion, version) == version)
        return layer.Mask;
    layer.Mask.assign(static_cast<std::size_t>(skeleton.BoneCount()), 0);
    for (int i = 0; i < skeleton.BoneCount(); ++i) {
        const Handle<Transform> bone = skeleton.BoneAt(i);
        // Walks from the bone up to the skeleton's own node, which is not tested itself. A name in
        // the mask thus covers that bone and everything below it.
        for (const SceneNode* node = bone ? &bone->Node() : nullptr; node && node != &skeleton.Node();
            node = node->Parent()) {
            if (std::ranges::find(names, node->Name()) != names.end())
                layer.Mask[static_cast<std::size_t>(i)] = 1;
        }
    }
    return layer.Mask;
}

void AnimatorPlayback::SendEvents(Animator& animator, const AnimatorController& controller) const {
    for (std::size_t i = 0; i < _layers.size(); ++i) {
        const Samples samples = SamplesOf(_layers[i], controller);
        if (samples.Count == 0 || WeightOf(i) <= 0)
            continue;
        // Only the clip with the largest share sends events, so a blend of two walks does not
        // report each step twice. On a tie the earlier sample wins, which is the state being left.
        const Sample& heaviest =
            *std::max_element(samples.Items.begin(), samples.Items.begin() + samples.Count,
                [](const Sample& a, const Sample& b) { return a.Share < b.Share; });
        // A component that receives an event may replace the clip.
        const Ref<AnimationClip> clip(&controller.ClipAt(heaviest.Clip));
        if (clip->Events().empty())
            continue;
        const double last = clip->IsLooping() ? std::floor(heaviest.Time) : 0;
        // Visits each round that the span touches, as a long frame may cross several. From 0.9 to
        // 2.1, an event in the middle of the clip is tried at 0.5, 1.5 and 2.5, and only 1.5 is
        // sent.
        for (double round = std::max(std::floor(heaviest.PreviousTime), 0.0); round <= last; ++round) {
            for (const AnimationClip::Event& event : clip->Events()) {
                const double time = round + static_cast<double>(event.Time / clip->Length());
                // The start of the span is excluded and its end included, so an event on the
                // border of two frames is sent once. IsOn is asked each time because a receiver
                // may turn the animator off.
                if (time > heaviest.PreviousTime && time <= heaviest.Time && animator.IsOn())
                    animator.Node().SendMessage(event.Method, event.Text);
            }
        }
    }
}

std::optional<AnimatorStateInfo> AnimatorPlayback::CurrentState(int layer) const {
    // A negative layer becomes a huge index here and fails the range check below.
    const auto index = static_cast<std::size_t>(layer);
    if (index >= _layers.size() || _layers[index].Behaviours.empty())
        return std::nullopt;
    const Playing& current = _layers[index].Current;
    // Before the first Advance, this reports the state that the layer will start with, at time 0.
    return InfoOf(current.State ? current : Playing{&_layers[index].Authored->_states.front()}, index);
}

std::optional<AnimatorStateInfo> AnimatorPlayback::NextState(int layer) const {
    const auto index = static_cast<std::size_t>(layer);
    if (index >= _layers.size() || !_layers[index].Next.State)
        return std::nullopt;
    return InfoOf(_layers[index].Next, index);
}

AnimatorStateInfo AnimatorPlayback::InfoOf(const Playing& playing, std::size_t layer) {
    // The time is not wrapped: 2.25 means a quarter into the third round.
    return {
        playing.State->_name, playing.State->_tag, static_cast<float>(playing.Time), static_cast<int>(layer)};
}

int AnimatorPlayback::LayerIndex(std::string_view name) const {
    for (std::size_t i = 0; i < _layers.size(); ++i) {
        if (_layers[i].Authored->_name == name)
            return static_cast<int>(i);
    }
    return -1;
}

float AnimatorPlayback::LayerWeight(int layer) const {
    const auto index = static_cast<std::size_t>(layer);
    return index < _layers.size() ? WeightOf(index) : 0;
}

void AnimatorPlayback::SetLayerWeight(int layer, float weight) {
    const auto index = static_cast<std::size_t>(layer);
    // Layer 0 stores the value too, but WeightOf keeps returning 1 for it.
    if (index < _layers.size())
        _layers[index].Weight = Clamp01(weight);
}

std::vector<Ref<StateBehaviour>> AnimatorPlayback::Behaviours() const {
    std::vector<Ref<StateBehaviour>> all;
    for (const Layer& layer : _layers) {
        for (const auto& behaviours : layer.Behaviours)
            all.insert(all.end(), behaviours.begin(), behaviours.end());
    }
    return all;
}

}
