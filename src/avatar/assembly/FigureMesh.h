#pragma once

#include "avatar/assembly/Recipe.h"
#include "engine/graphics/Renderer.h"

namespace AvatarAssembly {

// Joins pieces to one mesh. Pieces share a bone if its bind pose is the same.
class FigureMesh {
public:
    void Add(const Piece& piece);

    // Moves the mesh into the renderer, and binds it to the bones below the figure's object.
    void Show(Engine::SkinnedMeshRenderer& renderer, const Engine::SceneNode& figure);

private:
    std::uint16_t IndexOfBone(const std::string& bone, const Engine::Matrix4& bindPose);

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
