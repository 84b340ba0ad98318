#pragma once

#include "animation/AnimationClip.h"
#include "engine/graphics/BakedPoses.h"

namespace Engine {

// A figure whose clips were converted to arrays of poses beforehand, so that many instances are drawn almost
// as fast as one. It has no bone objects; objects that are attached to it name the bone that they follow.
class BakedFigure final : public DataAsset {
public:
    static constexpr float PosesPerSecond = 30;

    struct Animation {
        std::string Name;
        // In seconds.
        float Length;
        bool IsLooping;
        std::vector<AnimationClip::Event> Events;
        // The index of the animation's first pose.
        float FirstPose;
        // The index of the animation's last pose.
        float LastPose;
        // The factor of the authored playback speed.
        float PlaybackSpeed = 1;

        // The pose at this time, as an index; a fraction lies between two poses.
        float PoseAt(double seconds) const;
    };

    // Bakes a figure, which may be a template, with these clips in this order.
    void Bake(SceneNode& figure, const std::vector<Ref<AnimationClip>>& clips);

    std::vector<Animation>& Animations() { return _animations; }

    const std::vector<Animation>& Animations() const { return _animations; }

    const Ref<Mesh>& Shape() const { return _mesh; }

    const std::vector<Ref<Material>>& Materials() const { return _materials; }

    const Ref<BakedPoses>& Poses() const { return _poses; }

    // The index of a bone, or -1 if no part of the mesh follows it.
    int BoneIndex(std::string_view name) const;

    // The matrix of a bone in a pose, relative to the figure.
    Matrix4 BoneMatrix(int bone, float pose) const;

private:
    Ref<Mesh> _mesh;
    std::vector<Ref<Material>> _materials;
    std::vector<std::string> _bones;
    std::vector<Animation> _animations;
    Ref<BakedPoses> _poses;
};

}
