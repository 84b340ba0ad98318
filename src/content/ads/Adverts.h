#pragma once

#include "engine/graphics/VideoClip.h"

#include <span>

namespace Content {

// An ad that the local network plays.
struct Advert {
    void (*Clip)(Engine::VideoClip&);
    // What it says, as a key of the texts.
    const char* Line;
    // What it is for: a click leads to its page in the store.
    const char* App;
};

std::span<const Advert> Adverts();

}
