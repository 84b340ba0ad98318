#pragma once

#include "engine/core/Callback.h"

#include <string>

namespace Quenlow::HurlonAuthentication::Scripts {

enum class LoginType { Anonymous = 0, Email = 1, Games = 2 };

namespace Intents {

// A request to sign in: how, and from which part of the game.
struct SignInIntent {
    // Gets the result; must not be empty.
    Engine::Callback<void(bool isSignedIn)> Result;
    Scripts::LoginType UserLoginType = LoginType::Anonymous;
    // The part of the game that makes the request.
    std::string Origin;
};

}

}
