#pragma once

#include "avatar/preview/UIAnimationController.h"
#include "player/preview/PreviewModeController.h"

namespace Quenlow::Zimbary::AnimationPreview {

// The avatar stays in place, and a panel sets the movement that its animations show.
class FreeLookPreviewController final : public PreviewModeController {
public:
    // The panel's object.
    Engine::Handle<Engine::SceneNode> _root;
    Engine::Handle<UIAnimationController> _uiAnimationController;

    void Show(const AnimationSceneContext& context) override;
    void Hide(const AnimationSceneContext& context) override;
};

}
