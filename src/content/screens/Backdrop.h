#pragma once

#include "engine/ui/UiImage.h"

namespace Content {

// Fills the object with a picture of the town seen from its hills, for screens without the world behind them.
void AddBackdrop(Engine::SceneNode& screen);

// Adds the backdrop with a card beside the town. New children of the returned node go below the card's title
// and text.
Engine::SceneNode& AddTownCard(Engine::SceneNode& screen, std::string title, std::string text);

// Fills the object with the loading picture that the player sees on the way into the world.
void AddLoadingView(Engine::SceneNode& screen);

// The light and the weather in the picture of the town.
struct TownLook {
    Engine::Color Light = Engine::Color::White;
    // Whether snow lies on the hills and roofs and falls through the air.
    bool IsSnowy = false;
};

// Draws a small picture with a detail of the backdrop.
Engine::Ref<Engine::Texture> DrawTown(const TownLook& look);

// Adds an image with the same detail.
Engine::UiImage& AddTownPicture(Engine::SceneNode& parent, std::string name);

}
