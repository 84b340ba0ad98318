#pragma once

#include "engine/graphics/Renderer.h"

namespace Engine {

// Poses of a mesh's bones that were computed beforehand, one after another, in the form in which shaders read
// them.
class BakedPoses final : public Object {
public:
    // `matrices` has one matrix for each bone in each pose, as in SkinnedMeshRenderer::Pose.
    BakedPoses(const Mesh& mesh, std::vector<Matrix4> matrices);

    std::size_t BoneCount() const { return _boneCount; }

    int Count() const { return static_cast<int>(_matrices.size() / _boneCount); }

    const std::vector<Matrix4>& Matrices() const { return _matrices; }

    // A box around the mesh in all its poses, in the space of the mesh.
    const Engine::Bounds& Bounds() const { return _bounds; }

private:
    std::size_t _boneCount;
    std::vector<Matrix4> _matrices;
    Engine::Bounds _bounds;
};

// Which of its baked poses a mesh shows.
struct BakedMoment {
    // The number of the pose; 2.25 is a quarter of the way from pose 2 to pose 3.
    float Pose = 0;
    // The previous pose, while it fades out.
    float FormerPose = 0;
    // The share of the previous pose, from 0 to 1.
    float FormerShare = 0;
};

// Draws a mesh in a baked pose. All renderers with the same mesh, poses and material are drawn in one call,
// whatever poses they show.
class BakedMeshRenderer final : public MeshRenderer {
public:
    const Ref<BakedPoses>& Poses() const { return _poses; }

    void SetPoses(Ref<BakedPoses> poses) {
        _poses = std::move(poses);
        MarkBoundsChanged();
    }

    const BakedMoment& Moment() const { return _moment; }

    void SetMoment(const BakedMoment& moment);

    Engine::Bounds Bounds() const override;
    void AddTo(Picture& picture) override;

private:
    Ref<BakedPoses> _poses;
    BakedMoment _moment;
};

}
