#pragma once

#include "engine/graphics/Texture.h"

#include <string>
#include <vector>

// Writes the town's news as they are published for the boards in the world.
namespace Content {

// Returns the news file with the cards in all languages. `pictures` is the address of the folder with the
// pictures; it must end with a slash.
std::string WriteNews(const std::string& pictures);

struct NewsPicture {
    std::string FileName;
    Engine::Image Image;
};

// Renders the cards' pictures from small scenes that are built and destroyed here.
std::vector<NewsPicture> TakeNewsPictures();

}
