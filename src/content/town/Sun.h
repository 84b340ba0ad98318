#pragma once

#include "engine/scene/Component.h"
#include "world/items/PrivateServerThemeItem.h"

namespace Content {

// Gives the town the light, the shade and the haze of the theme that is on.
class Sun final : public Engine::Component {
public:
    void OnCreated() override;
    void OnStarted() override;
    void OnDestroyed() override;

private:
    using ThemeItem = Engine::Ref<Quenlow::Zimbary::Gameplay::ItemSystem::Theme::PrivateServerThemeItem>;

    void OnThemeChanged(const ThemeItem& item);
    void Shine(int theme);
};

}
