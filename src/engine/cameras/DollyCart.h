#pragma once

#include "engine/scene/Component.h"

namespace Engine {

// A smooth way through its points, for cameras.
class DollyTrack final : public Component {
public:
    // In the track's own space.
    std::vector<Vector3> _points;

    // In the world; 0 is the first point, 1 the last.
    Vector3 PointAt(float position) const;
};

// Puts its object on a track.
class DollyCart final : public Component {
public:
    Handle<DollyTrack> _track;

    // From 0 to 1.
    void SetPosition(float position);
};

}
