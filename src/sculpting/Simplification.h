#pragma once

#include "sculpting/SculptedMesh.h"

namespace Sculpting {

// Returns the mesh with fewer triangles where it is nearly flat. The surface hardly moves further than the
// tolerance, and open edges stay as they are. `longestEdge` limits the length of edges, so that the mesh can
// still bend with its bones.
SculptedMesh Simplified(const SculptedMesh& mesh, float tolerance, float longestEdge);

}
