#pragma once

#include "engine/scene/Component.h"

namespace Engine {

// Walks its object over the navigation mesh of its area, around obstacles and other agents, after routines
// and before tweens. While it is switched off, the object can be put anywhere; switched on again, it goes on
// from the nearest place of the mesh. Without a mesh there it stands, and begins to walk as soon as one
// comes.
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
    void SetDestination(const Vector3& destination);

    // Forgets where it goes, and stands.
    void ResetPath();

    bool HasPath() const;

    // A stopped agent keeps its destination.
    void SetStopped(bool isStopped);

    bool IsStopped() const;

    Vector3 Velocity() const;

    void OnEnabled() override;
    void OnDisabled() override;
};

}
