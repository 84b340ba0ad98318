#include "audio/AudioServiceExtensions.h"

namespace Quenlow::Zimbary::Gameplay::Audio {

AudioServiceExtensions::Handler AudioServiceExtensions::PlayLimitedAudioEffect(AudioService& service,
    AudioPlaybackLimiter& limiter, AAudioEventData& data, Engine::Transform& transformToFollow) {
    if (!limiter.CanPlay(data, transformToFollow.Position(), AudibleDistance::Of(data)))
        return nullptr;
    Handler handler = service.PlayAudioEffect(data, transformToFollow);
    limiter.Register(data, handler);
    return handler;
}

}
