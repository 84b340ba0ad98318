#pragma once

#include "audio/AudioService.h"
#include "engine/scene/SceneNode.h"

namespace Quenlow::Zimbary::Gameplay::Player {

// Plays a sound while its object is active.
class EnableDisableSoundTrigger final : public Engine::Component {
public:
    // May be none.
    Engine::Ref<::QLCore::AudioSystem::EventData::AAudioEventData> _sound;

    void OnEnabled() override;
    void OnDisabled() override;

private:
    Engine::Ref<::QLCore::AudioSystem::AudioService> _audioService;
    ::QLCore::AudioSystem::AudioService::Handler _audioEventHandler;
};

}
