#pragma once

#include "avatar/preview/UIAnimationController.h"
#include "player/preview/PreviewModeController.h"

namespace Quenlow::Zimbary::AnimationPreview {

// The avatar stays where it is, and a panel says how it seems to move.
class FreeLookPreviewController final : public PreviewModeController {
public:
    // The panel.
    Engine::Handle<Engine::SceneNode> _root;
    Engine::Handle<UIAnimationController> _uiAnimationController;

    void Show(const AnimationSceneContext& context) override;
    void Hide(const AnimationSceneContext& context) override;
};

}
