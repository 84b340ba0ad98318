#pragma once

#include "engine/scene/SceneNode.h"

#include <vector>

namespace Engine {

// Makes a bone and all bones below it swing after the figure's movement, as hair and plumes do. The result is
// the same at any frame rate.
class SpringBones final : public Component {
public:
    const Handle<Engine::Transform>& Root() const { return _root; }

    void SetRoot(Handle<Engine::Transform> root);

    // Keeps these bones rigid, together with all below them. Empty handles are ignored.
    void SetExclusions(std::vector<Handle<Engine::Transform>> bones);

    // In oscillations a second.
    float Frequency() const { return _frequency; }

    void SetFrequency(float frequency) { _frequency = std::max(frequency, 0.01f); }

    // 0 never stops swinging; 1 returns without any oscillation.
    float Damping() const { return _damping; }

    void SetDamping(float damping) { _damping = Clamp01(damping); }

    // A constant acceleration that pulls at the bones, in units per second squared.
    const Vector3& Gravity() const { return _gravity; }

    void SetGravity(const Vector3& gravity) { _gravity = gravity; }

    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend class FigureLoop;

    // A bone and the point at its end, which swings. Positions are in the world.
    struct Spring {
        Engine::Transform* Bone;
        // In the space of the bone.
        Vector3 Tip;
        // Where the point would be at rest.
        Vector3 Goal{0};
        // Where the point actually is.
        Vector3 Position{0};
        Vector3 Velocity{0};
    };

    void Advance(float seconds);
    void FindBones();
    void AddBone(const SceneNode& node);
    void MoveSpring(Spring& spring, const Vector3& goal, float seconds) const;

    Handle<Engine::Transform> _root;
    std::vector<Handle<Engine::Transform>> _exclusions;
    float _frequency = 2;
    float _damping = 0.25f;
    Vector3 _gravity{0};
    std::vector<Spring> _springs;
    std::optional<unsigned> _treeVersion;
    // Whether the springs have valid positions from the last frame.
    bool _hasPositions = false;
};

}
