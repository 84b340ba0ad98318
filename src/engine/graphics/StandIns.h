#pragma once

#include "engine/graphics/MeshThinning.h"

#include <unordered_map>

namespace Engine {

// Meshes of few triangles that are drawn in place of others where nobody sees the difference: in the
// distance, and in shadows. Part<StandIns>().
class StandIns {
public:
    enum class Use { InView, InShadows };

    struct StandIn {
        Ref<Engine::Mesh> Mesh;
        // How far its surface and its colours are off, in the mesh's units.
        float Error = 0;
    };

    struct Set {
        // The simplest first.
        std::vector<StandIn> InView;
        StandIn InShadows;
    };

    void Add(const Mesh& mesh, Set standIns);

    // Has them made on another thread, from cells of these sizes, the largest first. The mesh must not change
    // any more. Until they are there, it is drawn itself.
    void Prepare(
        const Ref<Mesh>& mesh, std::vector<float> cellsInView, float cellInShadows, ThinningKeeps keeps);

    // What to draw for a mesh if no more than this error is allowed: perhaps the mesh itself.
    const Mesh& For(const Mesh& mesh, Use use, float allowedError) const;

    // All that stand in for it; null if there are none.
    const Set* Find(const Mesh& mesh) const;

private:
    struct Entry {
        Handle<const Mesh> Original;
        Set StandIns;
    };

    std::unordered_map<int, Entry> _entries;
};

}
