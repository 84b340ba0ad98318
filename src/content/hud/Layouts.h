#pragma once

#include "engine/ui/UiText.h"
#include "player/hud/HUDController.h"
#include "ui/buttons/TweenButton.h"

namespace Content {

// Each adds a layout of the HUD, which is off. Under the area on which a drag looks around there is room for
// what takes clicks on the world: the drag then goes past it, and is no click.
Quenlow::Zimbary::Gameplay::HUD::HUDController& AddDesktopLayout(Engine::SceneNode& hud);
Quenlow::Zimbary::Gameplay::HUD::HUDController& AddMobileLayout(Engine::SceneNode& hud);

// --- For both of them ---

// A layout over the whole screen, with the area on which a drag looks around.
Quenlow::Zimbary::Gameplay::HUD::HUDController& AddLayout(Engine::SceneNode& hud, std::string name);

// An area that takes fingers and shows nothing.
Engine::SceneNode& AddTouchArea(Engine::SceneNode& parent, std::string name);

// Shows a text of the tables in the player's language.
void Translate(Engine::UiText& text, std::string key);

// A button, or a column, with such texts.
Quenlow::Zimbary::Tools::TweenButton& AddTextButton(
    Engine::SceneNode& parent, std::string name, std::string key, const Engine::Color32& color);
Engine::SceneNode& AddTextColumn(Engine::SceneNode& screen, std::string titleKey, std::string textKey);

// A ball in the upper right corner of a button, which tells of news there. It is hidden at first.
Engine::SceneNode& AddBall(Engine::SceneNode& button);

}
