#pragma once

namespace Content {

inline constexpr const char* Title = "Zimbary";

// Makes all scenes known and loads the square, with the toolkit's screens over it.
void Start();

}
