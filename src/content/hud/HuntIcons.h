#pragma once

#include "engine/graphics/Sprite.h"

// Small pictures of what a zombie hunt is about.
namespace Content {

Engine::Ref<Engine::Sprite> DropIcon();
// On a coloured ground.
Engine::Ref<Engine::Sprite> WhiteDropIcon();
Engine::Ref<Engine::Sprite> HeartIcon();
Engine::Ref<Engine::Sprite> UmbrellaIcon();
Engine::Ref<Engine::Sprite> SleepwalkerIcon();
// With a nightcap.
Engine::Ref<Engine::Sprite> BigSleepwalkerIcon();
Engine::Ref<Engine::Sprite> PillowIcon();

// White, from nothing in the middle to the full colour at the edges.
Engine::Ref<Engine::Sprite> Vignette();

}
