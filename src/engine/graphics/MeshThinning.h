#pragma once

#include "engine/graphics/Mesh.h"

namespace Engine {

// What a thinned mesh keeps: thin round things as in figures; flat faces with their edges, which lose their
// bevels; or no more than throws a shadow.
enum class ThinningKeeps { RoundThings, Faces, OutlineOnly };

// The same surface with far fewer triangles: in each cell of this size, vertices become one of them. Those of
// different bones stay apart, and so do parts that nothing joins, unless only the outline matters. The mesh
// must have one sub-mesh. Fit for any thread.
Ref<Mesh> Thinned(const Mesh& mesh, float cellSize, ThinningKeeps keeps);

}
