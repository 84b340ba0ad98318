#pragma once

#include "engine/graphics/Renderer.h"

namespace Engine {

// Poses of a mesh's bones, one after another, that were worked out beforehand and lie ready for the shader.
class BakedPoses final : public Object {
public:
    // For each pose as many matrices as the mesh has bones, as SkinnedMeshRenderer::Pose has them.
    BakedPoses(const Mesh& mesh, std::vector<Matrix4> matrices);

    std::size_t BoneCount() const { return _boneCount; }

    int Count() const { return static_cast<int>(_matrices.size() / _boneCount); }

    const std::vector<Matrix4>& Matrices() const { return _matrices; }

    // A box that holds the mesh in every pose.
    const Engine::Bounds& Bounds() const { return _bounds; }

private:
    std::size_t _boneCount;
    std::vector<Matrix4> _matrices;
    Engine::Bounds _bounds;
};

// What a mesh with baked poses looks like at a moment.
struct BakedMoment {
    // 2.25 lies a quarter of the way from pose 2 to pose 3.
    float Pose = 0;
    // Another pose that is still to be seen, and how much of it, up to 1.
    float FormerPose = 0;
    float FormerShare = 0;
};

// Draws a mesh in a baked pose. All that show the same mesh in the same material are drawn at once, whatever
// each of them does.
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
