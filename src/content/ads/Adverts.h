#pragma once

#include "engine/graphics/VideoClip.h"

#include <span>

namespace Content {

// An advert that the local ad network shows.
struct Advert {
    void (*Clip)(Engine::VideoClip&);
    // The text key of the advert's line.
    const char* Line;
    // The package id of the advertised app. A click opens its store page.
    const char* App;
};

std::span<const Advert> Adverts();

}
