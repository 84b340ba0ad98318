#pragma once

#include <string>

namespace Content {

inline constexpr const char* Title = "Zimbary";

// Registers the authored settings, assets and scenes with the engine. Call it once, before a scene is loaded.
void Register();

// Loads the first scene of the game.
void Start();

// Loads another scene in place of the game. Throws Error if there is none with this name.
void StartScene(const std::string& name);

}
