#pragma once

#include <string>

namespace Engine {

// The text that the player copies and pastes, which all programs share: Part<Clipboard>(). Without a window,
// the game has one of its own.
class Clipboard {
public:
    std::string Text() const;
    void SetText(std::string text);

private:
    std::string _own;
};

}
