#pragma once

#include "engine/ui/Tween.h"
#include "engine/ui/UiImage.h"
#include "engine/ui/UiText.h"
#include "ui/buttons/TweenButton.h"
#include "ui/toasts/ToastIntent.h"

namespace Quenlow::Zimbary::Gameplay::ToastSystem {

// Shows a toast. Views are reused, so Configure sets everything that is visible.
class ToastView : public Engine::Component {
public:
    Engine::Handle<Engine::UiText> _messageText;
    Engine::Handle<Engine::UiImage> _icon;
    Engine::Handle<Engine::UiImage> _background;
    Engine::Handle<Engine::Tween> _showAnimation;

    // cancelShow hides the toast before its duration is over.
    virtual void Configure(const Engine::Ref<ToastIntent>& viewIntent, Engine::Callback<void()> cancelShow);

    void Rewind() { _showAnimation->PlayBackwards(); }

protected:
    Engine::Callback<void()> _cancelShow;
};

// A toast with a button and an image that shows the remaining time.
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
