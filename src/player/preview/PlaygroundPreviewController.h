#pragma once

#include "player/preview/PreviewModeController.h"

namespace Quenlow::Zimbary::AnimationPreview {

// The avatar can walk as in the game.
class PlaygroundPreviewController : public PreviewModeController {
public:
    Engine::Handle<Engine::SceneNode> _playground;
    Engine::Handle<Engine::Transform> _spawnPoint;

    void Show(const AnimationSceneContext& context) override;
    void Hide(const AnimationSceneContext& context) override;
};

}
