#pragma once

#include "engine/ui/CanvasGroup.h"
#include "ui/components/UiStateController.h"

namespace Quenlow::Zimbary::Gameplay::CrossApp {

enum class VideoBannerCanvasState : int { Disabled, FadeIn, Enabled, FadeOut };

// Fades a banner in.
class CrossAppBannerCanvasGroupController final
    : public Mavrix::Microgames::Common::Scripts::UiStateController<VideoBannerCanvasState> {
public:
    Engine::Handle<Engine::CanvasGroup> _canvasGroup;
    Engine::Handle<Engine::SceneNode> _canvasGroupHolder;

    // Hides the banner initially.
    void Setup() { ChangeToNextState(VideoBannerCanvasState::Disabled); }

protected:
    bool CanChangeToNextState(VideoBannerCanvasState nextState) override;
    void UpdateUiAccordingToState(VideoBannerCanvasState nextState) override;

private:
    // The duration of a complete fade, in seconds.
    static constexpr float _fadeTime = 0.2f;

    VideoBannerCanvasState _currentState = VideoBannerCanvasState::Disabled;
    Engine::RoutineHandle _fade;
};

}
