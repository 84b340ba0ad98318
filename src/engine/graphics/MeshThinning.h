#pragma once

#include "engine/graphics/Mesh.h"

namespace Engine {

// What a thinned mesh keeps of the original.
enum class ThinningKeeps {
    RoundThings, // thin round parts, as in figures
    Faces,       // flat faces with their edges, but without bevels
    OutlineOnly, // the outline, which is all that shadows need
};

// Gives a copy of a mesh with far fewer triangles: in each grid cell of this size, all vertices are merged
// into one. Vertices of different bones are not merged, nor are unconnected parts, unless only the outline is
// kept. The mesh must have exactly one sub-mesh. Can be called on any thread.
Ref<Mesh> Thinned(const Mesh& mesh, float cellSize, ThinningKeeps keeps);

}
