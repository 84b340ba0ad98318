#pragma once

#include "ui/tabs/TabsController.h"

namespace Content {

// A row of tabs over the column's whole width, with these texts of the tables. Each is called by its key.
Quenlow::Zimbary::Gameplay::UI::Tabs::TabsController& AddTabRow(
    Engine::SceneNode& column, const std::vector<std::string>& titleKeys);

}
