#include "player/health/PlayerSounds.h"

#include "audio/AudioServiceExtensions.h"
#include "world/items/AudioItem.h"
#include "world/items/ItemService.h"

namespace Quenlow::Zimbary::Gameplay::Player {

using namespace Engine;
using QLCore::AudioSystem::AudioService;
using Utils::ServiceLocator;

namespace {

constexpr int HitSound = 700'050;
constexpr int DeathSound = 700'051;

Task<> Play(int itemId) {
    const auto item =
        ServiceLocator::Get<ItemSystem::ItemService>()->TryGetItem<ItemSystem::Audio::AudioItem>(itemId);
    if (item)
        co_await Audio::AudioServiceExtensions::PlayAudioEffect(
            ServiceLocator::Get<AudioService>(), item->Audio);
}

}

Task<> PlayHitSound() {
    return Play(HitSound);
}

Task<> PlayDeathSound() {
    try {
        co_await Play(DeathSound);
    } catch (const CancelledError&) {
    } catch (const std::exception& failure) {
        Log::Error(std::string("The sound of a death does not play: ") + failure.what());
    }
}

}
