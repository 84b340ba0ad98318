#pragma once

#include <span>
#include <vector>

namespace Content {

// Plays a looping sound of one channel in a hall. Returns samples of two channels, left and right
// alternating: the sound itself in the middle, and its echoes from all sides. They ring on from the end of
// the loop into its start.
std::vector<float> PlayInHall(std::span<const float> loop);

}
