#pragma once

#include "engine/input/InputAction.h"

namespace Quenlow::ScreenFlow {

// Knows which input action leads back.
class IScreenFlowInputMapProvider {
public:
    virtual ~IScreenFlowInputMapProvider() = default;
    // None while there are no input actions.
    virtual Engine::InputAction* GetBackButtonAction() = 0;
};

}
