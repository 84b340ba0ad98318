#pragma once

#include "engine/graphics/gl/Gl.h"
#include "engine/graphics/Mesh.h"

#include <unordered_map>

namespace Engine::Gl {

// Where a mesh's vertices go in shaders.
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

// The driver's copies of meshes, kept in the same way as those of Textures.
class Meshes {
public:
    struct Copy {
        Handle<const Mesh> Original;
        unsigned Version = 0;
        VertexArray Array;
        Buffer Vertices;
        Buffer Indices;
        // Where each sub-mesh begins among the indices, and where the last one ends.
        std::vector<std::size_t> SubMeshes;
        bool HasBones = false;
    };

    // Binds the copy's array.
    const Copy& Bind(const Mesh& mesh);

    void Forget();

private:
    std::unordered_map<int, Copy> _copies;
};

}
