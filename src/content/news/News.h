#pragma once

#include "engine/graphics/Texture.h"

#include <string>
#include <vector>

// The news of the town, as they are published for the boards in the world.
namespace Content {

// The cards in all languages. The address is where the pictures are; it ends with a slash.
std::string WriteNews(const std::string& pictures);

struct NewsPicture {
    std::string FileName;
    Engine::Image Image;
};

// Takes the cards' pictures: of small scenes that are built for them, and go again.
std::vector<NewsPicture> TakeNewsPictures();

}
