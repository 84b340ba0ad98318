#pragma once

#include "world/commands/ASingleCommandEntity.h"

namespace Quenlow::Zimbary::Gameplay::House {

// Brings the player who taps it to another floor, and nobody else.
class Elevator final : public Entities::Clickable::ASingleCommandEntity<> {
public:
    // Position and view direction of the player on arrival.
    Engine::Handle<Engine::Transform> _target;

private:
    void OnPerformed() override;
};

}
