#pragma once

#include "avatar/screens/ACustomizationScreenAppearanceResolver.h"

namespace Content::Dressing {

// For the figure in the square, as long as no game server knows the player: what he chooses is seen by him
// alone, and forgotten with the game.
class SquareAppearanceResolver final
    : public Quenlow::Zimbary::Gameplay::Avatar::Screens::ACustomizationScreenAppearanceResolver {
public:
    using Appearance = Quenlow::Zimbary::Gameplay::Avatar::Screens::AvatarAppearance;

    Appearance _appearance;

    Appearance ResolveInitialAvatarAppearance() override { return _appearance; }

    void SubmitAndCloseScreen(const Appearance& appearance) override;
};

}
