#pragma once

#include "engine/values/Math.h"

#include <DetourCrowd.h>
#include <DetourNavMesh.h>

#include <memory>
#include <vector>

// How Recast sees a navigation mesh and those who walk there. For the sources of this folder only: no header
// that others include may lead here.
namespace Engine::Detail {

template <class T, void (*Free)(T*)>
struct Freed {
    void operator()(T* object) const { Free(object); }
};

// Something that only Recast knows how to free.
template <class T, void (*Free)(T*)>
using Owned = std::unique_ptr<T, Freed<T, Free>>;

// What the ground must be like so that somebody can walk there.
struct WalkerSize {
    float Radius = 0;
    float Height = 0;
    float Climb = 0;
    // In degrees.
    float Slope = 0;
};

class WalkingCrowd {
public:
    // More than these agents find no place in one mesh.
    static constexpr int MostAgents = 256;

    // The crowd on the ground that these triangles make up within the area; none if nobody can walk there.
    static std::shared_ptr<WalkingCrowd> On(
        const std::vector<Vector3>& triangles, const Bounds& area, const WalkerSize& walker);

    const Bounds& Area() const { return _area; }

    // Lets somebody walk from the nearest place on. Gives his number, or none if there is no room for him.
    std::optional<int> Add(const Vector3& position, float radius, float height);

    void Remove(int number) { _crowd->removeAgent(number); }

    // Sends him there, or as near as possible.
    void Send(int number, const Vector3& destination);

    void Halt(int number) { _crowd->resetMoveTarget(number); }

    // Whether his way is still being looked for.
    bool IsSearching(int number) const;

    void SetSpeed(int number, float speed, float acceleration);

    Vector3 PositionOf(int number) const;
    Vector3 VelocityOf(int number) const;

    void Advance(float seconds);

private:
    WalkingCrowd() = default;

    // The polygon nearest to a point, and the place on it. It can be far away, but is found faster if it is
    // near.
    std::pair<dtPolyRef, Vector3> Nearest(const Vector3& point) const;

    Bounds _area;
    Owned<dtNavMesh, dtFreeNavMesh> _mesh;
    Owned<dtCrowd, dtFreeCrowd> _crowd;
};

}
