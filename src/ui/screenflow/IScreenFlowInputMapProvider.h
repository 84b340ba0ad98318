#pragma once

#include "engine/input/InputAction.h"

namespace Quenlow::ScreenFlow {

// Provides the input action of the back button.
class IScreenFlowInputMapProvider {
public:
    virtual ~IScreenFlowInputMapProvider() = default;
    // None while there are no input actions.
    virtual Engine::InputAction* GetBackButtonAction() = 0;
};

}
