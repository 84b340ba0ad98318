#pragma once

#include "animation/AnimationClip.h"
#include "engine/scene/SceneNode.h"

#include <vector>

namespace Engine {

class Animator;

// The objects that move as one figure: its bones, or the wings of a door. An object below this one becomes a
// bone when a clip, a constraint or a spring first names it. From then on each frame begins with it at rest,
// and clips, then constraints, then springs, then late callbacks move it from there. So whoever wants it to
// stay elsewhere sets its rest.
//
// Bones are objects like others: things hang on them, and they may come, go and come again at any time.
class Skeleton final : public Component {
public:
    // Where something is within its parent.
    struct Place {
        Vector3 Position{0};
        Quaternion Rotation{1, 0, 0, 0};
        Vector3 Scale{1};
    };

    // The number of the bone of this name: the same for as long as the skeleton lives, whether there is such
    // an object or not.
    int IndexOf(std::string_view name);

    int IndexOf(const Engine::Transform& bone) { return IndexOf(bone.Name()); }

    int BoneCount() const { return static_cast<int>(_bones.size()); }

    // None while there is no such object.
    Handle<Engine::Transform> Bone(int index) const;

    Handle<Engine::Transform> Bone(std::string_view name) { return Bone(IndexOf(name)); }

    // Where the bone is when nothing moves it: at first, where it was when it became one.
    const Place& Rest(int index) const;
    void SetRest(int index, const Place& place);

    // Shows a moment of a clip at once, without an animator: for whoever bakes or measures it.
    void Show(const AnimationClip& clip, float time);

    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend class Animator;

    struct BoneSlot {
        std::string Name;
        Handle<Engine::Transform> Object;
        Place Rest;
    };

    std::vector<BoneSlot> _bones;
};

}
