#pragma once

#include "engine/graphics/Camera.h"
#include "engine/scene/SceneNode.h"

// A scene for previewing an avatar's animations. The game never opens it.
namespace Quenlow::Zimbary::AnimationPreview {

// The parts of the scene that all preview modes use.
struct AnimationSceneContext {
    // The avatar's root, with the character motor; a MovementAnimationModule is below it.
    Engine::Handle<Engine::SceneNode> Character;
    Engine::Handle<Engine::Camera> Camera;
};

// A preview mode. Hide reverts the changes that Show has made.
class PreviewModeController : public Engine::Component {
public:
    virtual void Show(const AnimationSceneContext& context) = 0;
    virtual void Hide(const AnimationSceneContext& context) = 0;
};

}
