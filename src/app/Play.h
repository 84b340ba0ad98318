#pragma once

#include "Options.h"

// Plays the game in a window until it quits. Returns false if there is no display.
bool PlayLive(Options options);

// Runs options.Frames frames off screen, on simulated clocks and as fast as possible.
void PlayFrames(const Options& options);

// Plays a short visit off screen by itself. Saves pictures of it in a folder, and prints the folder's name.
void PlayVisit(const Options& options);
