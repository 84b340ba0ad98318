#pragma once

#include "world/commands/InteractionCommand.h"

namespace Quenlow::Zimbary::Gameplay::Entities::Clickable {

// Base of clickable entities. Stores the target of the latest click.
class AClickableEntity : public IClickableEntity {
public:
    const RayCastCollisionData& CurrentCollisionData() const final { return _currentCollisionData; }

    void SetCurrentCollisionData(const RayCastCollisionData& data) final { _currentCollisionData = data; }

private:
    RayCastCollisionData _currentCollisionData;
};

}
