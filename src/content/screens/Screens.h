#pragma once

#include "ui/screenconfigs/AddressablePopupConfig.h"
#include "ui/screenconfigs/AddressableScreenConfig.h"
#include "ui/screenconfigs/ScreenRegistry.h"
#include "ui/screenflow/ScreenManager.h"

namespace Content {

using Quenlow::Zimbary::Gameplay::UI::AddressablePopupConfig;
using Quenlow::Zimbary::Gameplay::UI::AddressableScreenConfig;

// Builds the manager of all screens. It shows none at first.
void BuildScreens(Engine::SceneNode& root);

// Makes the registry by which the game's code finds its screens.
Engine::Ref<Quenlow::Zimbary::Gameplay::Main::ScreenRegistry> MakeScreenRegistry();

// The screens on which the back key offers to quit the game.
std::vector<Engine::Handle<Quenlow::ScreenFlow::ScreenConfig>> FirstScreens();

// Configures what all screens have in common: popups can open over them and over one another, and the back
// key closes the topmost popup but does not leave the screen.
void ConfigureScreen(AddressableScreenConfig& config, std::string name, Engine::BuildFunction build);

// Configures a screen that the player can leave for the previous one, also with the back key.
void ConfigureSideScreen(AddressableScreenConfig& config, std::string name, Engine::BuildFunction build);

// --- Screens before the world, in the order in which a new player sees them ---

void ConfigureConnection(AddressableScreenConfig& config);
void ConfigureChooseTheme(AddressableScreenConfig& config);
void ConfigureLoading(AddressableScreenConfig& config);
void ConfigureTermsAndPrivacy(AddressableScreenConfig& config);

// --- Screens that open from the HUD ---

void ConfigureSettings(AddressableScreenConfig& config);
void ConfigureStore(AddressableScreenConfig& config);
void ConfigureHouses(AddressableScreenConfig& config);
void ConfigurePlots(AddressableScreenConfig& config);
void ConfigureVehicles(AddressableScreenConfig& config);
void ConfigureGestures(AddressableScreenConfig& config);
void ConfigureHoldables(AddressableScreenConfig& config);
void ConfigureColors(AddressableScreenConfig& config);
void ConfigureMusic(AddressableScreenConfig& config);
void ConfigureFriends(AddressableScreenConfig& config);
void ConfigurePlayerCard(AddressableScreenConfig& config);
void ConfigureWorlds(AddressableScreenConfig& config);

// --- Screens that open from things in the world ---

void ConfigureJob(AddressableScreenConfig& config);
void ConfigureEndOfJob(AddressableScreenConfig& config);

// --- Popups ---

void ConfigureLogin(AddressablePopupConfig& config);
void ConfigureResetPassword(AddressablePopupConfig& config);
void ConfigureRegisterAccount(AddressablePopupConfig& config);
void ConfigureNickname(AddressablePopupConfig& config);
void ConfigureWhatsNew(AddressablePopupConfig& config);
void ConfigureRound(AddressablePopupConfig& config);
void ConfigureHuntResult(AddressablePopupConfig& config);
void ConfigureHuntRewards(AddressablePopupConfig& config);
void ConfigureReportPlayer(AddressablePopupConfig& config);
void ConfigureOffer(AddressablePopupConfig& config);
void ConfigurePassOffers(AddressablePopupConfig& config);
void ConfigureCreateWorld(AddressablePopupConfig& config);
void ConfigureEditWorld(AddressablePopupConfig& config);
void ConfigureThemeSelection(AddressablePopupConfig& config);

}
