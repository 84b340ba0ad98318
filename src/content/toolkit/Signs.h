#pragma once

#include "engine/graphics/Sprite.h"

// Small pictures for round buttons, and the pictures of the colour picker.
namespace Content {

Engine::Ref<Engine::Sprite> PadlockSign();
Engine::Ref<Engine::Sprite> ColorsSign();
Engine::Ref<Engine::Sprite> CarSign();
Engine::Ref<Engine::Sprite> HouseSign();
Engine::Ref<Engine::Sprite> PersonSign();

// A white house with a dark rim: it stands out on any ground, and takes any colour.
Engine::Ref<Engine::Sprite> RimmedHouseSign();

// A thin white ring: here goes the thumb.
Engine::Ref<Engine::Sprite> ThumbRing();

// A ring of all hues, which begin with red at its top and go clockwise.
Engine::Ref<Engine::Sprite> HueRing();

// Lies on a disc of one hue, and makes it paler to the left and darker to the bottom.
Engine::Ref<Engine::Sprite> ShadeDisc();

}
