#pragma once

#include "content/building/Thing.h"
#include "engine/graphics/Mesh.h"

#include <span>

namespace Content {

// How much each edge of a sheet is darkened, from 0 to 1. This imitates the ambient occlusion where walls
// meet.
struct EdgeShade {
    float Left = 0;
    float Right = 0;
    float Bottom = 0;
    float Top = 0;

    static constexpr EdgeShade All(float shade) { return {shade, shade, shade, shade}; }
};

// Builds one mesh from many shapes, each in its own vertex colour, so that all of them are drawn in one call.
class MeshBuilder {
public:
    // The corners of a shape with six faces. The bits of a corner's index tell its side: 1 for +x, 2 for +y,
    // 4 for +z.
    using Corners = std::array<Engine::Vector3, 8>;

    bool IsEmpty() const { return _indices.empty(); }

    // Sets the thing that the following shapes belong to, or none.
    void SetThing(Thing* thing) { _thing = thing; }

    // Adds a shape with six faces, whose edges have bevels of this width.
    void AddHexahedron(const Corners& corners, const Engine::Color32& color, float bevel);

    // Adds a flat rectangle that is visible from one side: where `right` points to the right and `up` points
    // up. The holes are measured in units from its lower left corner.
    void AddSheet(const Engine::Vector3& corner, const Engine::Vector3& right, const Engine::Vector3& up,
        const Engine::Color32& color, const EdgeShade& shade = {}, std::span<const Engine::Rect> holes = {});

    // Adds a lathe shape: an outline swept around the y axis. The outline lists points of radius and height
    // from the top down; a point that is listed twice makes a sharp edge.
    void AddLathe(std::span<const Engine::Vector2> outline, const Engine::Matrix4& place,
        const Engine::Color32& color, int segments);

    Engine::Ref<Engine::Mesh> Finish() const;

private:
    std::uint32_t AddVertex(
        const Engine::Vector3& position, const Engine::Vector3& normal, const Engine::Color32& color);
    // Adds a triangle with its front on the side of its vertices' normals, whatever the order of its corners.
    void AddTriangle(std::uint32_t a, std::uint32_t b, std::uint32_t c);
    void AddQuad(std::uint32_t a, std::uint32_t b, std::uint32_t c, std::uint32_t d);

    std::vector<Engine::Vector3> _positions;
    std::vector<Engine::Vector3> _normals;
    // The places of the vertices' things, as texture coordinates; see ClearView.
    std::vector<Engine::Vector2> _places;
    std::vector<Engine::Color32> _colors;
    Engine::Mesh::Indices _indices;
    Thing* _thing = nullptr;
};

}
