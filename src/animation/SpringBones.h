#pragma once

#include "engine/scene/SceneNode.h"

#include <vector>

namespace Engine {

// Lets a bone and all below it swing after what moves them, as hair and plumes do.
class SpringBones final : public Component {
public:
    const Handle<Engine::Transform>& Root() const { return _root; }

    void SetRoot(Handle<Engine::Transform> root) { _root = std::move(root); }

    // Bones that stay rigid, with all below them. Empty entries count for nothing.
    const std::vector<Handle<Engine::Transform>>& Exclusions() const { return _exclusions; }

    void SetExclusions(std::vector<Handle<Engine::Transform>> bones) { _exclusions = std::move(bones); }

    // How strongly the bones go back to where they belong, how soon they calm down, both from 0 to 1, and
    // what pulls at them, in units per second squared.
    float Stiffness() const { return _stiffness; }

    void SetStiffness(float stiffness) { _stiffness = Clamp01(stiffness); }

    float Damping() const { return _damping; }

    void SetDamping(float damping) { _damping = Clamp01(damping); }

    const Vector3& Gravity() const { return _gravity; }

    void SetGravity(const Vector3& gravity) { _gravity = gravity; }

    // Takes over another root, other exclusions, or bones that have come or gone below.
    void UpdateParameters();

    void OnEnabled() override;
    void OnDisabled() override;

private:
    Handle<Engine::Transform> _root;
    std::vector<Handle<Engine::Transform>> _exclusions;
    float _stiffness = 0.3f;
    float _damping = 0.2f;
    Vector3 _gravity{0};
};

}
