#pragma once

#include "audio/AudioService.h"
#include "things/modes/AModeController.h"

namespace Content {

// Plays the sound of a fire at its object while the fire burns.
class FireSound final : public Quenlow::Zimbary::Gameplay::Entities::Behaviours::AModeController {
public:
    Engine::Ref<QLCore::AudioSystem::EventData::AAudioEventData> _audioData;

    void OnDestroyed() override { Stop(); }

protected:
    Engine::Task<> OnStateChanged(int state) override;

private:
    void Stop();

    Engine::Ref<QLCore::AudioSystem::IReadOnlyAudioEventHandler> _playing;
};

}
