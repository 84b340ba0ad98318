#pragma once

#include "assets/AddressableExtensions.h"
#include "audio/triggers/AAudioTrigger.h"
#include "world/entities/components/AudioSourceComponent.h"
#include "world/entities/IEntityPartController.h"
#include "world/items/AudioItem.h"

namespace Quenlow::Zimbary::Gameplay::Entities::Behaviours {

// Plays the sound that the server has set for its entity, such as chosen music, a horn or a bell.
class AudioSourceController final : public Audio::AAudioTrigger, public IEntityPartController {
public:
    // Whether the sounds are effects, which start anew with each update, or music, which continues.
    bool _isSfx = false;

    void PlayAudio() override;
    void StopAudio();

    std::vector<Engine::Ref<AEntityComponent>> Construct(const EntityId& entity) override;

    void OnDestroyed() override { StopAudio(); }

private:
    using Item = Engine::Ref<ItemSystem::Audio::AudioItem>;
    using Loaded = AddressableExtras::LoadedAsset<::QLCore::AudioSystem::EventData::ACommonAudioEventData>;

    void OnAudioSourceChanged(int audioId);

    void OnMusicChanged(const int& audioId) { OnAudioSourceChanged(audioId); }

    Engine::Task<> PlayNewAudio(Item item);
    // Stops the current sound and releases its asset.
    void StopAndRelease();

    Engine::Ref<Components::AudioSourceComponent> _audioSourceComponent;
    // The asset of the current sound.
    std::optional<Loaded> _loaded;
    ::QLCore::AudioSystem::AudioService::Handler _handler;
    // The requested item, whose asset may still be loading.
    Item _currentAudioItem;
};

}
