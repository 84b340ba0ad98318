#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Layers.h"

#include <memory>

namespace Engine {

namespace Detail {
class WalkingCrowd;
}

// The ground that agents can walk in an area, made when it starts, from the solid colliders that stand there
// and belong to nothing that moves.
class NavigationMesh final : public Component {
public:
    // The area around its object, along the world's axes.
    Vector3 _size{60, 10, 60};
    LayerMask _layers = LayerMask::All();
    // Of those who walk: they keep off walls by their radius, and climb steps and slopes like these.
    float _agentRadius = 0.4f;
    float _agentHeight = 1.8f;
    float _agentClimb = 0.4f;
    // In degrees.
    float _agentSlope = 45;

    // Makes it anew, after the place has changed.
    void Build();

    void OnStarted() override { Build(); }

    void OnDestroyed() override;

private:
    friend class NavigationLoop;

    // None where there is no ground. Its agents look for another one when it goes.
    std::shared_ptr<Detail::WalkingCrowd> _crowd;
};

}
