#pragma once

#include "engine/scene/Component.h"
#include "engine/tasks/Cancellation.h"
#include "flow/themes/ThemeOperationHandles.h"
#include "world/items/PrivateServerThemeItem.h"

namespace Quenlow::Zimbary {

// Gives the world the sky, light and water of its theme. Each room's scene has one.
class DayLightProgression final : public Engine::Component {
public:
    using ThemeItem = Engine::Ref<Gameplay::ItemSystem::Theme::PrivateServerThemeItem>;

    // From 0 in the morning to 1 at night.
    float DayProgression = 0.5f;

    // Shows the theme as soon as it is loaded, unless another one is applied meanwhile.
    void ApplyTheme(const ThemeItem& item);

    void OnStarted() override;
    void OnDestroyed() override;

private:
    Engine::Task<> ApplyThemeAsync(ThemeItem item, Engine::CancellationToken token);
    void Show(const Gameplay::ItemSystem::Theme::PrivateServerThemeItem& item) const;

    Engine::Ref<ThemeOperationHandles> _themeHandles;
    Engine::CancellationSource _source;
};

}
