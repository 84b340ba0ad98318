/*
 * Two components that play their sound on a click. They differ only in the kind of button and thus
 * in the event to which they subscribe.
 */
#pragma once

#include "audio/triggers/AAudioTrigger.h"
#include "engine/ui/Button.h"
#include "ui/buttons/TweenButton.h"

namespace Quenlow::Zimbary::Gameplay::Audio {

// Plays a sound when a plain button is clicked.
class ButtonAudioTrigger final : public AAudioTrigger {
public:
    Engine::Handle<Engine::Button> _button;

    void OnStarted() override {
        // The base class starts first, so that its start is complete before a click can call
        // PlayAudio.
        AAudioTrigger::OnStarted();
        _button->Clicked().Subscribe(this, &ButtonAudioTrigger::PlayAudio);
    }

    void PlayAudio() override { AudioService()->PlayAudioEffect(*_audioData); }
};

// Plays a sound when a TweenButton is clicked.
class TweenButtonAudioTrigger final : public AAudioTrigger {
public:
    Engine::Handle<Tools::TweenButton> _button;

    void OnStarted() override {
        AAudioTrigger::OnStarted();
        // TweenButton raises OnClick only while it is interactable, so a disabled button stays
        // silent.
        _button->OnClick().Subscribe(this, &TweenButtonAudioTrigger::PlayAudio);
    }

    void PlayAudio() override { AudioService()->PlayAudioEffect(*_audioData); }
};

}
