#pragma once

#include "assets/requests/LoadAsset.h"
#include "audio/events/AAudioEventData.h"
#include "engine/graphics/Material.h"
#include "engine/tasks/Disposable.h"

namespace Quenlow::Zimbary {

// The loaded assets of a theme, which Dispose() releases. Each may be none.
class ThemeOperationHandles final : public Engine::Counted, public Engine::IDisposable {
    template <class T>
    using Loaded = AddressableExtras::Requests::LoadedAsset<T>;

public:
    ThemeOperationHandles(Loaded<Engine::Texture> daylightGradient, Loaded<Engine::Material> skyMaterial,
        Loaded<::QLCore::AudioSystem::EventData::AAudioEventData> themeBgm = {})
        : DaylightGradient(std::move(daylightGradient))
        , SkyMaterial(std::move(skyMaterial))
        , ThemeBgm(std::move(themeBgm)) {}

    const Loaded<Engine::Texture> DaylightGradient;
    const Loaded<Engine::Material> SkyMaterial;
    const Loaded<::QLCore::AudioSystem::EventData::AAudioEventData> ThemeBgm;

    void Dispose() override {
        DaylightGradient.Dispose();
        SkyMaterial.Dispose();
        ThemeBgm.Dispose();
    }
};

}
