#pragma once

#include "engine/graphics/ClearView.h"
#include "physics/Physics.h"

#include <optional>

namespace Quenlow::Zimbary::Gameplay::CameraSystem {

// Finds the colliders on these layers that are parts of this house, or of any.
Engine::CastFilter PartsOf(const Engine::Handle<Engine::Shell>& house, Engine::LayerMask layers);

// What the camera of a player leaves out of its picture, so that one sees him and where he is. Trees, houses
// and other things that stand alone fade where they would hide him or fill the view. A camera that is behind
// the wall of his room looks through it, and covers all that is beside the room with it. The same holds on
// the porch of a house.
class LeftOut {
public:
    // The layers of walls.
    Engine::LayerMask _walls;
    // The layers of the outlines of things.
    Engine::LayerMask _outlines{};
    // The layers of the triggers that fill rooms.
    Engine::LayerMask _rooms{};
    // The layers of the player's own body.
    Engine::LayerMask _body;
    // Nothing is in the way that is nearer to the player's head than this, where his vehicle is.
    float _ignored = 0;

    // Finds the house that the player is in, or on whose porch, if his head is here.
    void FindHouse(const Engine::Vector3& head);

    // The house that the player is in, if any.
    const Engine::Handle<Engine::Shell>& House() const { return _house; }

    // That house, or the one on whose porch or deck he is, if any.
    const Engine::Handle<Engine::Shell>& Shelter() const { return _shelter; }

    // Whether the camera is in that house, or behind its wall.
    bool IsIndoors() const { return _house && _isIndoors; }

    // Finds the air of the house that this place is in, if any.
    Engine::Handle<Engine::Collider> FindAir(const Engine::Vector3& place) const;
    // Whether a collider keeps the camera away, since it is never left out whole.
    bool Stays(const Engine::Collider& collider) const;

    // Updates the picture of a camera that looks at the player's head. `wall` is the first one that the
    // camera will be behind.
    void Update(Engine::ClearView& view, const Engine::Vector3& head, const Engine::Vector3& eye,
        const std::optional<Engine::RaycastHit>& wall, float seconds);

private:
    // The way from the player's head to the camera.
    struct Sight : Engine::Ray {
        float Length;
    };

    // The place of the thing that is left out if a collider hides the player; none if it always stays.
    std::optional<Engine::Vector3> PlaceOfThing(const Engine::Collider& collider) const;
    // Finds the house whose porch or deck this place is on, if any.
    Engine::Handle<Engine::Shell> FindPorch(const Engine::Vector3& place) const;
    // The plane behind which scenery is left out.
    Engine::Plane FindCut(
        const Sight& sight, const std::optional<Engine::RaycastHit>& wall, bool isBehindWall) const;
    // The wall that the camera looks through covers all that is beside the rooms, or beside the space before
    // the porch.
    void SurroundRooms(Engine::ClearView& view, const Sight& sight, float seconds) const;
    // Collects the things between the player and the camera that hide him.
    void FindThingsInTheWay(const Sight& sight, const Engine::ClearView& view);
    // Collects the open door right beside the player: not even a half of it covers his head.
    void FindOpenDoor(const Sight& sight);
    // Collects the things that are beside the camera, but no houses.
    void FindThingsAround(const Sight& sight);

    // The places of the things that the camera leaves out.
    std::vector<Engine::Vector3> _things;
    Engine::Handle<Engine::Shell> _house;
    // One of the boxes of air that fill its rooms.
    Engine::Handle<Engine::Collider> _air;
    Engine::Handle<Engine::Shell> _shelter;
    bool _isIndoors = false;
};

}
