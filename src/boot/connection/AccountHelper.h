#pragma once

#include "engine/core/Callback.h"
#include "engine/tasks/Task.h"

namespace Quenlow::Zimbary::Gameplay::Connection {

// Account functions that several screens share.
class AccountHelper {
public:
    AccountHelper() = delete;

    // Whether the player's account is anonymous, or unknown.
    static bool IsAnonymous();

    // Asks for confirmation before the player leaves his account. Warns a player without an e-mail address
    // that he can't come back to it.
    static void ShowSignOutConfirmationPopup(Engine::Callback<void()> onConfirmed);

    // Signs out from within the world, and shows the connection screen.
    static Engine::Task<> SignOut();
};

}
