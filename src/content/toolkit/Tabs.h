#pragma once

#include "ui/tabs/TabsController.h"

namespace Content {

// Adds a row of tabs across the column, one for each text key. A tab's object has its key as name.
Quenlow::Zimbary::Gameplay::UI::Tabs::TabsController& AddTabRow(
    Engine::SceneNode& column, const std::vector<std::string>& titleKeys);

}
