#pragma once

#include "engine/cameras/CameraLimit.h"
#include "engine/graphics/ClearView.h"
#include "physics/Physics.h"

#include <limits>
#include <optional>

namespace Quenlow::Zimbary::Gameplay::CameraSystem {

// Keeps the view of a player free. Trees, houses and other things that stand alone fade where they would hide
// him. In a house, his camera comes closer quickly and goes back gradually to stay in the room. Where the
// room is too small for that, the camera looks through the wall, and covers all that is beside the room with
// it. The same holds on the porch of a house.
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
    // Nothing is in the way that is nearer to the target than this, where the player's vehicle is.
    float _ignored = 0;
    // The space behind the target that stays visible, whatever is in it.
    float _behindTarget = 0.3f;

    Engine::Vector3 Limit(
        const Engine::Vector3& position, const Engine::Vector3& target, float seconds) override;

    void OnDisabled() override;

private:
    // The place of the thing that a collider belongs to, if the camera leaves it out rather than coming
    // closer. The house that the player is in, or on whose porch or deck, is no such thing.
    std::optional<Engine::Vector3> PlaceOfThing(const Engine::Collider& collider) const;
    // Finds the air of the house that this place is in, if any.
    Engine::Handle<Engine::Collider> FindAir(const Engine::Vector3& place) const;
    // Finds the house whose porch or deck this place is on, if any.
    Engine::Handle<Engine::Shell> FindPorch(const Engine::Vector3& place) const;
    // Finds the colliders that keep the camera away on this way.
    Engine::CastFilter Walls(const Engine::Ray& way) const;
    // The first wall on the way from the player to the camera, with the distance up to which the camera
    // has so much space around it.
    std::optional<Engine::RaycastHit> FindWall(const Engine::Ray& way, float length, float clearance) const;
    // How far the camera may go on this way without leaving the rooms of his house through an open door.
    float FindEndOfRooms(const Engine::Ray& way, float length) const;

    // The way from the target to a camera that goes lower where a ceiling would keep it close.
    Engine::Ray LowerAtCeiling(const Engine::Ray& way, float length, float seconds);
    // How far a camera behind a wall should move to the right, so that it sees more of the room than of the
    // wall. `depth` is its distance to the wall.
    float ChooseOffset(
        const Engine::Ray& way, float depth, const std::optional<Engine::RaycastHit>& wall) const;
    // Leaves out whatever hides the player or fills the view. The camera is on its way to the distance
    // `goal`.
    void ClearWay(Engine::Camera& camera, const Engine::Ray& way, float goal, float seconds);
    // The wall that the camera looks through covers all that is beside the rooms, or beside the space before
    // the porch.
    void SurroundRooms(Engine::ClearView& view, const Engine::Ray& way, float seconds) const;
    // The plane behind which scenery is left out, so that one sees the player and where he is. `wall` is the
    // first one on the way to the camera.
    Engine::Plane FindCut(
        const Engine::Ray& way, const std::optional<Engine::RaycastHit>& wall, bool isBehindWall) const;
    // Whether a collider belongs to a thing in a house, like a wall between two rooms. The camera leaves it
    // out whole.
    bool IsPartition(const Engine::Collider& part) const;
    bool IsOpenDoor(const Engine::Collider& part) const;
    // Collects the walls and furniture that stand between the player and a camera behind them.
    void FindPartitions(const Engine::Vector3& target);
    // Collects the things before the player that look large to the camera.
    void FindThingsInTheWay(const Engine::Ray& way, const Engine::ClearView& view);
    // Collects the slim things and trees that are beside the camera.
    void FindThingsAround(const Engine::Ray& way);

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
    // The places of the things that the camera leaves out.
    std::vector<Engine::Vector3> _things;
    // The house that the player is in, if any, and one of the boxes of air that fill its rooms.
    Engine::Handle<Engine::Shell> _house;
    Engine::Handle<Engine::Collider> _air;
    // Whether the camera is in that house, or behind its wall.
    bool _isIndoors = false;
    // That house, or the one on whose porch or deck he is, if any.
    Engine::Handle<Engine::Shell> _shelter;
};

}
