/*
 * Loads the settings synchronously from the content store and turns a missing asset into an error,
 * so callers get no null.
 */
#include "audio/AudioServiceSettings.h"

#include "engine/content/ContentStore.h"

namespace QLCore::AudioSystem {

Engine::Ref<AudioServiceSettings> AudioServiceSettings::Load() {
    if (const auto settings = Engine::Part<Engine::ContentStore>().LoadResourceNow<AudioServiceSettings>(Key))
        return settings;
    throw Engine::KeyNotFoundError(std::string("There are no audio settings under the key ") + Key + ".");
}

}
