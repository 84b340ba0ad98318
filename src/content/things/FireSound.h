#pragma once

#include "audio/AudioService.h"
#include "things/modes/AModeController.h"

namespace Content {

// Lets a fire be heard from its place while it burns.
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
