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
    ASingleCommandEntity::OnStarted();
    if (const auto controller = ServiceLocator::TryGet<Connection::ConnectionController>())
        _serverConnection = controller->Connection();
    else
        Log::Error("[SlotController] Connection controller not registered");
    _houseService = ServiceLocator::Get<HouseService>();
}

void AudioToggle::OnPerformed() {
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
