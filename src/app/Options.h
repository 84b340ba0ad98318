#pragma once

#include <optional>
#include <string>
#include <vector>

// What the player asks for on the command line.
struct Options {
    bool IsHelpWanted = false;
    // Play as a phone, with the mouse as a finger.
    bool IsPhone = false;
    // Frames to run off screen; none for the live game.
    std::optional<int> Frames;
    // Where the last picture goes; empty for nowhere.
    std::string Screenshot;
    // A scene to open in place of the game; empty for the game.
    std::string Scene;
    // How many others the local game server brings in, if the player says so.
    std::optional<int> Players;
    // The link that the player followed into the game, or empty.
    std::string Link;
};

// Throws Error with words for the player.
Options ParseOptions(const std::vector<std::string>& arguments);

// What --help prints.
extern const char* const Help;
