#pragma once

#include "avatar/animation/MovementState.h"
#include "avatar/IGroundingInfoProvider.h"
#include "avatar/IVelocityProvider.h"
#include "engine/scene/SceneNode.h"

namespace Quenlow::Zimbary::Gameplay::Animation {

// Tells an avatar's animators in each frame how it moves. Others may have it look at something else for a
// while.
class MovementAnimationModule final : public Engine::Component {
public:
    // Objects with a component that knows.
    Engine::Handle<Engine::SceneNode> _defaultVelocityProvider;
    Engine::Handle<Engine::SceneNode> _defaultGroundingInfoProvider;

    // None tells nothing.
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
