#pragma once

#include "avatar/view/CharacterView.h"

namespace Content::Avatar {

// Shows a person, at its size in the world. Whoever moves it says how fast it is and whether it stands:
// objects with components that know.
Quenlow::Zimbary::Gameplay::Avatar::CharacterView& BuildView(
    Engine::SceneNode& view, Engine::SceneNode& velocityProvider, Engine::SceneNode& groundingInfoProvider);

// What somebody looks like who has chosen nothing.
struct Looks {
    Engine::Color32 Skin;
    Engine::Color32 Hair;
    // Recipes by the slots of the wardrobe.
    std::vector<std::pair<std::string, std::string>> Worn;
};

// Dresses a figure without the catalogue.
void Dress(AvatarAssembly::AssembledAvatar& avatar, const Looks& looks);

}
