#pragma once

#include "engine/cameras/CameraLimit.h"
#include "engine/cameras/Shell.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Layers.h"

#include <limits>
#include <optional>

namespace Quenlow::Zimbary::Gameplay::CameraSystem {

// Keeps its object's camera on the player's side of walls, so that the camera follows him into rooms. The
// camera moves closer at once and moves back gradually. Where the room is too small for that, the camera
// looks through what lies between it and the player. The player's body is hidden while the camera is so close
// that the body would fill the view.
class CameraWalls final : public Engine::CameraLimit {
public:
    // The layers of walls.
    Engine::LayerMask _layers;
    // The layers of slim things. They don't keep the camera away, but it leaves them out where they would
    // fill the view.
    Engine::LayerMask _posts{};
    // The layers of the player's own body.
    Engine::LayerMask _body;
    // The distance at which the camera stays even if a wall is nearer.
    float _nearest = 0;
    // Nothing is in the way that is nearer to the target than this, where the player's vehicle is.
    float _ignored = 0;
    // The space behind the target that stays visible, whatever is in it.
    float _behindTarget = 0.3f;

    Engine::Vector3 Limit(
        const Engine::Vector3& position, const Engine::Vector3& target, float seconds) override;

    void OnDisabled() override;

private:
    // The first wall on the way from the player to the camera, with the distance up to which the camera
    // keeps clear of it.
    std::optional<Engine::RaycastHit> FindWall(const Engine::Ray& way, float length) const;
    void ShowBody(bool isShown) const;
    // Draws no other figures that are nearer to the camera than this.
    void LeaveOutFigures(float closest) const;
    // Leaves out what lies on the way to the camera, which has this length: things that stand alone whole,
    // other scenery up to the distance `cut` from the camera. Returns the shell that lies there, if any.
    Engine::Handle<Engine::Shell> LookThrough(const Engine::Ray& way, float length, float cut) const;
    // Leaves out the slim things that would fill the view, and those of which the camera would draw only a
    // part while it looks through something. The player is at this distance.
    void LeaveOutNearThings(const Engine::Ray& view, float length) const;
    // Ends the effect of these functions.
    void ShowScenery() const;
    // Makes this shell, or none, the one that the camera looks through.
    void Hide(const Engine::Handle<Engine::Shell>& shell);

    // The distance from the target up to which nothing is in the way; unlimited at first. It grows gradually.
    float _free = std::numeric_limits<float>::max();
    // The shell that the camera looks through.
    Engine::Handle<Engine::Shell> _shell;
};

}
