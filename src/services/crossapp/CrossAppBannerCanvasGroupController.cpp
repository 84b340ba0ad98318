#include "services/crossapp/CrossAppBannerCanvasGroupController.h"

#include "foundation/scene/CanvasGroupUtils.h"

namespace Quenlow::Zimbary::Gameplay::CrossApp {

using State = VideoBannerCanvasState;

bool CrossAppBannerCanvasGroupController::CanChangeToNextState(State nextState) {
    switch (_currentState) {
    case State::Disabled:
        return nextState == State::FadeIn;
    case State::FadeIn:
        return nextState == State::Enabled || nextState == State::FadeOut;
    case State::Enabled:
        return nextState == State::FadeOut;
    case State::FadeOut:
        return nextState == State::Disabled || nextState == State::FadeIn;
    }
    return false;
}

void CrossAppBannerCanvasGroupController::UpdateUiAccordingToState(State nextState) {
    _currentState = nextState;
    _fade.Stop();
    if (nextState == State::Disabled) {
        _canvasGroup->SetAlpha(0);
        _canvasGroupHolder->SetActive(false);
    } else if (nextState == State::FadeIn) {
        _canvasGroupHolder->SetActive(true);
        const float alpha = _canvasGroup->Alpha();
        _fade = StartRoutine(Utils::CanvasGroupUtils::Fade(_canvasGroup, alpha, 1, (1 - alpha) * _fadeTime));
    }
}

}
