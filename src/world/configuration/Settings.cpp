#include "world/configuration/Settings.h"

namespace Quenlow::Zimbary::Gameplay::Configuration {

using namespace Engine;

namespace {

struct Current {
    Ref<Settings> Asset;
};

}

void Settings::OnEnabled() {
    for (const Ref<SettingsSection>& section : _configurationSections) {
        if (const SettingsSection* value = section.Get())
            _runtimeSections.Add(typeid(*value), section);
    }
    Part<Current>().Asset = Ref<Settings>(this);
}

const Settings& Settings::Instance() {
    return *Part<Current>().Asset;
}

}
