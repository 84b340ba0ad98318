#pragma once

#include "engine/scene/Component.h"

#include <memory>

namespace Engine {

namespace Detail {
class WalkingCrowd;
}

// Moves its object over the navigation mesh of its area, around obstacles and other agents. This happens in
// each frame after routines and before tweens. While the agent is off, the object can be placed anywhere;
// when it is switched on again, it starts at the nearest point of the mesh, without a destination. Without a
// mesh the object stays where it is until there is one.
class NavigationAgent final : public Component {
public:
    float _radius = 0.4f;
    float _height = 1.8f;
    // In units a second.
    float _speed = 3.5f;
    // In units a second squared.
    float _acceleration = 8;
    // How fast the object turns to its direction, in degrees a second.
    float _angularSpeed = 360;

    // Starts to walk to the destination by the shortest path, or as near to it as the mesh allows. Setting
    // the same destination again costs little.
    void SetDestination(const Vector3& destination) { _destination = destination; }

    // Clears the destination, so that the agent stops.
    void ResetPath() { _destination.reset(); }

    // Whether the agent has a destination, even if it is stopped or has arrived.
    bool HasPath() const { return _destination.has_value(); }

    // A stopped agent keeps its destination.
    void SetStopped(bool isStopped) { _isStopped = isStopped; }

    bool IsStopped() const { return _isStopped; }

    Vector3 Velocity() const;

    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend class NavigationLoop;

    // Passes the speed and destination to the crowd.
    void UpdateCrowd(Detail::WalkingCrowd& crowd);
    // Moves the object to the agent's position in the crowd.
    void UpdateObject(const Detail::WalkingCrowd& crowd, float seconds);

    std::optional<Vector3> _destination;
    bool _isStopped = false;
    // The crowd to which the agent belongs.
    std::weak_ptr<Detail::WalkingCrowd> _crowd;
    // The agent's number in its crowd.
    int _number = 0;
    // The destination that the crowd has.
    std::optional<Vector3> _requestedDestination;
};

}
