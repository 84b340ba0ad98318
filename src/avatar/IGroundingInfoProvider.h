#pragma once

#include "avatar/GroundingInfo.h"

namespace Quenlow::Zimbary {

// Gives the movement animation the state of the ground below an avatar.
class IGroundingInfoProvider {
public:
    virtual ~IGroundingInfoProvider() = default;

    virtual Zimbary::GroundingInfo GroundingInfo() const = 0;
};

}
