#pragma once

#include "avatar/GroundingInfo.h"
#include "foundation/values/SerializedValues.h"
#include "player/movement/data/AMovementData.h"

namespace Quenlow::Zimbary::Gameplay::MovementController::DataProviders {

struct MovementData {
    Engine::Handle<AHorizontalMovementData> HorizontalData;
    Engine::Handle<AVerticalMovementData> VerticalData;
};

// The movement settings for each type of surface.
class MovementDataMap final : public Engine::DataAsset {
public:
    MovementData _defaultMovementData;
    Utils::SerializedDictionary<SurfaceType, MovementData> _movementDataOverridesBySurfaceType;

    const MovementData& DefaultMovementData() const { return _defaultMovementData; }

    // Returns the default settings for a surface without an entry.
    const MovementData& GetMovementForSurface(SurfaceType surfaceType) const {
        const MovementData* const found = _movementDataOverridesBySurfaceType.Find(surfaceType);
        return found ? *found : _defaultMovementData;
    }
};

}
