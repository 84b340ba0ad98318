#pragma once

#include "engine/scene/Component.h"

namespace Quenlow::Zimbary::Gameplay::Audio {

// Keeps the scene's listener, on whose object it lies, where the target is: the player hears from where his
// avatar is.
class AudioListenerController final : public Engine::Component {
public:
    // The listener, present or to come, follows this from now on. With none it goes to the world's origin and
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
