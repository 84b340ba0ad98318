#pragma once

#include "engine/ui/UiImage.h"
#include "store/wallet/CurrencyIconReference.h"

// The game's own money.
namespace Content {

Engine::Ref<Engine::Texture> DrawGem();

void BuildCurrencyIcons(Quenlow::Zimbary::Gameplay::UI::CurrencyIconReference& icons);

// Lets texts show a gem where the game writes a price.
void RegisterGemInTexts();

// A plate with the player's gems, of which a tap leads to where there are more.
Engine::UiImage& AddWallet(Engine::SceneNode& parent);

}
