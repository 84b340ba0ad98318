#pragma once

#include "engine/ui/UiImage.h"
#include "store/wallet/CurrencyIconReference.h"

// Gems, the game's currency.
namespace Content {

Engine::Ref<Engine::Texture> DrawGem();

void BuildCurrencyIcons(Quenlow::Zimbary::Gameplay::UI::CurrencyIconReference& icons);

// Registers the gem sprite that texts show with a price.
void RegisterGemInTexts();

// Adds a plate with the number of the player's gems. A tap on it opens the store.
Engine::UiImage& AddWallet(Engine::SceneNode& parent);

}
