#pragma once

#include <string>

namespace Content {

inline constexpr const char* Title = "Zimbary";

// Makes the authored settings and scenes known.
void Register();

// Loads the first scene, which leads to all else.
void Start();

// Loads a scene that stands for itself, in place of the game. Throws Error if there is none of this name.
void StartScene(const std::string& name);

}
