#pragma once

#include "Options.h"

// Plays the game in a window until the player has enough. False if there is no display.
bool PlayLive(const Options& options);

// Runs frames off screen on clocks of their own, as fast as they come.
void PlayFrames(const Options& options);

// A short visit off screen that leaves pictures in a folder, and names it.
void PlayVisit(const Options& options);
