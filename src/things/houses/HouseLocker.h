#pragma once

#include "world/commands/ASingleCommandEntity.h"

namespace Quenlow::Zimbary::Gameplay::House {

// The switch in a house that locks and unlocks it. It always acts on the tapping player's own house.
class HouseLocker final : public Entities::Clickable::ASingleCommandEntity<> {
private:
    void OnPerformed() override;
};

}
