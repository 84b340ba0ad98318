#include "content/things/OutdoorSound.h"

#include "content/building/RoomLight.h"
#include "engine/core/Clock.h"
#include "engine/scene/Scene.h"
#include "foundation/services/ServiceLocator.h"

namespace Content {

using namespace Engine;

void OutdoorSound::OnEnabled() {
    if (!_service)
        _service =
            Quenlow::Zimbary::Gameplay::Utils::ServiceLocator::Get<QLCore::AudioSystem::AudioService>();
    _playing = _service->PlayAudioEffect(*_sound, Transform());
}

void OutdoorSound::OnFrame() {
    constexpr float VolumeInRooms = 0.3f;
    constexpr float ShelterPerSecond = 2;
    if (!_listener)
        _listener = FindAny<AudioListener>();
    const bool isInRoom = _listener && IsInLitRoom(_listener->Transform().Position());
    _shelter = MoveTowards(
        _shelter, isInRoom ? 1.0f : 0.0f, ShelterPerSecond * static_cast<float>(Clock::FrameDuration()));
    _service->SetAudioVolume(_playing, _sound->Volume * Lerp(1, VolumeInRooms, _shelter));
}

void OutdoorSound::OnDisabled() {
    _service->StopAudioEffect(std::exchange(_playing, nullptr));
}

}
