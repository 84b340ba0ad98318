#pragma once

#include "animation/AnimationClip.h"
#include "engine/graphics/BakedPoses.h"

namespace Engine {

// A figure whose clips have been worked out beforehand, so that a crowd of it costs hardly more than one. It
// has no bones any more: what hangs on it names the bone that it follows.
class BakedFigure final : public DataAsset {
public:
    static constexpr float PosesPerSecond = 30;

    struct Animation {
        std::string Name;
        // In seconds.
        float Length;
        bool IsLooping;
        std::vector<AnimationClip::Event> Events;
        // Where its first and last poses are.
        float FirstPose;
        float LastPose;
        // How much faster than authored it plays.
        float PlaybackSpeed = 1;

        // The pose that is nearest to a moment, which may lie between two.
        float PoseAt(double seconds) const;
    };

    // Makes this the picture of a figure, which may be a template, and of its clips in this order.
    void Bake(SceneNode& figure, const std::vector<Ref<AnimationClip>>& clips);

    std::vector<Animation>& Animations() { return _animations; }

    const std::vector<Animation>& Animations() const { return _animations; }

    const Ref<Mesh>& Shape() const { return _mesh; }

    const std::vector<Ref<Material>>& Materials() const { return _materials; }

    const Ref<BakedPoses>& Poses() const { return _poses; }

    // The bone's number, or -1 if it moves nothing of the mesh.
    int BoneIndex(std::string_view name) const;

    // Where a bone is in a pose.
    Matrix4 PlaceOf(int bone, float pose) const;

private:
    Ref<Mesh> _mesh;
    std::vector<Ref<Material>> _materials;
    std::vector<std::string> _bones;
    std::vector<Animation> _animations;
    Ref<BakedPoses> _poses;
};

}
