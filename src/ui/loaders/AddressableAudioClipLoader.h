/*
 * Puts a loaded audio clip into an audio source. The base class runs the load and calls SetValue
 * with the result.
 */
#pragma once

#include "engine/audio/AudioSource.h"
#include "ui/loaders/AAddressableLoader.h"

namespace Quenlow::AddressableExtras::Loaders {

// Loads the clip of an audio source.
class AddressableAudioClipLoader final : public AAddressableLoader<Engine::AudioClip> {
public:
    Engine::Handle<Engine::AudioSource> _source;

    const Engine::Handle<Engine::AudioSource>& Source() const { return _source; }

    void SetSource(Engine::Handle<Engine::AudioSource> source) { _source = std::move(source); }

protected:
    // Only sets the clip, without starting playback. The source must be set by then.
    void SetValue(Engine::Ref<Engine::AudioClip> value) override { _source->_clip = std::move(value); }
};

}
