#pragma once

#include "engine/scene/DataAsset.h"

namespace Quenlow::Zimbary::Gameplay::Utils::PrefsHandlers {

// The address of a game server for developers, which the connection screen offers.
class LoginPRStorage final : public Engine::DataAsset {
public:
    std::string CurrentPR;
};

}
