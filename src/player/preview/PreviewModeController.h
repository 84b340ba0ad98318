#pragma once

#include "engine/graphics/Camera.h"
#include "engine/scene/SceneNode.h"

// A scene to look at an avatar's animations. The game never opens it.
namespace Quenlow::Zimbary::AnimationPreview {

// What all ways to look have in common.
struct AnimationSceneContext {
    // The avatar's root, with the character motor; a MovementAnimationModule is below it.
    Engine::Handle<Engine::SceneNode> Character;
    Engine::Handle<Engine::Camera> Camera;
};

// One way to look at the avatar. Hide undoes what Show has switched.
class PreviewModeController : public Engine::Component {
public:
    virtual void Show(const AnimationSceneContext& context) = 0;
    virtual void Hide(const AnimationSceneContext& context) = 0;
};

}
