#pragma once

#include "engine/core/Callback.h"
#include "engine/tasks/Task.h"

namespace Quenlow::Zimbary::Gameplay::Connection {

// What several screens do about the player's account.
class AccountHelper {
public:
    AccountHelper() = delete;

    // Whether only this device knows the player; also while nobody knows.
    static bool IsAnonymous();

    // Asks before signing out. Whoever has no e-mail is warned: he could not come back.
    static void ShowSignOutConfirmationPopup(Engine::Callback<void()> onConfirmed);

    // Signs out from within the world, and leads to the connection screen.
    static Engine::Task<> SignOut();
};

}
