#pragma once

#include "animation/Animator.h"
#include "audio/AudioService.h"
#include "foundation/values/SerializedValues.h"
#include "world/entities/components/ModeComponent.h"
#include "world/entities/IEntityPartController.h"

namespace Quenlow::Zimbary {

// An object that a switch controls, such as a door or a lamp. It plays its animation and sound when the
// server announces a new mode.
class InteractionReceiver final : public Engine::Component, public Gameplay::Entities::IEntityPartController {
public:
    using EntityId = Gameplay::Entities::EntityId;

    // The animator's trigger for each possible mode, including 0.
    Gameplay::Utils::SerializedDictionary<int, std::string> _animation;
    Engine::Handle<Engine::Animator> _animator;
    // May be none.
    Engine::Ref<::QLCore::AudioSystem::EventData::AAudioEventData> _audioData;

    const EntityId& Id() const { return _id; }

    // 0 until the server has announced a mode.
    int Mode() const { return _modeComponent->Mode(); }

    std::vector<Engine::Ref<Gameplay::Entities::AEntityComponent>> Construct(const EntityId& entity) override;
    void OnStarted() override;

private:
    Engine::Task<> OnToggleChange(int mode);

    EntityId _id;
    Engine::Ref<Gameplay::Entities::Components::ModeComponent> _modeComponent;
    Engine::Handle<::QLCore::AudioSystem::AudioService> _audioService;
};

}
