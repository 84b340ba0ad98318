#pragma once

#include "engine/core/Event.h"
#include "engine/scene/Component.h"

namespace Quenlow::Zimbary::Gameplay::Avatar::AvatarSFX {

// Raises events when an avatar's animation clips report a step, a jump or a landing. It must be on the
// animator's object.
class PlayerAnimationEventDispatcher final : public Engine::Component {
public:
    using Port = Engine::EventPort<void()>;

    Port& OnStep() { return _onStep; }

    Port& OnJump() { return _onJump; }

    Port& OnFallingImpact() { return _onFallingImpact; }

    // Handles the clip events "TriggerStep", "OnLeftStep", "OnRightStep", "TriggerJump" and
    // "TriggerFallImpact".
    void OnMessage(std::string_view method, const std::string& text) override;

private:
    Engine::Event<void()> _onStep;
    Engine::Event<void()> _onJump;
    Engine::Event<void()> _onFallingImpact;
};

}
