#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Layers.h"
#include "engine/values/Math.h"

namespace Engine {

// Options for the camera of the same object, so that nothing hides the player whom it follows: his body can
// shine through scenery, and what would fill the view is left out. Shadows and the pictures of other cameras
// stay as they are.
class ClearView final : public Component {
public:
    // Scenery is drawn from this distance on, so that the camera can look through it. Figures stay whole, and
    // small things that reach nearer aren't drawn at all.
    float _sceneryStart = 0;

    // Figures and small things that are nearer than this would fill the view, so they are left out.
    float _closest = 0;
    // The layers of the player's own body, which is drawn however near it is.
    LayerMask _ownBody{};
    // Whether the parts of his body that scenery hides shine through it.
    bool _showsHiddenBody = false;

    // The places of things that are left out whole; more than four are ignored. A thing is all scenery whose
    // vertices have its place as their texture coordinates: x and z in the space of the mesh.
    std::vector<Vector3> _gaps;

    // What hangs on a wall has its place this far behind the wall. So it is nearer than that to a camera
    // behind the wall, which sees neither the wall's face nor what hangs there.
    static constexpr float BehindWalls = 1000;

    bool LeavesOutScenery() const { return _sceneryStart > 0 || !_gaps.empty(); }

    // Leaves out the thing at this place.
    void AddGap(const Vector3& place) {
        if (!HasGapAt(place))
            _gaps.push_back(place);
    }

    // Whether the thing at this place is left out.
    bool HasGapAt(const Vector3& place) const { return std::ranges::find(_gaps, place) != _gaps.end(); }
};

// Marks a figure's hand: what is drawn below its object belongs to the figure, and is neither scenery nor a
// small thing. The object has the layer of the figure's body.
class CarryingHand final : public Component {};

}
