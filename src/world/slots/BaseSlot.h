#pragma once

#include "engine/scene/SceneNode.h"

namespace Quenlow::Zimbary::Gameplay::SlotSystem {

// A place that an avatar or a thing can take.
class BaseSlot : public Engine::Component {
public:
    Engine::Handle<Engine::Transform> _safeRespawn;

    // Where a player is put who leaves the place, or none.
    virtual Engine::Handle<Engine::Transform> SafeRespawn() const { return _safeRespawn; }
};

}
