#include "content/things/Switched.h"

#include "world/entities/behaviours/EntityBehaviour.h"

namespace Content {

using namespace Engine;
using Quenlow::Zimbary::InteractionReceiver;
using Quenlow::Zimbary::Gameplay::Entities::Behaviours::EntityBehaviour;

void BuildSwitchController(AnimatorController& controller, const SwitchClips& clips) {
    constexpr float Blend = 0.15f;
    controller.AddTrigger("On");
    controller.AddTrigger("Off");
    AnimatorLayer& layer = controller.AddLayer("Whole");
    AnimatorState& rest = layer.AddState("Rest");
    AnimatorState& there = layer.AddState("There").Play(clips.On);
    AnimatorState& back = layer.AddState("Back").Play(clips.Off);
    rest.To(there).If("On");
    there.To(back).If("Off").Over(Blend);
    back.To(there).If("On").Over(Blend);
}

InteractionReceiver& MakeSwitched(
    SceneNode& node, std::string id, AnimatorController& controller, SimpleAudioEventData& sound) {
    node.Add<EntityBehaviour>()._id = std::move(id);
    auto& animator = node.Add<Animator>();
    animator.SetController(controller);
    auto& receiver = node.Add<InteractionReceiver>();
    receiver._animator = animator;
    receiver._animation.Set(0, "Off");
    receiver._animation.Set(1, "On");
    receiver._audioData = Ref(&sound);
    return receiver;
}

void SolidWhileClosed::OnLate() {
    constexpr float LargestGap = 1;
    _collider->SetTrigger(Angle(Transform().LocalRotation(), Quaternion(1, 0, 0, 0)) > LargestGap);
}

}
