#include "ui/toasts/ToastView.h"

#include "audio/AudioService.h"
#include "engine/core/Clock.h"
#include "foundation/callbacks/ActionExtensions.h"
#include "foundation/services/ServiceLocator.h"

using Vostra::VXCore::Utils::Extensions::Fire;
using namespace Engine;

namespace Quenlow::Zimbary::Gameplay::ToastSystem {

void ToastView::Configure(const Ref<ToastIntent>& viewIntent, Callback<void()> cancelShow) {
    _cancelShow = std::move(cancelShow);
    _messageText->SetText(viewIntent->Message());
    const ToastViewConfig& config = *viewIntent->ViewConfig;
    _icon->Node().SetActive(static_cast<bool>(config.Icon()));
    if (config.Icon())
        _icon->SetSprite(config.Icon());
    _background->SetColor(config.BackgroundColor());
    if (const auto audio = Utils::ServiceLocator::TryGet<::QLCore::AudioSystem::AudioService>();
        audio && config._sound)
        audio->PlayAudioEffect(*config._sound);
}

void InteractableToastView::Configure(const Ref<ToastIntent>& viewIntent, Callback<void()> cancelShow) {
    ToastView::Configure(viewIntent, std::move(cancelShow));
    if (const auto* intent = dynamic_cast<const InteractableToastIntent*>(viewIntent.Get())) {
        _onShow = intent->OnToastActionPerformed;
        _toastButton->OnClick().Subscribe(this, &InteractableToastView::OnButtonClick);
        _toastButton->SetInteractable(true);
    }
    // The routine ends when the view returns to its pool.
    StartRoutine(CountDown(viewIntent->ViewConfig->DurationInSeconds()));
}

void InteractableToastView::OnDisabled() {
    _toastButton->OnClick().Unsubscribe(this, &InteractableToastView::OnButtonClick);
}

void InteractableToastView::OnButtonClick() {
    Fire(_onShow);
    Fire(_cancelShow);
    _toastButton->OnClick().Unsubscribe(this, &InteractableToastView::OnButtonClick);
}

Routine InteractableToastView::CountDown(float totalTime) {
    for (float time = 0; time < totalTime; time += Clock::FrameDuration()) {
        _radialTimerImage->SetFillAmount(std::max(1 - time / totalTime, 0.0f));
        co_await NextFrame();
    }
}

}
