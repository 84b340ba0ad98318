#pragma once

#include "engine/ui/Slider.h"
#include "engine/ui/TextField.h"
#include "ui/buttons/TweenToggle.h"
#include "ui/fields/InputFieldWithError.h"

namespace Content {

// Adds a text field in the toolkit's look.
Engine::TextField& AddTextField(Engine::SceneNode& parent, std::string name, std::string placeholder);

// Adds a text field with room for an error message below it.
Quenlow::Zimbary::Gameplay::Onboarding::InputFieldWithError& AddField(Engine::SceneNode& parent,
    std::string name, std::string placeholder, Engine::TextContent content = Engine::TextContent::Standard);

// Adds a tick box with a text beside it. The box does not change by itself: its owner selects the button.
Quenlow::Zimbary::Tools::TweenButton& AddTickBox(
    Engine::SceneNode& parent, std::string name, std::string text);

// Adds a tick box that changes its own state at each click.
Quenlow::Zimbary::Gameplay::UI::TweenToggle& AddToggle(
    Engine::SceneNode& parent, std::string name, std::string text);

Engine::Slider& AddSlider(Engine::SceneNode& parent, std::string name);

}
