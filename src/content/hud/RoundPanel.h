#pragma once

#include "engine/ui/Slider.h"
#include "engine/ui/UiImage.h"
#include "engine/ui/UiText.h"
#include "ui/buttons/TweenButton.h"

// What the panels of all timed rounds have in common: a plate in the column of clocks, with things in a row.
namespace Content {

// The plate, which is off.
Engine::SceneNode& AddRoundPlate(Engine::SceneNode& clocks, std::string name);

struct Counter {
    Engine::Handle<Engine::SceneNode> Node;
    Engine::Handle<Engine::UiText> Number;
    // A ring that spreads from the picture when it is switched on, and goes by itself.
    Engine::Handle<Engine::SceneNode> Ring;
};

// A picture with a number of so many digits.
Counter AddCounter(Engine::SceneNode& plate, Engine::Ref<Engine::Sprite> picture, int digits);

struct Countdown {
    Engine::Handle<Engine::SceneNode> Node;
    Engine::Handle<Engine::UiText> Time;
    // Glows behind the time when it is switched on.
    Engine::Handle<Engine::SceneNode> Hurry;
};

Countdown AddCountdown(Engine::SceneNode& plate);

// A small button with a cross.
Quenlow::Zimbary::Tools::TweenButton& AddQuit(Engine::SceneNode& plate);

// Glows over its parent while little is left of something; it is off at first.
Engine::SceneNode& AddHurry(Engine::SceneNode& parent);

// A hollow that fills with this colour. It takes no pointer, and stands at a distance from the middle of its
// parent's left edge.
Engine::Slider& AddBar(Engine::SceneNode& parent, const Engine::Color32& color, const Engine::Vector2& size,
    const Engine::Vector2& place);

// Lets the object appear with a bounce from another size each time it is switched on.
void AddPop(Engine::SceneNode& node, float from);

}
