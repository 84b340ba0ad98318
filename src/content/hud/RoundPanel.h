#pragma once

#include "engine/ui/Slider.h"
#include "engine/ui/UiImage.h"
#include "engine/ui/UiText.h"
#include "ui/buttons/TweenButton.h"

// Common parts of the panels for timed rounds, such as deliveries and hunts: a plate in the column of clocks,
// with its parts in a row.
namespace Content {

// Adds the plate, which is hidden at first.
Engine::SceneNode& AddTimedRoundPanel(Engine::SceneNode& hud, std::string name);

struct Counter {
    Engine::Handle<Engine::SceneNode> Node;
    Engine::Handle<Engine::UiText> Number;
    // A ring that spreads from the picture when it is activated, and deactivates itself.
    Engine::Handle<Engine::SceneNode> Ring;
};

// Adds a picture with room for a number of this many digits.
Counter AddCounter(Engine::SceneNode& plate, Engine::Ref<Engine::Sprite> picture, int digits);

struct Countdown {
    Engine::Handle<Engine::SceneNode> Node;
    Engine::Handle<Engine::UiText> Time;
    // A pulsing glow behind the time, shown when little time is left.
    Engine::Handle<Engine::SceneNode> Hurry;
};

Countdown AddCountdown(Engine::SceneNode& plate);

// Adds a small button with a cross that ends the round.
Quenlow::Zimbary::Tools::TweenButton& AddQuitButton(Engine::SceneNode& plate);

// Adds a pulsing glow over the parent, as a warning that little is left of something. It is hidden at first.
Engine::SceneNode& AddWarningGlow(Engine::SceneNode& parent);

// Adds a bar that fills with this colour. `place` is its offset from the middle of its parent's left edge.
Engine::Slider& AddMeter(Engine::SceneNode& parent, const Engine::Color32& color, const Engine::Vector2& size,
    const Engine::Vector2& place);

// Adds an animation to the object: each time it is activated, it scales from `from` to its full size with a
// bounce.
void AddPopAnimation(Engine::SceneNode& node, float from);

}
