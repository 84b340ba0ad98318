#pragma once

#include "engine/ui/Graphic.h"

namespace Quenlow::Zimbary::Gameplay::UI {

// Belongs on the object of the graphic with which a popup darkens everything behind it. If several popups are
// open, only the latest one's graphic is enabled: together they would black out the game.
class PopupShade final : public Engine::Component {
public:
    void OnEnabled() override;
    void OnDisabled() override;
};

}
