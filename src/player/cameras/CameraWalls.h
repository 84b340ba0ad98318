#pragma once

#include "engine/cameras/CameraLimit.h"
#include "engine/cameras/Shell.h"
#include "engine/graphics/ClearView.h"
#include "physics/Physics.h"

#include <limits>
#include <optional>

namespace Quenlow::Zimbary::Gameplay::CameraSystem {

// Keeps the view of a player free. Trees, houses and other things that stand alone fade where they would hide
// him. In a house, his camera stays in the room: it comes closer quickly and goes back gradually, and swings
// around him to where one sees only the room. Where the room is too small for that, the camera looks through
// the wall. His body is hidden while the camera is so close that it would fill the view.
class CameraWalls final : public Engine::CameraLimit {
public:
    // The layers of walls.
    Engine::LayerMask _layers;
    // The layers of what never keeps the camera away, like the leaves of trees.
    Engine::LayerMask _leaves{};
    // The layers of furniture. In a house, it keeps a camera away that looks up from below.
    Engine::LayerMask _furniture{};
    // The layers of the triggers that fill rooms.
    Engine::LayerMask _rooms{};
    // The layers of slim things. They don't keep the camera away, but it leaves them out where they would
    // fill the view.
    Engine::LayerMask _posts{};
    // The layers of the player's own body.
    Engine::LayerMask _body;
    // The distance at which the camera stays even if a wall is nearer.
    float _nearest = 0;
    // How far the camera may swing around the player where a wall is nearer than that, in degrees.
    float _mostSwing = 0;
    // Nothing is in the way that is nearer to the target than this, where the player's vehicle is.
    float _ignored = 0;
    // The space behind the target that stays visible, whatever is in it.
    float _behindTarget = 0.3f;

    Engine::Vector3 Limit(
        const Engine::Vector3& position, const Engine::Vector3& target, float seconds) override;

    void OnDisabled() override;

private:
    // The place of the thing that a collider belongs to, if the camera leaves it out rather than coming
    // closer. The house that the player is in is no such thing.
    std::optional<Engine::Vector3> PlaceOfThing(const Engine::Collider& collider) const;
    void FindHouse(const Engine::Vector3& target);
    // Finds the colliders that keep the camera away on this way.
    Engine::CastFilter Walls(const Engine::Ray& way) const;
    // The first wall on the way from the player to the camera, with the distance up to which the camera
    // has so much space around it.
    std::optional<Engine::RaycastHit> FindWall(const Engine::Ray& way, float length, float clearance) const;
    // Finds how far the camera has to swing so that one sees the player's room, and not the outside beside
    // it. Returns whether there is such a place.
    bool ChooseSwing(const Engine::Ray& way, float distance);
    // On how many sides of the picture one sees the outside beside the room.
    int CountSidesOutside(const Engine::Ray& way, float swing, float distance) const;

    // Leaves out whatever hides the player or fills the view. The camera is on its way to the distance
    // `goal`.
    void ClearWay(Engine::Camera& camera, const Engine::Ray& way, float goal, float seconds);
    void ShowBody(Engine::Camera& camera, bool isShown) const;
    // Collects the walls and furniture that stand between the player and a camera behind them.
    void FindPartitions(const Engine::Ray& way);
    // Collects the things before the player that look large to the camera.
    void FindThingsInTheWay(const Engine::Ray& way);
    // Collects the slim things and trees that are beside the camera.
    void FindThingsAround(const Engine::Ray& way, const Engine::ClearView& view);
    // Makes this shell, or none, the one that the camera looks through.
    void Hide(const Engine::Handle<Engine::Shell>& shell);

    // A value that follows its goal like a damped spring: it neither starts nor stops with a jerk.
    struct Damped {
        float Value;
        float Speed = 0;

        // The smaller the time, the closer the value follows.
        void Approach(float goal, float time, float seconds);
    };

    // The distance between the camera and the target; unlimited at first.
    Damped _distance{std::numeric_limits<float>::max()};
    // How far the camera has swung around the target, in degrees.
    Damped _swing{0};
    float _swingGoal = 0;
    // The places of the things that the camera leaves out.
    std::vector<Engine::Vector3> _things;
    // The house that the player is in, if any.
    Engine::Handle<Engine::Shell> _house;
    // The shell that the camera looks through.
    Engine::Handle<Engine::Shell> _shell;
};

}
