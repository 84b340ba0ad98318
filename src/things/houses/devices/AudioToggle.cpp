#include "things/houses/devices/AudioToggle.h"

#include "session/connection/ConnectionController.h"
#include "session/features/EntityFeature.h"
#include "things/houses/HouseService.h"
#include "world/configuration/GlobalAudios.h"
#include "world/entities/components/AudioSourceComponent.h"

namespace Quenlow::Zimbary::Gameplay::House {

using namespace Engine;
using Utils::ServiceLocator;

void AudioToggle::OnStarted() {
    if (const auto controller = ServiceLocator::TryGet<Connection::ConnectionController>())
        _serverConnection = controller->Connection();
    else
        Log::Error("[SlotController] Connection controller not registered");
    _houseService = ServiceLocator::Get<HouseService>();
    if (_toggleMusic)
        _toggleMusic->GetForComponent(*this, CurrentCollisionData())
            ->Performed()
            .Subscribe(this, &AudioToggle::Toggle);
}

std::vector<Ref<Entities::Clickable::InteractionCommand>> AudioToggle::Commands() {
    if (!_toggleMusic)
        return {};
    return {_toggleMusic->GetForComponent(*this, CurrentCollisionData())};
}

void AudioToggle::Toggle() {
    constexpr int Silence = -1;
    Configuration::GlobalAudios::PlaySlotInteractClick();
    if (!_houseService->LocalPlayerHasHouse())
        return;
    const Entities::EntityId house = _houseService->GetLocalPlayerHouseId();
    const auto source = ServiceLocator::Get<Entities::EntitySystem>()
                            ->Get(house)
                            ->GetComponent<Entities::Components::AudioSourceComponent>();
    _serverConnection->Entity->SendAudioSourceUpdate(
        house, source->AudioId() == Silence ? _musicId : Silence, "");
}

}
