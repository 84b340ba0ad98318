#pragma once

#include "engine/scene/Component.h"

#include <memory>

namespace Engine {

namespace Detail {
class WalkingCrowd;
}

// Walks its object over the navigation mesh of its area, around obstacles and other agents, after routines
// and before tweens. While it is switched off, the object can be put anywhere; switched on again, it begins
// at the nearest place of the mesh, without a destination. Without a mesh there it stands, and begins to walk
// as soon as one comes.
class NavigationAgent final : public Component {
public:
    float _radius = 0.4f;
    float _height = 1.8f;
    // In units a second, and a second squared.
    float _speed = 3.5f;
    float _acceleration = 8;
    // How fast it turns to where it goes, in degrees a second.
    float _angularSpeed = 360;

    // Goes there by the shortest way, or as near as the mesh leads. Costs little if it is where it goes
    // already.
    void SetDestination(const Vector3& destination) { _destination = destination; }

    // Forgets where it goes, and stands.
    void ResetPath() { _destination.reset(); }

    // Whether it has a destination, be it on its way, there or stopped.
    bool HasPath() const { return _destination.has_value(); }

    // A stopped agent keeps its destination.
    void SetStopped(bool isStopped) { _isStopped = isStopped; }

    bool IsStopped() const { return _isStopped; }

    Vector3 Velocity() const;

    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend class NavigationLoop;

    // Tells the crowd what it wants.
    void Steer(Detail::WalkingCrowd& crowd);
    // Puts the object where the crowd has it.
    void Follow(const Detail::WalkingCrowd& crowd, float seconds);

    std::optional<Vector3> _destination;
    bool _isStopped = false;
    // The crowd that it walks in, and its number there.
    std::weak_ptr<Detail::WalkingCrowd> _crowd;
    int _number = 0;
    // Where the crowd leads it.
    std::optional<Vector3> _sentTo;
};

}
