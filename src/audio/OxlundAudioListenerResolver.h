#pragma once

#include "audio/music/SceneAudioListenerResolver.h"

namespace Quenlow::Zimbary::Gameplay::Audio {

// Finds the game's listener for the audio service and the limiter.
class OxlundAudioListenerResolver final : public ::QLCore::AudioSystem::SceneAudioListenerResolver {};

}
