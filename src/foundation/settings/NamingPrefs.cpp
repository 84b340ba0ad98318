/*
 * Keeps three on/off settings in the key-value store and announces each write through an event.
 * The setters pass their key and event to Write, and the getters pass their key and default to
 * Read. The events live in one shared Events part, so a setter raises the same object that the
 * matching accessor returns to listeners.
 */
#include "foundation/settings/NamingPrefs.h"

#include "engine/core/Runtime.h"
#include "engine/device/KeyValueStore.h"

namespace Quenlow::Zimbary::Gameplay::Utils::PrefsHandlers {

namespace {

// These strings identify the stored values. If one is changed, the user's earlier choice is no
// longer found and the default applies.
constexpr auto SHOW_OWN_NAME_SETTING_KEY = "ShowOwnName";
constexpr auto SHOW_OTHERS_NAMES_SETTING_KEY = "ShowOthersNames";
constexpr auto SHOW_ROLE_BADGE_SETTING_KEY = "ShowRolesBadges";

struct Events {
    Engine::Event<void(bool)> ShowOwnNameChanged;
    Engine::Event<void(bool)> ShowOthersNamesChanged;
    Engine::Event<void(bool)> ShowRolesBadgeChanged;
};

bool Read(const char* key, bool fallback) {
    // The store holds integers: the fallback becomes 0 or 1, and any value other than 0 reads as
    // true.
    return Engine::Part<Engine::KeyValueStore>().GetInt(key, fallback) != 0;
}

void Write(const char* key, bool value, const Engine::Event<void(bool)>& changed) {
    // Stored before the event is raised, so a listener that calls the getter sees the new value.
    Engine::Part<Engine::KeyValueStore>().SetInt(key, value);
    changed.Raise(value);
}

}

bool NamingPrefs::ShowOwnName() {
    return Read(SHOW_OWN_NAME_SETTING_KEY, false);
}

void NamingPrefs::SetShowOwnName(bool show) {
    Write(SHOW_OWN_NAME_SETTING_KEY, show, Engine::Part<Events>().ShowOwnNameChanged);
}

Engine::EventPort<void(bool)>& NamingPrefs::ShowOwnNameChanged() {
    return Engine::Part<Events>().ShowOwnNameChanged;
}

bool NamingPrefs::ShowOthersNames() {
    return Read(SHOW_OTHERS_NAMES_SETTING_KEY, true);
}

void NamingPrefs::SetShowOthersNames(bool show) {
    Write(SHOW_OTHERS_NAMES_SETTING_KEY, show, Engine::Part<Events>().ShowOthersNamesChanged);
}

Engine::EventPort<void(bool)>& NamingPrefs::ShowOthersNamesChanged() {
    return Engine::Part<Events>().ShowOthersNamesChanged;
}

bool NamingPrefs::ShowRolesBadge() {
    return Read(SHOW_ROLE_BADGE_SETTING_KEY, true);
}

void NamingPrefs::SetShowRolesBadge(bool show) {
    Write(SHOW_ROLE_BADGE_SETTING_KEY, show, Engine::Part<Events>().ShowRolesBadgeChanged);
}

Engine::EventPort<void(bool)>& NamingPrefs::ShowRolesBadgeChanged() {
    return Engine::Part<Events>().ShowRolesBadgeChanged;
}

}
