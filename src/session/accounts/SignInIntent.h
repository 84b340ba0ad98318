#pragma once

#include "engine/core/Callback.h"

#include <string>

namespace Quenlow::HurlonAuthentication::Scripts {

enum class LoginType { Anonymous = 0, Email = 1, Games = 2 };

namespace Intents {

// Who wants to sign in, and how.
struct SignInIntent {
    // Hears whether it worked; must not be none.
    Engine::Callback<void(bool isSignedIn)> Result;
    Scripts::LoginType UserLoginType = LoginType::Anonymous;
    // Names the part of the game that asks.
    std::string Origin;
};

}

}
