#pragma once

#include "engine/graphics/Sprite.h"

// Icons for round buttons, and the pictures of the colour picker.
namespace Content {

Engine::Ref<Engine::Sprite> PadlockSign();
Engine::Ref<Engine::Sprite> ColorsSign();
Engine::Ref<Engine::Sprite> CarSign();
Engine::Ref<Engine::Sprite> HouseSign();
Engine::Ref<Engine::Sprite> PersonSign();
Engine::Ref<Engine::Sprite> EyeSign();

// A white house with a dark rim. It stands out on any background and can be tinted.
Engine::Ref<Engine::Sprite> RimmedHouseSign();

// A thin white ring that marks the place of the thumb stick.
Engine::Ref<Engine::Sprite> ThumbRing();

// A thicker white ring, for those that turn while the player waits.
Engine::Ref<Engine::Sprite> WaitingRing();

// A ring of all hues: red at the top, then clockwise.
Engine::Ref<Engine::Sprite> HueRing();

// An overlay for a disc of one hue: it lowers the saturation to the left and the brightness to the bottom.
Engine::Ref<Engine::Sprite> ShadeDisc();

}
