#pragma once

#include "engine/graphics/VideoClip.h"

// The game's animated clips, drawn by code. Each ends as it begins, so that it can loop.
namespace Content {

// Clips of the local ads.
void BuildKiteClip(Engine::VideoClip& clip);
void BuildBoatsClip(Engine::VideoClip& clip);
void BuildNightCafeClip(Engine::VideoClip& clip);

// Previews for the choice of a world: the town by day, and the sleepless town at night.
void BuildTownClip(Engine::VideoClip& clip);
void BuildSleeplessClip(Engine::VideoClip& clip);

// The clip that advertises another game of the same maker: a small rocket orbits a planet.
void BuildMavrixClip(Engine::VideoClip& clip);

}
