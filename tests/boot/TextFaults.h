#pragma once

#include "engine/scene/SceneNode.h"

// What is wrong with the visible texts of a screen, with one line for each fault: texts that run out of their
// places, break within a word, are cut off, or meet other texts or pictures.
std::vector<std::string> FindTextFaults(const Engine::SceneNode& screen);

// Like FindTextFaults, for the texts in the world.
std::vector<std::string> FindFaultsOfSigns();
