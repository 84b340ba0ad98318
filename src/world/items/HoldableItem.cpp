/*
 * Translates the mask of a held thing's state into the matching override type for the player's
 * animation.
 */
#include "world/items/HoldableItem.h"

namespace Quenlow::Zimbary::Gameplay::ItemSystem::Holdables {

Animation::PlayerOverrideTypes HoldableStateDescription::HoldableOverrideType() const {
    switch (Mask) {
    case MaskType::Arm:
        return Animation::PlayerOverrideTypes::HoldableHoldArm;
    case MaskType::UpperBody:
        return Animation::PlayerOverrideTypes::HoldableHoldUpperBody;
    }
    // Reached only with a value outside the enum, such as an integer 2 cast to MaskType.
    throw Engine::ArgumentOutOfRangeError("Mask");
}

}
