#include "avatar/assembly/FigureMesh.h"

#include "engine/core/Runtime.h"
#include "engine/graphics/StandIns.h"
#include "engine/scene/SceneNode.h"

namespace AvatarAssembly {

using namespace Engine;

namespace {

// The finest details that are kept at four distances, and in shadows, in the figure's units. Figures make up
// half of a full square, so each step saves much.
const std::vector<float> DetailsInView{0.18f, 0.12f, 0.09f, 0.06f};
constexpr float DetailInShadows = 0.24f;

template <class T>
void Append(std::vector<T>& list, const std::vector<T>& more) {
    list.insert(list.end(), more.begin(), more.end());
}

}

void FigureMesh::Add(const Piece& piece) {
    std::vector<std::uint16_t> indices;
    for (std::size_t i = 0; i < piece.Bones.size(); ++i)
        indices.push_back(IndexOfBone(piece.Bones[i], piece.BindPoses.at(i)));

    const auto first = static_cast<std::uint32_t>(_positions.size());
    Append(_positions, piece.Positions);
    Append(_normals, piece.Normals);
    Append(_coordinates, piece.Coordinates);
    Append(_colors, piece.Colors);
    for (BoneWeight weight : piece.Weights) {
        for (std::uint16_t& bone : weight.Bones)
            bone = indices.at(bone);
        _weights.push_back(weight);
    }
    for (const std::uint32_t index : piece.Indices)
        _indices.push_back(first + index);
}

std::uint16_t FigureMesh::IndexOfBone(const std::string& bone, const Matrix4& bindPose) {
    std::size_t index = 0;
    while (index < _bones.size() && (_bones[index] != bone || _bindPoses[index] != bindPose))
        ++index;
    if (index == _bones.size()) {
        _bones.push_back(bone);
        _bindPoses.push_back(bindPose);
    }
    return static_cast<std::uint16_t>(index);
}

void FigureMesh::Show(SkinnedMeshRenderer& renderer, const SceneNode& figure) {
    std::vector<Handle<Transform>> bones;
    for (const std::string& name : _bones) {
        const Handle<SceneNode> bone = figure.FindDescendant(name);
        bones.push_back(bone ? &bone->Transform() : nullptr);
    }
    auto mesh =
        Make<Mesh>(std::move(_positions), std::move(_normals), std::move(_coordinates), std::move(_indices));
    mesh->SetColors(std::move(_colors));
    mesh->SetBoneWeights(std::move(_weights));
    mesh->SetBindPoses(std::move(_bindPoses));
    Part<StandIns>().Prepare(mesh, DetailsInView, DetailInShadows, ThinningKeeps::RoundThings);
    renderer.SetMesh(std::move(mesh));
    renderer.SetBones(std::move(bones));
}

}
