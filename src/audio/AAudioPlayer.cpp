/*
 * Takes each sound from borrowing a pooled source to giving it back. Start wraps the source in a
 * handler, places it, lists the handler and plays it. A sound that ends by itself reaches
 * Unregister through the handler's end callback, while StopAudio calls Unregister directly. Either
 * way the source must go back to the pool only once.
 */
#include "audio/AAudioPlayer.h"

namespace QLCore::AudioSystem {

AAudioPlayer::AAudioPlayer(Engine::Ref<SubSystems::ObjectPool::AudioPoolController> pool,
    Engine::Ref<SubSystems::SoftParenting::SoftParentingController> softParenting,
    Engine::Handle<Engine::AudioMixerGroup> mixerGroup)
    : _pool(std::move(pool))
    , _softParenting(std::move(softParenting))
    , _mixerGroup(std::move(mixerGroup)) {}

AAudioPlayer::Handler AAudioPlayer::Start(
    EventData::AAudioEventData& audioEvent, const Engine::Handle<Engine::Transform>& objectToFollow) {
    const Engine::Handle<Engine::AudioSource> source = _pool->Pool().Get();
    const Handler handler = Engine::Make<AudioEventHandler>(audioEvent, source,
        audioEvent.AudioMixerOutput ? audioEvent.AudioMixerOutput : _mixerGroup,
        AudioEventHandler::EndCallback(this, &AAudioPlayer::Unregister), objectToFollow);
    // Without a clip, the handler's constructor has already called Unregister, so the source is
    // back in the pool and must not be used here.
    if (handler->State() != AudioEventState::Ready)
        return handler;
    if (objectToFollow) {
        // SoftParenting moves the source only after this frame's updates, but these may already measure
        // distances to it.
        source->Transform().SetPosition(objectToFollow->Position());
        _softParenting->SoftParent()->Register(source->Transform(), objectToFollow);
    }
    OnReady(*handler);
    _handlers.push_back(handler);
    handler->Play();
    return handler;
}

void AAudioPlayer::Unregister(AudioEventHandler& handler) {
    const Engine::Handle<Engine::AudioSource>& source = handler.GetAudioSource();
    // Following ends before the source is released, or the source's next sound would still be
    // moved along with the old object.
    if (source && _softParenting->SoftParent())
        _softParenting->SoftParent()->Unregister(source->Transform());
    _pool->Pool().Release(source);
    std::erase(_handlers, Handler(&handler));
}

AAudioPlayer::Handler AAudioPlayer::FindPlaying(
    const Engine::Ref<IReadOnlyAudioEventHandler>& readOnlyHandler) const {
    const auto found = std::ranges::find_if(_handlers, [&](const Handler& handler) {
        return handler.Get() == readOnlyHandler.Get() && handler->IsPlaying();
    });
    return found == _handlers.end() ? nullptr : *found;
}

void AAudioPlayer::StopAudio(const Engine::Ref<IReadOnlyAudioEventHandler>& readOnlyHandler) {
    // This reference keeps the handler alive after Unregister erases it from _handlers.
    const Handler handler = FindPlaying(readOnlyHandler);
    if (!handler)
        return;
    handler->Stop();
    Unregister(*handler);
    // Cancels the handler's timed finish and clears its end callback, so that Unregister does not
    // run a second time.
    handler->Dispose();
}

void AAudioPlayer::StopAllAudios() {
    // Subscribers of OnFinish may start another sound, so this walks a copy.
    for (const Handler& handler : std::vector(_handlers))
        StopAudio(handler);
}

}
