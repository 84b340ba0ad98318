#pragma once

#include "avatar/screens/AvatarAppearance.h"
#include "engine/scene/DataAsset.h"

namespace Quenlow::Zimbary::Gameplay::Avatar::Screens {

// Gives the customization screen the avatar's initial appearance, and receives the player's choice.
class ACustomizationScreenAppearanceResolver : public Engine::DataAsset {
public:
    virtual AvatarAppearance ResolveInitialAvatarAppearance() = 0;
    virtual void SubmitAndCloseScreen(const AvatarAppearance& appearance) = 0;
};

}
