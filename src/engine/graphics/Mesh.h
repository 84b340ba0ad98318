#pragma once

#include "engine/scene/Object.h"
#include "engine/values/Math.h"

#include <array>
#include <cstdint>
#include <vector>

namespace Engine {

// How much each of up to four bones moves a vertex.
struct BoneWeight {
    std::array<std::uint16_t, 4> Bones{};
    std::array<float, 4> Weights{};

    bool operator==(const BoneWeight&) const = default;
};

// Triangles in the space of an object, in one or more sub-meshes, each of which has a material of its own.
// Seen from its front, a triangle's corners go clockwise.
class Mesh final : public Object {
public:
    using Indices = std::vector<std::uint32_t>;

    // A sub-mesh to combine with others.
    struct Piece {
        Ref<Mesh> Source;
        int SubMesh = 0;
        Matrix4 Placement{1};
    };

    Mesh() = default;
    Mesh(std::vector<Vector3> positions, std::vector<Vector3> normals, std::vector<Vector2> coordinates,
        Indices indices);

    const std::vector<Vector3>& Positions() const { return _positions; }

    const std::vector<Vector3>& Normals() const { return _normals; }

    // Texture coordinates.
    const std::vector<Vector2>& Coordinates() const { return _coordinates; }

    const std::vector<Color32>& Colors() const { return _colors; }

    const std::vector<BoneWeight>& BoneWeights() const { return _boneWeights; }

    // For each bone, the matrix from the mesh's space to the bone's in the rest pose.
    const std::vector<Matrix4>& BindPoses() const { return _bindPoses; }

    void SetPositions(std::vector<Vector3> positions);
    void SetNormals(std::vector<Vector3> normals);
    void SetCoordinates(std::vector<Vector2> coordinates);
    void SetColors(std::vector<Color32> colors);
    void SetBoneWeights(std::vector<BoneWeight> weights);
    void SetBindPoses(std::vector<Matrix4> bindPoses);

    int SubMeshCount() const { return static_cast<int>(_subMeshes.size()); }

    const Indices& SubMesh(int index) const;

    // Replaces a sub-mesh, or adds the next one.
    void SetSubMesh(int index, Indices indices);

    // Replaces the content of this mesh by the pieces, each transformed by its placement, in one sub-mesh.
    // The bones of later pieces follow those of earlier ones.
    void Combine(const std::vector<Piece>& pieces);

    // The smallest box around all positions.
    const Engine::Bounds& Bounds() const;

    // Grows with every change.
    unsigned Version() const { return _version; }

    // Grows when any mesh changes whose bounds have been read.
    static unsigned BoundsVersion();

private:
    void MarkChanged();

    std::vector<Vector3> _positions;
    std::vector<Vector3> _normals;
    std::vector<Vector2> _coordinates;
    std::vector<Color32> _colors;
    std::vector<BoneWeight> _boneWeights;
    std::vector<Matrix4> _bindPoses;
    std::vector<Indices> _subMeshes;
    mutable std::optional<Engine::Bounds> _bounds;
    unsigned _version = 1;
};

}
