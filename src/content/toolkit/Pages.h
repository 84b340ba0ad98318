#pragma once

#include "ui/buttons/TweenButton.h"

// Screens that cover the world: the store and the list of worlds.
namespace Content {

// The distance of a page's content from the left and right edges of the screen.
inline constexpr float PageMargin = 60;

// Makes the object a page with a title and a button that closes it. Returns the button.
Quenlow::Zimbary::Tools::TweenButton& MakePage(Engine::SceneNode& root, std::string title);

// Adds a plate that tells the player to wait until the page's content is loaded.
Engine::SceneNode& AddPageSpinner(Engine::SceneNode& page);

}
