#pragma once

#include "engine/cameras/CameraLimit.h"
#include "player/cameras/LeftOut.h"

#include <limits>

namespace Quenlow::Zimbary::Gameplay::CameraSystem {

// Keeps the camera of a player where it sees him. In a house, it comes closer quickly and goes back gradually
// to stay in the room. Where the room is too small for that, it goes behind the wall. What it sees through is
// left out of its picture.
class CameraWalls final : public Engine::CameraLimit {
public:
    LeftOut _leftOut;
    // The layers of furniture. In a house, it keeps a camera away that looks up from below.
    Engine::LayerMask _furniture{};
    // The distance at which the camera stays even if a wall is nearer.
    float _nearest = 0;

    Engine::Vector3 Limit(
        const Engine::Vector3& position, const Engine::Vector3& target, float seconds) override;

    void OnDisabled() override;

private:
    // Finds the colliders that keep the camera away on this way.
    Engine::CastFilter Walls(const Engine::Ray& way) const;
    // The first wall on the way from the player to the camera. Its distance is how far a camera can go that
    // needs so much space.
    std::optional<Engine::RaycastHit> FindWall(const Engine::Ray& way, float length, float clearance) const;
    // How far the camera may go on this way without leaving the rooms of his house through an open door.
    float FindEndOfRooms(const Engine::Ray& way, float length) const;
    // The way from the target to a camera that goes lower where a ceiling would keep it close.
    Engine::Ray LowerAtCeiling(const Engine::Ray& way, float length, float seconds);
    // How far a camera behind a wall should move to the right, so that it sees more of the room than of the
    // wall. `depth` is its distance to the wall.
    float ChooseOffset(
        const Engine::Ray& way, float depth, const std::optional<Engine::RaycastHit>& wall) const;

    // A value that follows its goal like a damped spring: it neither starts nor stops with a jerk.
    struct Damped {
        float Value;
        float Speed = 0;

        // The smaller the time, the closer the value follows.
        void Approach(float goal, float time, float seconds);
    };

    // The distance between the camera and the target; unlimited at first.
    Damped _distance{std::numeric_limits<float>::max()};
    // How far the camera has moved to its right.
    Damped _offset{0};
    // The angle by which the camera has gone down around the target, in degrees.
    Damped _lowering{0};
    // Where the camera is.
    Engine::Vector3 _place;
};

}
