#pragma once

#include "avatar/assembly/Recipe.h"
#include "engine/graphics/Renderer.h"

namespace AvatarAssembly {

// Joins pieces to one mesh, in which each bone counts once.
class FigureMesh {
public:
    void Add(const Piece& piece);

    // Hands the mesh over to a renderer, and the bones that are below the figure's object.
    void Show(Engine::SkinnedMeshRenderer& renderer, const Engine::SceneNode& figure);

private:
    std::uint16_t NumberOf(const std::string& bone, const Engine::Matrix4& bindPose);

    std::vector<Engine::Vector3> _positions;
    std::vector<Engine::Vector3> _normals;
    std::vector<Engine::Vector2> _coordinates;
    std::vector<Engine::Color32> _colors;
    std::vector<Engine::BoneWeight> _weights;
    Engine::Mesh::Indices _indices;
    std::vector<std::string> _bones;
    std::vector<Engine::Matrix4> _bindPoses;
};

}
