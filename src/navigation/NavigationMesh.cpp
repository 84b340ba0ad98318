/*
 * Gathers the surfaces of static colliders in a box and has them built into a crowd that
 * NavigationLoop then advances.
 */
#include "navigation/NavigationMesh.h"

#include "engine/core/Log.h"
#include "navigation/NavigationLoop.h"
#include "navigation/WalkingCrowd.h"
#include "physics/Mover.h"
#include "physics/Physics.h"

namespace Engine {

void NavigationMesh::Build() {
    auto& loop = Part<NavigationLoop>();
    // Keeps the mesh listed once when Build is repeated.
    loop.Remove(*this);
    loop.Add(*this);
    // Bounds takes half the size: 60 by 10 by 60 reaches 30, 5 and 30 each way.
    const Bounds area{Transform().Position(), _size * 0.5f};
    const auto isStatic = [](const Collider& collider) {
        return !collider.GetInParents<Mover>() && !collider.GetInParents<NavigationAgent>();
    };
    const std::vector<Vector3> surfaces = Physics::Surfaces(area, {.Layers = _layers, .Accepts = isStatic});
    _crowd =
        Detail::WalkingCrowd::Build(surfaces, area, {_agentRadius, _agentHeight, _agentClimb, _agentSlope});
    if (!_crowd)
        Log::Warning("There is no ground to walk on around '" + Name() + "'.");
}

void NavigationMesh::OnDestroyed() {
    Part<NavigationLoop>().Remove(*this);
    _crowd = nullptr;
}

}
