#pragma once

namespace Content {

inline constexpr const char* Title = "Zimbary";

// Makes all scenes known and loads the first one.
void Start();

}
