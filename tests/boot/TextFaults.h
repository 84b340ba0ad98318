#pragma once

#include "engine/ui/Graphic.h"

// A text or an image that can be seen.
struct Visible {
    Engine::Handle<Engine::Graphic> Graphic;
    // The part of the screen that the text's lines or the image cover, in pixels.
    Engine::Rect Area;
};

// The texts and images of a screen, in the order in which they are drawn.
std::vector<Visible> FindVisible(const Engine::SceneNode& screen);

// What is wrong with the visible texts of a screen, with one line for each fault: texts that run out of their
// places, break within a word, are cut off, or meet other texts or pictures.
std::vector<std::string> FindTextFaults(const Engine::SceneNode& screen);

// The texts of a screen that can be seen, one below the other.
std::string VisibleTexts(const Engine::SceneNode& screen);

// Like FindTextFaults, for the texts in the world.
std::vector<std::string> FindFaultsOfSigns();
