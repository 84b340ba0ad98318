#include "things/switches/InteractionReceiver.h"

#include "foundation/services/ServiceLocator.h"

namespace Quenlow::Zimbary {

using Engine::Animator;

std::vector<Engine::Ref<Gameplay::Entities::AEntityComponent>> InteractionReceiver::Construct(
    const EntityId& entity) {
    constexpr int Priority = 1;
    _id = entity;
    _modeComponent = Engine::Make<Gameplay::Entities::Components::ModeComponent>();
    _modeComponent->ModeChanged().Add(Priority, {this, &InteractionReceiver::OnToggleChange});
    return {_modeComponent};
}

void InteractionReceiver::OnStarted() {
    _audioService = Gameplay::Utils::ServiceLocator::Get<::QLCore::AudioSystem::AudioService>();
}

Engine::Task<> InteractionReceiver::OnToggleChange(int mode) {
    for (const std::string& trigger : _animation.Values())
        _animator->ResetTrigger(Animator::Hash(trigger));
    _animator->SetTrigger(Animator::Hash(_animation.At(mode)));
    if (_audioData)
        _audioService->PlayAudioEffect(*_audioData, Transform());
    return Engine::CompletedTask();
}

}
