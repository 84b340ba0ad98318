#pragma once

#include "engine/scene/Component.h"

namespace Engine {

// A smooth path through its points, along which cameras can move.
class DollyTrack final : public Component {
public:
    // Positions in the track's local space.
    std::vector<Vector3> _points;

    // The world position at a fraction of the track's length: 0 is the first point, 1 the last.
    Vector3 PointAt(float position) const;
};

// Places its object on a track.
class DollyCart final : public Component {
public:
    Handle<DollyTrack> _track;

    // Moves the object to this fraction of the track's length, from 0 to 1.
    void SetPosition(float position);
};

}
