#pragma once

#include "avatar/GroundingInfo.h"

namespace Quenlow::Zimbary {

// Something that stands on the ground or not, as the movement animation sees it.
class IGroundingInfoProvider {
public:
    virtual ~IGroundingInfoProvider() = default;

    virtual Zimbary::GroundingInfo GroundingInfo() const = 0;
};

}
