#pragma once

#include "engine/scene/DataAsset.h"
#include "engine/values/OrderedMap.h"

#include <typeindex>

namespace Quenlow::Zimbary::Gameplay::Configuration {

// Base of the sections of the authored settings. Each section is found by its class.
class SettingsSection : public Engine::Counted {};

// One authored value for each kind of build. The production value is always used.
template <class T>
struct PerEnvironmentConfiguration {
    T _development{};
    T _homolog{};
    T _production{};

    operator const T&() const { return _production; }
};

// The game's authored settings. The object that was enabled last is the one in use.
class Settings final : public Engine::DataAsset {
public:
    std::vector<Engine::Ref<SettingsSection>> _configurationSections;

    // The section of exactly this class, or none.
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
