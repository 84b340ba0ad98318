#pragma once

#include "avatar/animation/MovementState.h"
#include "avatar/IGroundingInfoProvider.h"
#include "avatar/IVelocityProvider.h"
#include "engine/scene/SceneNode.h"

namespace Quenlow::Zimbary::Gameplay::Animation {

// Updates an avatar's animators in each frame with its velocity and the ground it stands on. Other classes
// may set providers of their own for a while.
class MovementAnimationModule final : public Engine::Component {
public:
    // The objects whose components are the default providers.
    Engine::Handle<Engine::SceneNode> _defaultVelocityProvider;
    Engine::Handle<Engine::SceneNode> _defaultGroundingInfoProvider;

    // May be none: the animators then keep their last values.
    Engine::Handle<IVelocityProvider> CurrentVelocityProvider;
    Engine::Handle<IGroundingInfoProvider> CurrentGroundingInfoProvider;

    MovementState& State() { return _state; }

    void UseDefaultProviders();

    void OnCreated() override { UseDefaultProviders(); }

    void OnFrame() override;

private:
    MovementState _state;
};

}
