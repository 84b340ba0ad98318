#pragma once

#include "engine/ui/UiImage.h"
#include "ui/screenconfigs/AddressablePopupConfig.h"

namespace Content {

using Quenlow::Zimbary::Gameplay::UI::AddressablePopupConfig;

// Makes the object a popup of this width: a plate over the darkened screen, which grows into view. New
// children of the returned column go below the title.
Engine::SceneNode& AddPopupColumn(Engine::SceneNode& popup, float width, std::string title);

// Adds a spinning ring in the middle of its parent.
Engine::UiImage& AddSpinningRing(Engine::SceneNode& parent, float size);
// Adds a spinning ring with a text below it.
void AddSpinner(Engine::SceneNode& parent, std::string text);

// Configures the popup that shows messages.
void ConfigureMessage(AddressablePopupConfig& config);

// Configures the popup that blocks the screen while the player has to wait.
void ConfigureWaiting(AddressablePopupConfig& config);

}
