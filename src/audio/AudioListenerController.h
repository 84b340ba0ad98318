#pragma once

#include "engine/scene/Component.h"

namespace Quenlow::Zimbary::Gameplay::Audio {

// Moves the audio listener on its own object to the target's position in each frame, so that players hear
// from where their avatars are, and turns it as the main camera looks: what they see on the left sounds on
// the left.
class AudioListenerController final : public Engine::Component {
public:
    // Sets the target of the current listener, or of the next one if there is none. When the current listener
    // is destroyed, the target is cleared. Without a target the listener moves to the world's origin and
    // stays there.
    static void SetTarget(Engine::Handle<Engine::Transform> target);

    void OnCreated() override;
    void OnFrame() override;
    void OnDestroyed() override;

private:
    struct Following {
        Engine::Handle<Engine::Transform> Listener;
        Engine::Handle<Engine::Transform> Target;
    };
};

}
