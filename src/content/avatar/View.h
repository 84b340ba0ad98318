#pragma once

#include "avatar/view/CharacterView.h"

namespace Content::Avatar {

// Builds the view of a person, scaled for the world. The two provider objects have components that tell the
// animation the person's velocity and whether he stands on the ground.
Quenlow::Zimbary::Gameplay::Avatar::CharacterView& BuildView(
    Engine::SceneNode& view, Engine::SceneNode& velocityProvider, Engine::SceneNode& groundingInfoProvider);

// A fixed appearance, for figures that are not dressed from a player's choices.
struct Looks {
    Engine::Color32 Skin;
    Engine::Color32 Hair;
    // Pairs of a wardrobe slot and the recipe worn in it.
    std::vector<std::pair<std::string, std::string>> Worn;
};

// Dresses a figure directly, without the catalogue of items.
void Dress(AvatarAssembly::AssembledAvatar& avatar, const Looks& looks);

}
