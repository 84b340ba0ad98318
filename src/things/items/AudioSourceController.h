#pragma once

#include "assets/AddressableExtensions.h"
#include "audio/triggers/AAudioTrigger.h"
#include "world/entities/components/AudioSourceComponent.h"
#include "world/entities/IEntityPartController.h"
#include "world/items/AudioItem.h"

namespace Quenlow::Zimbary::Gameplay::Entities::Behaviours {

// Lets everybody hear what its entity plays: music that somebody has chosen, a horn, a bell.
class AudioSourceController final : public Audio::AAudioTrigger, public IEntityPartController {
public:
    // Whether it plays effects, each time anew, or else music, which goes on.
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
    // Ends what plays, and releases it.
    void Silence();

    Engine::Ref<Components::AudioSourceComponent> _audioSourceComponent;
    // What plays.
    std::optional<Loaded> _loaded;
    ::QLCore::AudioSystem::AudioService::Handler _handler;
    // What is to play; it may still be loading.
    Item _currentAudioItem;
};

}
