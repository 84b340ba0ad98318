#pragma once

#include <optional>
#include <string>
#include <vector>

// The options of the command line.
struct Options {
    bool IsHelpWanted = false;
    // Play as a phone, with the mouse as a finger.
    bool IsPhone = false;
    // Frames to run off screen; none for the live game.
    std::optional<int> Frames;
    // The file for a picture of the last frame; empty for none.
    std::string Screenshot;
    // A scene to open in place of the game; empty for the game.
    std::string Scene;
    // The number of simulated players on the local game server, if given.
    std::optional<int> Players;
    // The link that the player followed into the game, or empty.
    std::string Link;
};

// Throws Error with a message for the player.
Options ParseOptions(const std::vector<std::string>& arguments);

// The text that --help prints.
extern const char* const Help;
