#pragma once

#include "world/commands/ASingleCommandEntity.h"

namespace Quenlow::Zimbary::Gameplay::House {

// The switch in a house with which its owner locks it. It always works on the own house of whoever taps it.
class HouseLocker final : public Entities::Clickable::ASingleCommandEntity<> {
private:
    void OnPerformed() override;
};

}
