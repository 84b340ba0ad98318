#pragma once

#include "engine/core/Event.h"
#include "engine/physics/Collider.h"
#include "player/minimap/Locations.h"

namespace Quenlow::Zimbary::Gameplay::Analytics {

// An area of the map, as its trigger. Areas lie side by side, as only coming into one is told, not leaving
// it.
class LocationInfo final : public Engine::Component {
public:
    Minimap::Locations location{};

    // The player has come into the area.
    Engine::EventPort<void(Minimap::Locations)>& UpdateLocation() { return _updateLocation; }

    void OnTriggerEntered(Engine::Collider& collider) override {
        if (collider.Node().Tag() == "Player")
            _updateLocation.Raise(location);
    }

private:
    Engine::Event<void(Minimap::Locations)> _updateLocation;
};

}
