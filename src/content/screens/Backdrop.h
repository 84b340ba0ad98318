#pragma once

#include "engine/ui/UiImage.h"

namespace Content {

// Covers the object with a view of the town from its hills, for screens that have no world behind them.
void AddBackdrop(Engine::SceneNode& screen);

// The same with a card beside the town: what is added to it goes below the title.
Engine::SceneNode& AddTownCard(Engine::SceneNode& screen, std::string title, std::string text);

// Covers the object with what the player sees on his way into the world.
void AddWayToTown(Engine::SceneNode& screen);

// What the light and the weather make of the town.
struct TownLook {
    Engine::Color Light = Engine::Color::White;
    // Whether there is snow on hills and roofs, and in the air.
    bool IsSnowy = false;
};

// A small picture of a part of the same view.
Engine::Ref<Engine::Texture> DrawTown(const TownLook& look);

// The same part, as a picture to look at.
Engine::UiImage& AddTownPicture(Engine::SceneNode& parent, std::string name);

}
