#pragma once

#include "engine/graphics/Mesh.h"

namespace Content {

// Builds a mesh from quads. Each quad has its own vertices, with a colour and a normal for each corner, so
// edges between quads are sharp unless these agree.
class QuadMeshBuilder {
public:
    // Adds a quad that is visible from the side on which its corners run clockwise. If the second and the
    // third corner are the same, it is a triangle.
    void Add(const std::array<Engine::Vector3, 4>& corners, const std::array<Engine::Vector3, 4>& normals,
        const Engine::Color32& color) {
        Add(corners, normals, {color, color, color, color});
    }

    void Add(const std::array<Engine::Vector3, 4>& corners, const std::array<Engine::Vector3, 4>& normals,
        const std::array<Engine::Color32, 4>& colors) {
        const auto first = static_cast<std::uint32_t>(_positions.size());
        for (std::size_t i = 0; i < 4; ++i) {
            _positions.push_back(corners[i]);
            _normals.push_back(normals[i]);
            _colors.push_back(colors[i]);
        }
        if (corners[1] != corners[2])
            _indices.insert(_indices.end(), {first, first + 1, first + 2});
        _indices.insert(_indices.end(), {first, first + 2, first + 3});
    }

    Engine::Ref<Engine::Mesh> Finish() {
        std::vector<Engine::Vector2> coordinates(_positions.size());
        const auto mesh = Engine::Make<Engine::Mesh>(
            std::move(_positions), std::move(_normals), std::move(coordinates), std::move(_indices));
        mesh->SetColors(std::move(_colors));
        return mesh;
    }

private:
    std::vector<Engine::Vector3> _positions;
    std::vector<Engine::Vector3> _normals;
    std::vector<Engine::Color32> _colors;
    Engine::Mesh::Indices _indices;
};

}
