#pragma once

#include "engine/graphics/VideoClip.h"

// The game's drawn clips. Each begins as it ends, so that it can go round.
namespace Content {

// For ads.
void BuildKiteClip(Engine::VideoClip& clip);
void BuildBoatsClip(Engine::VideoClip& clip);
void BuildNightCafeClip(Engine::VideoClip& clip);

// For the choice of a world: the town by day, and by a night in which nobody finds sleep.
void BuildTownClip(Engine::VideoClip& clip);
void BuildSleeplessClip(Engine::VideoClip& clip);

// Another game of the maker's, in which a small rocket goes round a planet.
void BuildMavrixClip(Engine::VideoClip& clip);

}
