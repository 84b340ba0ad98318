#pragma once

#include "audio/AudioPlaybackLimiter.h"
#include "avatar/view/CharacterView.h"

namespace Quenlow::Zimbary::Gameplay::Player {

// Plays the sounds of an avatar's jumps, landings and steps, as far as the limiter allows them.
class CharacterMovementSoundTrigger final : public Engine::Component {
public:
    Engine::Handle<Engine::AudioSource> _audioSource;
    Engine::Handle<Avatar::CharacterView> _characterView;
    Engine::Ref<Engine::AudioClip> _jumpClip;
    Engine::Ref<Engine::AudioClip> _fallingImpactClip;
    // Played in turn, starting with the second one. If the list is empty, steps are silent.
    std::vector<Engine::Ref<Engine::AudioClip>> _stepClips;

    void OnStarted() override;

private:
    void OnAvatarReady();

    void OnJump() { Play(_jumpClip); }

    void OnFallingImpact() { Play(_fallingImpactClip); }

    void OnStep();
    void Play(const Engine::Ref<Engine::AudioClip>& clip);

    std::size_t _currentStepClipIndex = 0;
    bool _isSubscribed = false;
    Engine::Ref<Audio::AudioPlaybackLimiter> _playbackLimiter;
};

}
