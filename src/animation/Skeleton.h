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

    int BoneCount() const { return static_cast<int>(_bones.size()); }

    // None while there is no such object.
    Handle<Engine::Transform> BoneAt(int index);

    // Where the bone is when nothing moves it: at first, where it was when it became one.
    const Place& Rest(int index) const;
    void SetRest(int index, const Place& place);

    // Shows a moment of a clip at once, without an animator: for whoever bakes or measures it.
    void Show(const AnimationClip& clip, float time);

    // --- For animators, constraints and springs ---

    // The nearest one above an object. Where there is none, the object's parent gets one.
    static Skeleton& Above(const Engine::Transform& object);

    // Makes this very object a bone, whatever others are called like it. Gives whether the bones have been
    // put to their places in this frame: a figure that nobody sees may have been left as it was.
    bool Include(Engine::Transform& object);

    // How far each bone is to be from its rest.
    std::vector<BonePose>& Poses();

    // Puts the bones there.
    void Apply();

    // Grows when bones come or go.
    unsigned Version();

    // Goes on by a frame, with its animator if it has one.
    void Advance(float seconds);

    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend class Animator;

    struct Bone {
        std::string Name;
        // Whether another object of this name takes its place when it has gone.
        bool IsNamed = false;
        Handle<Engine::Transform> Object;
    };

    // Finds out which objects have come and gone.
    void Refresh();
    void Put(std::size_t index, Engine::Transform* object);

    std::vector<Bone> _bones;
    // For each bone, in arrays of their own for the pass over all in each frame. Null while there is no
    // object.
    std::vector<Engine::Transform*> _objects;
    std::vector<Place> _rests;
    std::vector<BonePose> _poses;
    Handle<Animator> _animator;
    unsigned _tree = 0;
    unsigned _version = 1;
    bool _isPosed = true;
};

}
