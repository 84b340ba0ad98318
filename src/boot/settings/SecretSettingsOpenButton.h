#pragma once

#include "ui/buttons/ASecretSettingsOpenButton.h"

namespace Quenlow::Zimbary::Gameplay::SettingsScreen {

// Shows or hides the frames per second after a long press.
class FpsOverlaySecretOpenButton final : public ASecretSettingsOpenButton {
protected:
    Engine::Routine ExecuteOnPressStart() override;
};

}
