#pragma once

#include "content/avatar/sculpting/Fields.h"
#include "engine/graphics/Mesh.h"

#include <vector>

namespace Content::Sculpting {

// Triangles with smooth normals and colours: a shape on its way to a mesh.
struct Form {
    struct Vertex {
        Engine::Vector3 Position;
        Engine::Vector3 Normal;
        Engine::Color Color = Engine::Color::White;
        // How much of the figure's skin colour and hair colour there is in it.
        float Skin = 0;
        float Hair = 0;
        // The bones that it follows; none for those of the body there.
        Engine::BoneWeight Weights{};
    };

    std::vector<Vertex> Vertices;
    std::vector<std::uint32_t> Indices;

    bool IsEmpty() const { return Indices.empty(); }

    Form& Add(const Form& other);

    // Changes the colour of each vertex.
    template <class F>
    Form& Paint(const F& colorAt) {
        for (Vertex& vertex : Vertices)
            vertex.Color = colorAt(vertex);
        return *this;
    }

    Form& Paint(const Engine::Color& color) {
        return Paint([&](const Vertex&) { return color; });
    }
};

// The same on the other side of the figure, beside the form itself.
Form WithTwin(const Form& form);

// The surface of a shape within a box. No detail below this size is seen. Triangles become larger where there
// is none, as long as the surface stays within the tolerance.
Form Shape(const Field& field, const Engine::Bounds& box, float size, float tolerance = 0.0022f);

// Bands of another colour, with sharp edges: they begin where the field reaches multiples of the distance.
Form Striped(Form form, const Field& field, float distance, float width, const Engine::Color& color);

// The two parts of a form, cut exactly where the field is 0.
struct Halves {
    Form Inside;
    Form Outside;
};

Halves Cut(const Form& form, const Field& field);

// What lies outside of the field.
Form CutAway(const Form& form, const Field& field);

// Turns open edges inwards by so much, so that cloth seems to have a thickness.
Form Hemmed(Form form, float thickness);

// Colours what lies inside of the field, with a sharp edge.
Form Painted(const Form& form, const Field& field, const Engine::Color& color);

// Darkens what lies in folds and corners of the shape, where little light gets in.
void Shade(Form& form, const Field& field, float reach = 0.12f, float strength = 0.5f);

}
