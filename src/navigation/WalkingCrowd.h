#pragma once

#include "engine/values/Math.h"

#include <DetourCrowd.h>
#include <DetourNavMesh.h>

#include <memory>
#include <vector>

// The navigation mesh and crowd of Recast and Detour. Only for the sources of this folder; public headers
// must not include this one.
namespace Engine::Detail {

template <class T, void (*Free)(T*)>
struct Freed {
    void operator()(T* object) const { Free(object); }
};

// An object that only a function of Recast can free.
template <class T, void (*Free)(T*)>
using Owned = std::unique_ptr<T, Freed<T, Free>>;

// The agents for which a mesh is built.
struct AgentSize {
    float Radius = 0;
    float Height = 0;
    float Climb = 0;
    // In degrees.
    float Slope = 0;
};

// The agents that walk on one navigation mesh.
class WalkingCrowd {
public:
    // The greatest number of agents on one mesh.
    static constexpr int MaximumAgents = 256;

    // Builds a crowd for the ground that the triangles form within the area; none if there is no walkable
    // ground.
    static std::shared_ptr<WalkingCrowd> Build(
        const std::vector<Vector3>& triangles, const Bounds& area, const AgentSize& agentSize);

    const Bounds& Area() const { return _area; }

    // Adds an agent at the nearest point of the mesh. Returns its number, or none if there is no ground or
    // the crowd is full.
    std::optional<int> Add(const Vector3& position, float radius, float height);

    void Remove(int number) { _crowd->removeAgent(number); }

    // Makes the agent walk to the destination, or as near to it as possible.
    void SetDestination(int number, const Vector3& destination);

    void ClearDestination(int number) { _crowd->resetMoveTarget(number); }

    // Whether the agent's path is still being computed.
    bool IsSearchingPath(int number) const;

    void SetSpeed(int number, float speed, float acceleration);

    Vector3 PositionOf(int number) const;
    Vector3 VelocityOf(int number) const;

    void Advance(float seconds);

private:
    WalkingCrowd() = default;

    // The nearest polygon to a point, and the nearest point on it. A short distance is searched first,
    // because that is faster.
    std::pair<dtPolyRef, Vector3> Nearest(const Vector3& point) const;

    Bounds _area;
    Owned<dtNavMesh, dtFreeNavMesh> _mesh;
    Owned<dtCrowd, dtFreeCrowd> _crowd;
};

}
