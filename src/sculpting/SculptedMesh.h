#pragma once

#include "engine/graphics/Mesh.h"
#include "sculpting/Fields.h"

#include <vector>

namespace Sculpting {

// An editable triangle mesh with smooth normals and vertex colours. Body parts, clothes and cars are modelled
// with it before they become meshes of the engine.
struct SculptedMesh {
    struct Vertex {
        Engine::Vector3 Position;
        Engine::Vector3 Normal;
        Engine::Color Color = Engine::Color::White;
        // How much the figure's skin colour tints the vertex, from 0 to 1.
        float Skin = 0;
        // How much the figure's hair colour tints the vertex, from 0 to 1.
        float Hair = 0;
        // The skinning weights. Without any, the vertex follows the bones of the body at its place.
        Engine::BoneWeight Weights{};
    };

    std::vector<Vertex> Vertices;
    std::vector<std::uint32_t> Indices;

    bool IsEmpty() const { return Indices.empty(); }

    SculptedMesh& Add(const SculptedMesh& other);

    // Sets the colour of each vertex.
    template <class F>
    SculptedMesh& Paint(const F& colorAt) {
        for (Vertex& vertex : Vertices)
            vertex.Color = colorAt(vertex);
        return *this;
    }

    SculptedMesh& Paint(const Engine::Color& color) {
        return Paint([&](const Vertex&) { return color; });
    }
};

// Returns the mesh together with its mirror image at the other side of the figure.
SculptedMesh WithMirrorImage(const SculptedMesh& mesh);

// Turns the surface of a field within a box into triangles. `size` is the edge length of the sampling grid:
// smaller details are lost. Flat parts are then simplified, as long as the surface stays within the
// tolerance.
SculptedMesh Polygonize(const Field& field, const Engine::Bounds& box, float size, float tolerance = 0.0022f);

// Multiplies the colour of bands with sharp edges by another one. The bands begin where the field is a
// multiple of `distance`, and are as wide as `width`.
SculptedMesh Striped(
    SculptedMesh mesh, const Field& field, float distance, float width, const Engine::Color& color);

// The two parts of a mesh, cut exactly where the field is 0.
struct Halves {
    SculptedMesh Inside;
    SculptedMesh Outside;
};

Halves Cut(const SculptedMesh& mesh, const Field& field);

// The part that lies outside the field.
SculptedMesh CutAway(const SculptedMesh& mesh, const Field& field);

// Folds open edges inwards by this thickness, so that cloth does not look paper-thin.
SculptedMesh Hemmed(SculptedMesh mesh, float thickness);

// Gives the part inside the field another colour, with a sharp edge.
SculptedMesh Painted(const SculptedMesh& mesh, const Field& field, const Engine::Color& color);

// Bakes ambient occlusion into the vertex colours: folds and corners of the field get darker. `reach` is the
// distance within which surfaces occlude each other.
void BakeOcclusion(SculptedMesh& mesh, const Field& field, float reach = 0.12f, float strength = 0.5f);

}
