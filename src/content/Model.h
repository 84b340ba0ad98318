#pragma once

#include "engine/graphics/Mesh.h"

#include <span>

namespace Content {

// How dark the edges of a sheet are, from 0 to 1, as where walls meet and little light gets in.
struct EdgeShade {
    float Left = 0;
    float Right = 0;
    float Bottom = 0;
    float Top = 0;

    static constexpr EdgeShade All(float shade) { return {shade, shade, shade, shade}; }
};

// A mesh on its way: many shapes, each in a colour of its own, that are drawn at once. Edges are soft: light
// goes round them.
class Model {
public:
    // A body with six faces. The number of a corner tells its side: 1 for +x, 2 for +y and 4 for +z.
    using Corners = std::array<Engine::Vector3, 8>;

    bool IsEmpty() const { return _indices.empty(); }

    void AddBody(const Corners& corners, const Engine::Color32& color, float softness);

    // A flat rectangle, seen from where its second side is to the right of the first one's way up. The holes
    // are in units from its lower left corner.
    void AddSheet(const Engine::Vector3& corner, const Engine::Vector3& right, const Engine::Vector3& up,
        const Engine::Color32& color, const EdgeShade& shade = {}, std::span<const Engine::Rect> holes = {});

    // What an outline leaves when it is turned about the y axis. It goes from the top down, as radius and
    // height; where a point comes twice, there is a sharp edge.
    void AddTurned(std::span<const Engine::Vector2> outline, const Engine::Matrix4& place,
        const Engine::Color32& color, int segments);

    Engine::Ref<Engine::Mesh> Finish() const;

private:
    std::uint32_t AddVertex(
        const Engine::Vector3& position, const Engine::Vector3& normal, const Engine::Color32& color);
    // The corners go round in either way.
    void AddTriangle(std::uint32_t a, std::uint32_t b, std::uint32_t c);
    void AddQuad(std::uint32_t a, std::uint32_t b, std::uint32_t c, std::uint32_t d);

    std::vector<Engine::Vector3> _positions;
    std::vector<Engine::Vector3> _normals;
    std::vector<Engine::Color32> _colors;
    Engine::Mesh::Indices _indices;
};

}
