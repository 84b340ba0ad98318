#pragma once

#include "avatar/screens/AvatarAppearance.h"
#include "engine/scene/DataAsset.h"

namespace Quenlow::Zimbary::Gameplay::Avatar::Screens {

// Says whose avatar the customization screen is about: where it starts, and what becomes of the choice.
class ACustomizationScreenAppearanceResolver : public Engine::DataAsset {
public:
    virtual AvatarAppearance ResolveInitialAvatarAppearance() = 0;
    virtual void SubmitAndCloseScreen(const AvatarAppearance& appearance) = 0;
};

}
