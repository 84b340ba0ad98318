#pragma once

#include "animation/AnimationClip.h"
#include "engine/scene/SceneNode.h"

#include <vector>

namespace Engine {

class Animator;

// The objects that move as one figure: its bones, or the wings of a door. An object below this one becomes a
// bone when a clip, a constraint or a spring first names it. From then on it starts each frame at its rest
// pose; clips, constraints, springs and late callbacks move it from there, in this order. To place a bone
// permanently, set its rest pose.
//
// Bones are ordinary objects: others may be attached to them, and they may be removed and added again at any
// time.
class Skeleton final : public Component {
public:
    // The placement of an object within its parent.
    struct Place {
        Vector3 Position{0};
        Quaternion Rotation{1, 0, 0, 0};
        Vector3 Scale{1};
    };

    // The index of the bone of this name. It never changes, and exists even if there is no such object.
    int IndexOf(std::string_view name);

    int BoneCount() const { return static_cast<int>(_bones.size()); }

    // None while there is no such object.
    Handle<Engine::Transform> BoneAt(int index);

    // The placement when nothing moves the bone. Initially the one that it had when it became a bone.
    const Place& Rest(int index) const;
    void SetRest(int index, const Place& place);

    // Shows one time of a clip at once, without an animator, for example to bake or measure the pose.
    void Show(const AnimationClip& clip, float time);

    // --- For animators, constraints and springs ---

    // The nearest skeleton above an object. If there is none, the object's parent gets one.
    static Skeleton& GetOrAddAbove(const Engine::Transform& object);

    // Makes exactly this object a bone, whatever other objects have its name. Returns whether the bones have
    // been posed in this frame; a figure that no camera sees may not have been.
    bool Include(Engine::Transform& object);

    // The pose of each bone relative to its rest pose.
    std::vector<BonePose>& Poses();

    // Moves the bones to their poses.
    void Apply();

    // Increases when bones are added or removed.
    unsigned Version();

    // Advances the animator by this time, if there is one, and poses the bones.
    void Advance(float seconds);

    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend class Animator;

    struct Bone {
        std::string Name;
        // Whether another object of this name replaces the object once it is removed.
        bool IsNamed = false;
        Handle<Engine::Transform> Object;
    };

    // Updates the bones after objects have been added or removed.
    void UpdateBones();
    void SetObject(std::size_t index, Engine::Transform* object);

    std::vector<Bone> _bones;
    // Parallel arrays with an entry for each bone, for fast iteration in each frame. An object is null while
    // it does not exist.
    std::vector<Engine::Transform*> _objects;
    std::vector<Place> _rests;
    std::vector<BonePose> _poses;
    Handle<Animator> _animator;
    unsigned _treeVersion = 0;
    unsigned _version = 1;
    bool _isPosed = true;
};

}
