#pragma once

#include "engine/core/Event.h"
#include "engine/physics/Collider.h"
#include "player/minimap/Locations.h"

namespace Quenlow::Zimbary::Gameplay::Analytics {

// The trigger of an area of the map. Only entering raises an event, so areas should lie side by side.
class LocationInfo final : public Engine::Component {
public:
    Minimap::Locations location{};

    // Raised when the local player enters the area.
    Engine::EventPort<void(Minimap::Locations)>& UpdateLocation() { return _updateLocation; }

    void OnTriggerEntered(Engine::Collider& collider) override {
        if (collider.Node().Tag() == "Player")
            _updateLocation.Raise(location);
    }

private:
    Engine::Event<void(Minimap::Locations)> _updateLocation;
};

}
