#pragma once

#include "engine/core/Event.h"

namespace Quenlow::Zimbary::Gameplay::Utils::PrefsHandlers {

// The user's settings for name tags, stored in the key-value store. The events are raised by each call of a
// setter, even if the value stays the same.
class NamingPrefs {
public:
    NamingPrefs() = delete;

    // Initially off.
    static bool ShowOwnName();
    static void SetShowOwnName(bool show);
    static Engine::EventPort<void(bool)>& ShowOwnNameChanged();

    // Initially on.
    static bool ShowOthersNames();
    static void SetShowOthersNames(bool show);
    static Engine::EventPort<void(bool)>& ShowOthersNamesChanged();

    // Initially on.
    static bool ShowRolesBadge();
    static void SetShowRolesBadge(bool show);
    static Engine::EventPort<void(bool)>& ShowRolesBadgeChanged();
};

}
