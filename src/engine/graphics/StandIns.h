#pragma once

#include "engine/graphics/MeshThinning.h"

#include <unordered_map>

namespace Engine {

// Simplified meshes that are drawn in place of others where nobody sees the difference: in the distance, and
// in shadows. Part<StandIns>().
class StandIns {
public:
    enum class Use { InView, InShadows };

    struct StandIn {
        Ref<Engine::Mesh> Mesh;
        // The largest error of the surface and its colours, as a distance in the mesh's units.
        float Error = 0;
    };

    struct Set {
        // Sorted from the simplest to the finest.
        std::vector<StandIn> InView;
        StandIn InShadows;
    };

    void Add(const Mesh& mesh, Set standIns);

    // Makes stand-ins on another thread with Thinned, from cells of these sizes, of which the largest comes
    // first. The mesh must not change any more. It is drawn itself until they are ready.
    void Prepare(
        const Ref<Mesh>& mesh, std::vector<float> cellsInView, float cellInShadows, ThinningKeeps keeps);

    // The mesh to draw if no larger error is allowed, in the mesh's units: a stand-in or the mesh itself.
    const Mesh& For(const Mesh& mesh, Use use, float allowedError) const;

    // All stand-ins of a mesh; null if there are none.
    const Set* Find(const Mesh& mesh) const;

private:
    struct Entry {
        Handle<const Mesh> Original;
        Set StandIns;
    };

    std::unordered_map<int, Entry> _entries;
};

}
