#pragma once

#include "engine/graphics/Mesh.h"

namespace Content {

// Builds a mesh from quads. Each quad has its own vertices, with one colour and a normal for each corner, so
// edges between quads are sharp unless their normals agree.
class QuadMeshBuilder {
public:
    // Adds a quad that is visible from the side on which its corners run clockwise.
    void Add(const std::array<Engine::Vector3, 4>& corners, const std::array<Engine::Vector3, 4>& normals,
        const Engine::Color32& color) {
        const auto first = static_cast<std::uint32_t>(_positions.size());
        for (std::size_t i = 0; i < 4; ++i) {
            _positions.push_back(corners[i]);
            _normals.push_back(normals[i]);
            _colors.push_back(color);
        }
        for (const std::uint32_t i : {0u, 1u, 2u, 0u, 2u, 3u})
            _indices.push_back(first + i);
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
