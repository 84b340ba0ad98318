#include "things/items/AudioSourceController.h"

#include "world/items/ItemService.h"

namespace Quenlow::Zimbary::Gameplay::Entities::Behaviours {

using namespace Engine;
using Utils::ServiceLocator;

std::vector<Ref<AEntityComponent>> AudioSourceController::Construct(const EntityId&) {
    constexpr int Silence = -1;
    _audioSourceComponent = Make<Components::AudioSourceComponent>(Silence);
    if (_isSfx)
        _audioSourceComponent->AudioUpdated().Subscribe(this, &AudioSourceController::OnAudioSourceChanged);
    else
        _audioSourceComponent->AudioChanged().Subscribe(this, &AudioSourceController::OnMusicChanged);
    return {_audioSourceComponent};
}

void AudioSourceController::OnAudioSourceChanged(int audioId) {
    if (audioId == -1) {
        StopAudio();
        return;
    }
    // An id that the catalogue lacks is ignored.
    const auto item =
        ServiceLocator::Get<ItemSystem::ItemService>()->TryGetItem<ItemSystem::Audio::AudioItem>(audioId);
    if (item)
        PlayNewAudio(item).Forget();
}

Task<> AudioSourceController::PlayNewAudio(Item item) {
    if (_currentAudioItem && _currentAudioItem->ContainsTag("music") && _currentAudioItem->Id() == item->Id())
        co_return;
    _currentAudioItem = item;
    StopAndRelease();
    const auto queue = ServiceLocator::Get<AddressableExtras::AddressableLoadQueue>();
    const Loaded loaded = co_await AddressableExtras::AddressableExtensions::Load(*queue, this, item->Audio);
    if (_currentAudioItem != item) {
        loaded.Dispose();
        co_return;
    }
    // A second request for the same item may have started it already.
    StopAndRelease();
    _loaded = loaded;
    PlayAudio();
}

void AudioSourceController::PlayAudio() {
    if (!_loaded)
        return;
    auto& sound = *_loaded->Value();
    _handler = _isSfx ? AudioService()->PlayAudioEffect(sound, Transform())
                      : AudioService()->PlaySpatialMusic(sound, Transform());
}

void AudioSourceController::StopAudio() {
    _currentAudioItem = nullptr;
    StopAndRelease();
}

void AudioSourceController::StopAndRelease() {
    if (_handler && AudioService())
        _isSfx ? AudioService()->StopAudioEffect(_handler) : AudioService()->StopSpatialAudio(_handler);
    _handler = nullptr;
    if (_loaded)
        _loaded->Dispose();
    _loaded.reset();
}

}
