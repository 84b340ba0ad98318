#pragma once

#include "engine/scene/DataAsset.h"
#include "engine/values/OrderedMap.h"

#include <typeindex>

namespace Quenlow::Zimbary::Gameplay::Configuration {

// A part of the authored settings, found by its class.
class SettingsSection : public Engine::Counted {};

// One authored value for each kind of build. This one is always read as the production build's.
template <class T>
struct PerEnvironmentConfiguration {
    T _development{};
    T _homolog{};
    T _production{};

    operator const T&() const { return _production; }
};

// The game's authored settings. The last one that was enabled counts for the rest of the run.
class Settings final : public Engine::DataAsset {
public:
    std::vector<Engine::Ref<SettingsSection>> _configurationSections;

    // The section that was made as exactly this class, or none. Whoever relies on it uses it untested.
    template <class T>
    static Engine::Ref<const T> Get() {
        const Engine::Ref<SettingsSection>* section = Instance()._runtimeSections.Find(typeid(T));
        return section ? Engine::Ref<const T>(static_cast<const T*>(section->Get())) : nullptr;
    }

    // Throws ArgumentError if there are two sections of one class.
    void OnEnabled() override;

private:
    static const Settings& Instance();

    Engine::OrderedMap<std::type_index, Engine::Ref<SettingsSection>> _runtimeSections;
};

}
