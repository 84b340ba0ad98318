#pragma once

namespace Content {

inline constexpr const char* Title = "Zimbary";

// Makes the authored settings and scenes known.
void Register();

// Loads the first scene, which leads to all else.
void Start();

}
