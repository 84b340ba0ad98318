#pragma once

#include "engine/ui/Tween.h"
#include "engine/ui/UiImage.h"
#include "engine/ui/UiText.h"
#include "ui/buttons/TweenButton.h"
#include "ui/toasts/ToastIntent.h"

namespace Quenlow::Zimbary::Gameplay::ToastSystem {

// Shows a toast. Views are used again, so each toast configures all that can be seen.
class ToastView : public Engine::Component {
public:
    Engine::Handle<Engine::UiText> _messageText;
    Engine::Handle<Engine::UiImage> _icon;
    Engine::Handle<Engine::UiImage> _background;
    Engine::Handle<Engine::Tween> _showAnimation;

    // cancelShow ends the toast before its time.
    virtual void Configure(const Engine::Ref<ToastIntent>& viewIntent, Engine::Callback<void()> cancelShow);

    void Rewind() { _showAnimation->PlayBackwards(); }

protected:
    Engine::Callback<void()> _cancelShow;
};

// A toast with a button, whose time runs out visibly.
class InteractableToastView : public ToastView {
public:
    Engine::Handle<Tools::TweenButton> _toastButton;
    Engine::Handle<Engine::UiImage> _radialTimerImage;

    void Configure(const Engine::Ref<ToastIntent>& viewIntent, Engine::Callback<void()> cancelShow) override;

    void OnDisabled() override;

private:
    void OnButtonClick();
    Engine::Routine CountDown(float totalTime);

    Engine::Callback<void()> _onShow;
};

}
