#pragma once

#include "engine/graphics/Shell.h"
#include "engine/scene/Layers.h"
#include "engine/values/Math.h"

namespace Engine {

// Options for the camera of the same object, so that nothing hides the player whom it follows: his body can
// shine through scenery, and what would fill the view is left out. Shadows and the pictures of other cameras
// stay as they are.
class ClearView final : public Component {
public:
    // All space is on the upper side of this plane.
    static constexpr Plane NoCut{{0, 0, 0}, 1};

    // Scenery is drawn only on the side to which this plane's normal points, so that the camera can look
    // through a wall. Figures stay whole, and small things that reach through the plane aren't drawn at all.
    Plane _cut = NoCut;

    // Figures and small things that are nearer than this would fill the view, so they are left out.
    float _closest = 0;
    // The layers of the player's own body, which is drawn however near it is.
    LayerMask _ownBody{};
    // Whether the parts of his body that scenery hides shine through it.
    bool _showsHiddenBody = false;

    // In a larger mesh, a thing is all that has its place as texture coordinates: x and z in the space of the
    // mesh, plus this, so that they are beyond the coordinates of any texture.
    static constexpr float BeyondTextures = 1000;

    // A thing that is left out whole.
    struct Gap {
        Vector3 Place;
        // The part of the thing that is still drawn, from 0 to 1, while it fades.
        float Rest = 1;
    };

    // More than these are ignored.
    static constexpr std::size_t MostGaps = 8;

    std::vector<Gap> _gaps;

    // The building that the camera looks into from outside of its rooms; may be none.
    Handle<Shell> _openHouse;

    // The rooms, or the space before a house, that the camera looks into from behind a wall. Each is the
    // placement of a cube whose sides are 1.
    std::vector<Matrix4> _rooms;
    // The colour of the wall, which covers all that is beside these. Alpha is its opacity.
    Color _wall{0.87f, 0.81f, 0.7f, 0};

    bool LeavesOutScenery() const { return _cut != NoCut || !_gaps.empty() || _openHouse; }

    // Leaves out nothing any more, and lets nobody shine through.
    void ShowAll() {
        _cut = NoCut;
        _closest = 0;
        _ownBody = {};
        _showsHiddenBody = false;
        _gaps.clear();
        _openHouse = nullptr;
        _rooms.clear();
    }

    // Lets the things at these places fade, and those that are no longer among them come back.
    void LeaveOut(std::span<const Vector3> places, float seconds) {
        // Things come back later, so that they don't blink while the player runs past them.
        constexpr float SecondsToFade = 0.3f;
        constexpr float SecondsToReturn = 0.45f;
        for (const Vector3& place : places) {
            if (std::ranges::find(_gaps, place, &Gap::Place) == _gaps.end() && _gaps.size() < MostGaps)
                _gaps.push_back({place});
        }
        for (Gap& gap : _gaps) {
            const bool isLeftOut = std::ranges::find(places, gap.Place) != places.end();
            gap.Rest = isLeftOut ? std::max(gap.Rest - seconds / SecondsToFade, 0.0f)
                                 : std::min(gap.Rest + seconds / SecondsToReturn, 1.0f);
        }
        std::erase_if(_gaps, [](const Gap& gap) { return gap.Rest == 1; });
    }

    // The part of the thing at this place that is drawn, from 0 to 1.
    float RestOf(const Vector3& place) const {
        constexpr float Tolerance = 0.01f;
        const auto gap = std::ranges::find_if(
            _gaps, [&](const Gap& one) { return Distance(one.Place, place) < Tolerance; });
        return gap == _gaps.end() ? 1 : gap->Rest;
    }

    // The same for what a renderer or a collider belongs to. A thing may stand on another one, or in a house.
    float RestOf(const Component& part) const {
        if (!LeavesOutScenery())
            return 1;
        const Handle<Shell> house = part.GetInParents<Shell>();
        if (house && house->_ground.Get() == &part)
            return 1;
        if (house && house == _openHouse && house->IsLookedThrough(part, Transform().Position()))
            return 0;
        float rest = house && !part.GetInParents<AroundShell>() ? RestOf(house->Place()) : 1;
        Handle<StandingThing> nearest;
        for (const SceneNode* node = &part.Node(); node; node = node->Parent()) {
            if (const auto thing = node->Get<StandingThing>()) {
                rest = std::min(rest, RestOf(thing->Place()));
                nearest = nearest ? nearest : thing;
            }
        }
        // A thing with a mesh of its own, like a door, is never cut: it is drawn whole or not at all.
        const bool isBehindCut = nearest && _cut.DistanceTo(nearest->Place()) < 0;
        return isBehindCut && part.GetInChildren<Renderer>() ? 0 : rest;
    }
};

// Marks a figure's hand: what is drawn below its object belongs to the figure, and is neither scenery nor a
// small thing. The object has the layer of the figure's body.
class CarryingHand final : public Component {};

}
