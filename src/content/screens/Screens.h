#pragma once

#include "ui/screenconfigs/AddressablePopupConfig.h"
#include "ui/screenconfigs/AddressableScreenConfig.h"
#include "ui/screenconfigs/ScreenRegistry.h"
#include "ui/screenflow/ScreenManager.h"

namespace Content {

using Quenlow::Zimbary::Gameplay::UI::AddressablePopupConfig;
using Quenlow::Zimbary::Gameplay::UI::AddressableScreenConfig;

// The manager of all screens, which begins with none.
void BuildScreens(Engine::SceneNode& root);

// Where the game finds its screens.
Engine::Ref<Quenlow::Zimbary::Gameplay::Main::ScreenRegistry> MakeScreenRegistry();

// Where the back key offers to quit.
std::vector<Engine::Handle<Quenlow::ScreenFlow::ScreenConfig>> FirstScreens();

// What all screens have in common: popups can open over them, and over one another. Without more, the back
// key only closes these.
void ConfigureScreen(AddressableScreenConfig& config, std::string name, Engine::BuildFunction build);

// The same for a screen that the player leaves for the one before it, also with the back key.
void ConfigureSideScreen(AddressableScreenConfig& config, std::string name, Engine::BuildFunction build);

// --- Screens, in the order in which a new player comes to them ---

void ConfigureConnection(AddressableScreenConfig& config);
void ConfigureChooseTheme(AddressableScreenConfig& config);
void ConfigureLoading(AddressableScreenConfig& config);
void ConfigureTermsAndPrivacy(AddressableScreenConfig& config);

// --- Screens that the HUD leads to ---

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

// --- Screens that the world leads to ---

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
