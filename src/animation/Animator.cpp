/*
 * Runs one figure by a controller that other figures may share. What belongs to this figure alone,
 * such as parameter values and playing states, lives in an AnimatorPlayback, to which the setters
 * and queries here pass on. Advance is the path of a frame: states first, then the pose, then the
 * clip events. Before SetController is called there is no playback, so setters do nothing and
 * queries give 0, false, -1 or nothing.
 */
#include "animation/Animator.h"

#include "animation/AnimatorPlayback.h"
#include "engine/graphics/Renderer.h"

namespace Engine {

Animator::Animator() = default;
Animator::~Animator() = default;

void Animator::OnCreated() {
    Node().Require<Skeleton>()._animator = this;
}

void Animator::SetController(AnimatorController& controller) {
    _controller = Ref<AnimatorController>(&controller);
    // The playback is built from the base alone, and Advance hands it the current controller each
    // frame. Switching between overrides of one base therefore needs no new playback.
    if (!_playback || &_playback->Base() != &controller.Base())
        _playback = std::make_shared<AnimatorPlayback>(controller.Base());
}

void Animator::Advance(float seconds, Skeleton& skeleton) {
    if (!_controller)
        return skeleton.Apply();
    // This copy keeps the playback alive while it runs, even if a behaviour replaces the member.
    const std::shared_ptr<AnimatorPlayback> playback = _playback;
    playback->Advance(*this, *_controller, seconds);
    // The behaviours may have disabled the animator or set another controller.
    if (!IsOn() || playback != _playback)
        return;
    if (_culling == AnimatorCulling::AlwaysPose || IsVisible()) {
        playback->Pose(*_controller, skeleton);
        skeleton.Apply();
    }
    playback->SendEvents(*this, *_controller);
}

bool Animator::IsVisible() {
    const unsigned tree = Node().TreeVersion();
    // The list of renderers is gathered again only when the tree's version has changed since the
    // last call.
    if (std::exchange(_treeVersion, tree) != tree)
        _renderers = Node().GetAllInChildren<Renderer>(Inactive::Included);
    // A figure without renderers counts as visible, so plain objects moved by a clip are still
    // posed.
    return _renderers.empty() || std::ranges::any_of(_renderers, [](const Handle<Renderer>& renderer) {
        return renderer && renderer->IsOn() && renderer->WasSeen();
    });
}

void Animator::Set(int id, AnimatorParameterType type, double value) {
    // Every type is stored as a double, which holds any int exactly; bools and triggers become 1
    // or 0.
    if (double* const parameter = _playback ? _playback->Find(id, type) : nullptr)
        *parameter = value;
}

void Animator::SetFloat(int id, float value) {
    Set(id, AnimatorParameterType::Float, value);
}

void Animator::SetInt(int id, int value) {
    Set(id, AnimatorParameterType::Int, value);
}

void Animator::SetBool(int id, bool value) {
    Set(id, AnimatorParameterType::Bool, value);
}

void Animator::SetTrigger(int id) {
    Set(id, AnimatorParameterType::Trigger, true);
}

void Animator::ResetTrigger(int id) {
    Set(id, AnimatorParameterType::Trigger, false);
}

float Animator::GetFloat(int id) const {
    return static_cast<float>(_playback ? _playback->ValueOf(id) : 0);
}

// Reading passes no type, unlike Set. The cast drops the fraction, so 2.7 reads as 2.
int Animator::GetInt(int id) const {
    return static_cast<int>(_playback ? _playback->ValueOf(id) : 0);
}

bool Animator::GetBool(int id) const {
    return _playback && _playback->ValueOf(id) != 0;
}

std::optional<AnimatorStateInfo> Animator::CurrentState(int layer) const {
    return _playback ? _playback->CurrentState(layer) : std::nullopt;
}

std::optional<AnimatorStateInfo> Animator::NextState(int layer) const {
    return _playback ? _playback->NextState(layer) : std::nullopt;
}

int Animator::LayerIndex(std::string_view name) const {
    return _playback ? _playback->LayerIndex(name) : -1;
}

void Animator::SetLayerWeight(int layer, float weight) {
    if (_playback)
        _playback->SetLayerWeight(layer, weight);
}

float Animator::LayerWeight(int layer) const {
    return _playback ? _playback->LayerWeight(layer) : 0;
}

std::vector<Ref<StateBehaviour>> Animator::AllBehaviours() const {
    return _playback ? _playback->Behaviours() : std::vector<Ref<StateBehaviour>>();
}

}
