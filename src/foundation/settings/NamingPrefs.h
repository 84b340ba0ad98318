#pragma once

#include "engine/core/Event.h"

namespace Quenlow::Zimbary::Gameplay::Utils::PrefsHandlers {

// Which name tags the user wants to see. Kept in the key-value store; the events come with every setting,
// whether or not it changes anything.
class NamingPrefs {
public:
    NamingPrefs() = delete;

    // Off at first.
    static bool ShowOwnName();
    static void SetShowOwnName(bool show);
    static Engine::EventPort<void(bool)>& ShowOwnNameChanged();

    // On at first.
    static bool ShowOthersNames();
    static void SetShowOthersNames(bool show);
    static Engine::EventPort<void(bool)>& ShowOthersNamesChanged();

    // On at first.
    static bool ShowRolesBadge();
    static void SetShowRolesBadge(bool show);
    static Engine::EventPort<void(bool)>& ShowRolesBadgeChanged();
};

}
