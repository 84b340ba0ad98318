#pragma once

#include "engine/ui/UiText.h"
#include "player/hud/HUDController.h"
#include "ui/buttons/TweenButton.h"

namespace Content {

// Adds a layout of the HUD, which is hidden at first. In each layout, the surface for taps on the world lies
// below the area on which a drag turns the camera, so that a drag does not count as a tap.
Quenlow::Zimbary::Gameplay::HUD::HUDController& AddDesktopLayout(Engine::SceneNode& hud);
Quenlow::Zimbary::Gameplay::HUD::HUDController& AddMobileLayout(Engine::SceneNode& hud);

// --- Parts for both layouts and for screens ---

// Adds a layout over the whole screen, with the area on which a drag turns the camera.
Quenlow::Zimbary::Gameplay::HUD::HUDController& AddLayout(Engine::SceneNode& hud, std::string name);

// Adds an invisible area that takes touches and clicks.
Engine::SceneNode& AddTouchArea(Engine::SceneNode& parent, std::string name);

// Shows the text with this key in the player's language, also when that changes.
void SetLocalizedText(Engine::UiText& text, std::string key);

// A button and a column whose texts are given by keys.
Quenlow::Zimbary::Tools::TweenButton& AddTextButton(
    Engine::SceneNode& parent, std::string name, std::string key, const Engine::Color32& color);
Engine::SceneNode& AddTextColumn(Engine::SceneNode& screen, std::string titleKey, std::string textKey);

// Adds a notification badge to the upper right corner of a button. It is hidden at first.
Engine::SceneNode& AddNotificationBadge(Engine::SceneNode& button);

}
