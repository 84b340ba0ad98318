#pragma once

#include "engine/ui/Slider.h"
#include "engine/ui/TextField.h"
#include "ui/buttons/TweenToggle.h"
#include "ui/fields/InputFieldWithError.h"

namespace Content {

// A text field in the toolkit's look.
Engine::TextField& AddTextField(Engine::SceneNode& parent, std::string name, std::string placeholder);

// The same with room below it for what is wrong with the text.
Quenlow::Zimbary::Gameplay::Onboarding::InputFieldWithError& AddField(Engine::SceneNode& parent,
    std::string name, std::string placeholder, Engine::TextContent content = Engine::TextContent::Standard);

// A box to tick, with a text beside it. Somebody else ticks it.
Quenlow::Zimbary::Tools::TweenButton& AddTickBox(
    Engine::SceneNode& parent, std::string name, std::string text);

// The same that ticks itself.
Quenlow::Zimbary::Gameplay::UI::TweenToggle& AddTick(
    Engine::SceneNode& parent, std::string name, std::string text);

Engine::Slider& AddSlider(Engine::SceneNode& parent, std::string name);

}
