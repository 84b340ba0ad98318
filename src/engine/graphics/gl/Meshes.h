#pragma once

#include "engine/graphics/gl/Gl.h"
#include "engine/graphics/Mesh.h"

#include <unordered_map>

namespace Engine::Gl {

// The locations of the vertex attributes in shaders. Placement takes three of them.
enum class Attribute : GLuint {
    Position,
    Normal,
    Coordinates,
    Color,
    Bones,
    Weights,
    Placement,
    Moment = Placement + 3
};

// Copies of meshes in graphics memory, managed like those of Textures.
class Meshes {
public:
    struct Copy {
        Handle<const Mesh> Original;
        unsigned Version = 0;
        VertexArray Array;
        Buffer Vertices;
        Buffer Indices;
        // Where each sub-mesh begins among the indices; the last entry is the number of indices.
        std::vector<std::size_t> SubMeshes;
        bool HasBones = false;
    };

    // Binds the vertex array of a mesh, and uploads the mesh if it has changed.
    const Copy& Bind(const Mesh& mesh);

    void RemoveStaleCopies();

private:
    std::unordered_map<int, Copy> _copies;
};

}
