#pragma once

#include "engine/device/Image.h"

#include <filesystem>
#include <set>
#include <string>

// Pictures of all that players read, for people who judge a translation. They are only taken if the
// environment variable SCREEN_PICTURES names a folder for them:
// SCREEN_PICTURES=/tmp/pictures build/check/test_boot --gtest_filter='*EveryScreenTest*/es_phone'
class ScreenPictures {
public:
    // The name of a folder for the pictures within that folder.
    explicit ScreenPictures(const std::string& name);

    // Whether a picture with these texts is wanted: there is none yet.
    bool Lacks(const std::string& texts);

    // Writes a picture, in a size that is small but legible.
    void Keep(const std::string& name, const Engine::Image& picture);

    // Takes a picture of each text in the world, from its front.
    void TakeSigns();

private:
    std::filesystem::path _folder;
    std::set<std::string> _texts;
    int _count = 0;
};
