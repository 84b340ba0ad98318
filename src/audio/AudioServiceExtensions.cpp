/*
 * Adds a limited way to play effects, and background music that isn't restarted needlessly. The
 * music's handler is kept in a shared record, so that it lasts between calls of these static
 * functions.
 */
#include "audio/AudioServiceExtensions.h"

#include "engine/core/Runtime.h"

namespace Quenlow::Zimbary::Gameplay::Audio {

namespace {

struct CurrentMusic {
    AudioServiceExtensions::Handler Playing;
};

}

AudioServiceExtensions::Handler AudioServiceExtensions::PlayLimitedAudioEffect(AudioService& service,
    AudioPlaybackLimiter& limiter, AAudioEventData& data, Engine::Transform& transformToFollow) {
    if (!limiter.CanPlay(data, transformToFollow.Position(), AudibleDistance::Of(data)))
        return nullptr;
    Handler handler = service.PlayAudioEffect(data, transformToFollow);
    // Registering the handler instead of a duration also covers looping effects, whose end isn't
    // known in advance.
    limiter.Register(data, handler);
    return handler;
}

void AudioServiceExtensions::ContinueBackgroundMusic(AudioService& service, AAudioEventData& data) {
    Handler& playing = Engine::Part<CurrentMusic>().Playing;
    // Events are compared by address, so an equal copy would start the music anew.
    if (!playing || !playing->IsPlaying() || &playing->AudioEventData() != &data)
        playing = service.PlayBackgroundMusic(data, false);
}

}
