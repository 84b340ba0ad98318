/*
 * Computes one box that covers a mesh in all its baked poses, so that a renderer can give its
 * bounds without looking at the current moment. The box comes from one smaller box per bone, moved
 * by each of that bone's matrices. The renderer then attaches the poses and its moment to the
 * items that MeshRenderer adds to the picture.
 */
#include "engine/graphics/BakedPoses.h"

#include "engine/core/Error.h"

namespace Engine {

namespace {

// For each bone, a box around the vertices that it moves, or none.
std::vector<std::optional<Bounds>> BoxesOfBones(const Mesh& mesh) {
    std::vector<std::optional<Bounds>> boxes(mesh.BindPoses().size());
    for (std::size_t vertex = 0; vertex < mesh.BoneWeights().size(); ++vertex) {
        const BoneWeight& weight = mesh.BoneWeights()[vertex];
        for (std::size_t i = 0; i < weight.Bones.size(); ++i) {
            // A bone without weight does not move the vertex and would only get too large a box.
            if (weight.Weights[i] <= 0)
                continue;
            const Vector3& position = mesh.Positions()[vertex];
            std::optional<Bounds>& box = boxes.at(weight.Bones[i]);
            // Starting at the first vertex keeps the origin out of the box.
            if (!box)
                box = Bounds{position, Vector3()};
            box->Include(position);
        }
    }
    return boxes;
}

}

BakedPoses::BakedPoses(const Mesh& mesh, std::vector<Matrix4> matrices)
    : _boneCount(mesh.BindPoses().size())
    , _matrices(std::move(matrices))
    , _bounds(mesh.Bounds()) {
    // The test for 0 bones comes first because the remainder divides by that number. With 20
    // bones, 60 matrices make 3 poses, and 50 are refused.
    if (_boneCount == 0 || _matrices.empty() || _matrices.size() % _boneCount != 0)
        throw ArgumentError("Each baked pose needs a matrix for every bone of the mesh.");
    const std::vector<std::optional<Engine::Bounds>> boxes = BoxesOfBones(mesh);
    for (std::size_t i = 0; i < _matrices.size(); ++i) {
        // Matrices lie pose after pose: with 20 bones, matrix 45 moves bone 5 in pose 2. Bones
        // that move no vertex have no box and add nothing.
        if (const std::optional<Engine::Bounds>& box = boxes[i % _boneCount])
            _bounds.Include(box->Transformed(_matrices[i]));
    }
}

void BakedMeshRenderer::SetMoment(const BakedMoment& moment) {
    // Without poses the limit is 0, so the poses must be set before the moment. With 4 poses, 3.7
    // becomes 3.
    const auto last = static_cast<float>(_poses ? _poses->Count() - 1 : 0);
    _moment = {std::clamp(moment.Pose, 0.0f, last), std::clamp(moment.FormerPose, 0.0f, last),
        Clamp01(moment.FormerShare)};
}

Bounds BakedMeshRenderer::Bounds() const {
    return _poses ? _poses->Bounds().Transformed(Transform().WorldMatrix()) : MeshRenderer::Bounds();
}

void BakedMeshRenderer::AddTo(Picture& picture) {
    // Items before this index were added by others and must keep their own poses.
    const std::size_t first = picture.Meshes.size();
    MeshRenderer::AddTo(picture);
    for (Picture::MeshItem& item : std::span(picture.Meshes).subspan(first)) {
        item.Poses = _poses.Get();
        item.Moment = {_moment.Pose, _moment.FormerPose, _moment.FormerShare};
    }
}

}
