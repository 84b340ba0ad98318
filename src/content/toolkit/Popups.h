#pragma once

#include "ui/screenconfigs/AddressablePopupConfig.h"

namespace Content {

using Quenlow::Zimbary::Gameplay::UI::AddressablePopupConfig;

// Makes the object a popup of this width: a plate over the darkened screen that grows into view. What is
// added to it goes below the title.
Engine::SceneNode& AddPopupColumn(Engine::SceneNode& popup, float width, std::string title);

// A ring that turns, and a text below it, to fill an object with.
void AddSpinner(Engine::SceneNode& parent, std::string text);

// The popup for messages.
void ConfigureMessage(AddressablePopupConfig& config);

// Lies over the screen while something takes its time.
void ConfigureWaiting(AddressablePopupConfig& config);

}
