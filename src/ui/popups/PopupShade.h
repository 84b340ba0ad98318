#pragma once

#include "engine/ui/Graphic.h"

namespace Quenlow::Zimbary::Gameplay::UI {

// Stands beside the graphic with which a popup darkens what lies behind it. Of several popups only the latest
// one darkens: together they would black out the game.
class PopupShade final : public Engine::Component {
public:
    void OnEnabled() override;
    void OnDisabled() override;
};

}
