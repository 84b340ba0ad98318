#pragma once

#include "engine/scene/SceneNode.h"

#include <vector>

namespace Engine {

// Lets a bone and all below it swing after what moves them, as hair and plumes do, alike at any frame rate.
class SpringBones final : public Component {
public:
    const Handle<Engine::Transform>& Root() const { return _root; }

    void SetRoot(Handle<Engine::Transform> root);

    // Bones that stay rigid, with all below them. Empty entries count for nothing.
    const std::vector<Handle<Engine::Transform>>& Exclusions() const { return _exclusions; }

    void SetExclusions(std::vector<Handle<Engine::Transform>> bones);

    // How often they swing to and fro in a second.
    float Frequency() const { return _frequency; }

    void SetFrequency(float frequency) { _frequency = std::max(frequency, 0.01f); }

    // How soon they calm down: at 0 never, at 1 they come back without swinging.
    float Damping() const { return _damping; }

    void SetDamping(float damping) { _damping = Clamp01(damping); }

    // What pulls at them, in units per second squared.
    const Vector3& Gravity() const { return _gravity; }

    void SetGravity(const Vector3& gravity) { _gravity = gravity; }

    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend class FigureLoop;

    // A bone with the point at its end, which swings, in the world.
    struct Spring {
        Engine::Transform* Bone;
        // Within the bone.
        Vector3 Tip;
        // Where the point would be at rest, where it is, and how fast.
        Vector3 Goal{0};
        Vector3 Place{0};
        Vector3 Velocity{0};
    };

    void Swing(float seconds);
    void FindBones();
    void AddBone(const SceneNode& node);
    void Move(Spring& spring, const Vector3& goal, float seconds) const;

    Handle<Engine::Transform> _root;
    std::vector<Handle<Engine::Transform>> _exclusions;
    float _frequency = 2;
    float _damping = 0.25f;
    Vector3 _gravity{0};
    std::vector<Spring> _springs;
    std::optional<unsigned> _tree;
    // Whether the springs are where they were a frame ago.
    bool _isSwinging = false;
};

}
