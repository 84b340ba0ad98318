#pragma once

#include "engine/graphics/Sprite.h"

// Icons for zombie hunts.
namespace Content {

Engine::Ref<Engine::Sprite> DropIcon();
// A white drop, for coloured backgrounds.
Engine::Ref<Engine::Sprite> WhiteDropIcon();
Engine::Ref<Engine::Sprite> HeartIcon();
Engine::Ref<Engine::Sprite> UmbrellaIcon();
Engine::Ref<Engine::Sprite> SleepwalkerIcon();
// A sleepwalker with a nightcap, for the strong kind.
Engine::Ref<Engine::Sprite> BigSleepwalkerIcon();
Engine::Ref<Engine::Sprite> PillowIcon();

// A white overlay that is transparent in the middle and opaque at the edges.
Engine::Ref<Engine::Sprite> Vignette();

}
