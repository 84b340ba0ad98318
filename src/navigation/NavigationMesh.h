#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Layers.h"

#include <memory>

namespace Engine {

namespace Detail {
class WalkingCrowd;
}

// The ground in an area on which agents can walk. It is built when the component starts, from all solid
// colliders that belong to no mover and no agent.
class NavigationMesh final : public Component {
public:
    // The size of the area around the object, along the world's axes.
    Vector3 _size{60, 10, 60};
    LayerMask _layers = LayerMask::All();
    // The radius of the agents for which the mesh is built. The mesh keeps this distance from walls.
    float _agentRadius = 0.4f;
    float _agentHeight = 1.8f;
    // The highest step that agents climb.
    float _agentClimb = 0.4f;
    // The steepest slope that agents climb, in degrees.
    float _agentSlope = 45;

    // Builds the mesh again, after colliders in the area have changed.
    void Build();

    void OnStarted() override { Build(); }

    void OnDestroyed() override;

private:
    friend class NavigationLoop;

    // None if there is no ground. When the crowd is destroyed or replaced, its agents join the crowd of the
    // mesh at their place.
    std::shared_ptr<Detail::WalkingCrowd> _crowd;
};

}
