/*
 * Connects an avatar's animation events to one audio source: each event picks a clip, and Play
 * asks the shared limiter before it starts the clip and registers it.
 */
#include "player/spawning/CharacterMovementSoundTrigger.h"

#include "audio/AudibleDistance.h"
#include "foundation/services/ServiceLocator.h"

namespace Quenlow::Zimbary::Gameplay::Player {

using namespace Engine;

void CharacterMovementSoundTrigger::OnStarted() {
    _playbackLimiter = Utils::ServiceLocator::Get<Audio::AudioPlaybackLimiter>();
    _characterView->OnAvatarReady().Subscribe(this, &CharacterMovementSoundTrigger::OnAvatarReady);
    // An avatar that was ready before the subscription is handled here; a later event does no
    // harm, thanks to _isSubscribed.
    if (_characterView->IsReady())
        OnAvatarReady();
}

// The event may be raised more than once, but the subscriptions are only needed once.
void CharacterMovementSoundTrigger::OnAvatarReady() {
    if (std::exchange(_isSubscribed, true))
        return;
    const auto& events = _characterView->PlayerAnimationEventDispatcher();
    events->OnJump().Subscribe(this, &CharacterMovementSoundTrigger::OnJump);
    events->OnFallingImpact().Subscribe(this, &CharacterMovementSoundTrigger::OnFallingImpact);
    events->OnStep().Subscribe(this, &CharacterMovementSoundTrigger::OnStep);
}

void CharacterMovementSoundTrigger::OnStep() {
    if (_stepClips.empty())
        return;
    // Advances before playing: three clips play as 1, 2, 0, 1.
    _currentStepClipIndex = (_currentStepClipIndex + 1) % _stepClips.size();
    Play(_stepClips[_currentStepClipIndex]);
}

void CharacterMovementSoundTrigger::Play(const Ref<AudioClip>& clip) {
    if (!_playbackLimiter->CanPlay(*clip, Transform().Position(), Audio::AudibleDistance::Of(*_audioSource)))
        return;
    _audioSource->_clip = clip;
    _audioSource->Play();
    // Pitch changes the duration: a 1 s clip at pitch 2 or -2 is registered for 0.5 s.
    _playbackLimiter->Register(*clip, clip->Length() / std::abs(_audioSource->_pitch));
}

}
