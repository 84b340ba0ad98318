#pragma once

#include "engine/graphics/Texture.h"

#include <optional>
#include <string>

// Writes the town's news as they are published for the boards in the world.
namespace Content {

// Returns the news file with the cards in all languages. `pictures` is the address of the folder with the
// pictures; it must end with a slash.
std::string WriteNews(const std::string& pictures);

struct NewsPicture {
    std::string FileName;
    Engine::Image Image;
};

// Renders the picture of a card from a small scene that is built and destroyed here. Returns none if there
// are not so many cards.
std::optional<NewsPicture> TakeNewsPicture(std::size_t card);

}
