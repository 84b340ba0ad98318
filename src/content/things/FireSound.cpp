#include "content/things/FireSound.h"

#include "foundation/services/ServiceLocator.h"

namespace Content {

using QLCore::AudioSystem::AudioService;
using Quenlow::Zimbary::Gameplay::Utils::ServiceLocator;

Engine::Task<> FireSound::OnStateChanged(int state) {
    if (state == 0)
        Stop();
    else if (const auto service = ServiceLocator::TryGet<AudioService>(); service && !_playing)
        _playing = service->PlayAudioEffect(*_audioData, Transform());
    return Engine::CompletedTask();
}

void FireSound::Stop() {
    const auto playing = std::exchange(_playing, nullptr);
    if (const auto service = ServiceLocator::TryGet<AudioService>(); service && playing)
        service->StopAudioEffect(playing);
}

}
