#pragma once

#include "engine/scene/Component.h"

namespace Quenlow::Zimbary::Gameplay::Audio {

// Moves the audio listener on its own object to the target's position in each frame, so that players hear
// from where their avatars are, and turns it as the main camera looks: what they see on the left sounds on
// the left. When the camera jumps to another view, the listener turns there within half a second, so that
// sounds don't jump into the other ear.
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
