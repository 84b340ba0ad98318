#pragma once

#include "engine/scene/Component.h"
#include "world/items/PrivateServerThemeItem.h"

namespace Content {

// Sets the sunlight, ambient light and haze to those of the current theme.
class Sun final : public Engine::Component {
public:
    void OnCreated() override;
    void OnStarted() override;
    void OnDestroyed() override;

private:
    using ThemeItem = Engine::Ref<Quenlow::Zimbary::Gameplay::ItemSystem::Theme::PrivateServerThemeItem>;

    void OnThemeChanged(const ThemeItem& item);
    void ApplyTheme(int theme);
};

}
