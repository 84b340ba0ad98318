#pragma once

#include "ui/tabs/TabsController.h"

namespace Content {

// Adds a tab. Its object has the title's text key as name.
Quenlow::Zimbary::Tools::TweenButton& AddTab(Quenlow::Zimbary::Gameplay::UI::Tabs::TabsController& tabs,
    const std::string& titleKey, const Engine::Vector2& size, float fontSize = 32);

// Adds a row of tabs across the column, one for each text key. Longer titles get wider tabs.
Quenlow::Zimbary::Gameplay::UI::Tabs::TabsController& AddTabRow(
    Engine::SceneNode& column, const std::vector<std::string>& titleKeys);

}
