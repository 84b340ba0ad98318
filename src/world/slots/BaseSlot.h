#pragma once

#include "engine/scene/SceneNode.h"

namespace Quenlow::Zimbary::Gameplay::SlotSystem {

// A place that an avatar or a thing can occupy.
class BaseSlot : public Engine::Component {
public:
    Engine::Handle<Engine::Transform> _safeRespawn;

    // The point at which players are placed when they leave the slot, or none.
    virtual Engine::Handle<Engine::Transform> SafeRespawn() const { return _safeRespawn; }
};

}
