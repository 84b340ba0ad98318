#include "content/screens/Screens.h"

#include "activities/shooter/ui/ShooterGameScreenBehavior.h"
#include "content/dressing/DressingRoom.h"
#include "content/hud/Hud.h"
#include "content/hud/Minimap.h"
#include "content/toolkit/Look.h"
#include "content/toolkit/Popups.h"
#include "engine/ui/Widgets.h"
#include "privateserver/screens/edit/EditPrivateServerController.h"
#include "privateserver/screens/PrivateServerScreenBehavior.h"
#include "ui/screenflow/NewInputSystemEscapeKeyBehaviour.h"

namespace Content {

using namespace Engine;
using namespace Quenlow::ScreenFlow;
using namespace Quenlow::Zimbary::Gameplay::PrivateServer::Screen;
using Quenlow::Zimbary::Gameplay::Main::ScreenRegistry;
using Quenlow::Zimbary::Gameplay::Shooter::UI::ShooterGameScreenBehavior;

namespace {

void ConfigureManager(ScreenManagerConfig& config) {
    config.Screens = {AssetOf(ConfigureConnection), AssetOf(ConfigureChooseTheme), AssetOf(ConfigureLoading),
        AssetOf(ConfigureTermsAndPrivacy), AssetOf(ConfigureAvatarCreation), AssetOf(ConfigureWardrobe),
        AssetOf(ConfigureHud), AssetOf(ConfigureMap), AssetOf(ConfigureSettings), AssetOf(ConfigureStore),
        AssetOf(ConfigureHouses), AssetOf(ConfigurePlots), AssetOf(ConfigureVehicles),
        AssetOf(ConfigureGestures), AssetOf(ConfigureHoldables), AssetOf(ConfigureColors),
        AssetOf(ConfigureMusic), AssetOf(ConfigureJob), AssetOf(ConfigureEndOfJob), AssetOf(ConfigureFriends),
        AssetOf(ConfigurePlayerCard), AssetOf(ConfigureWorlds)};
    config.Popups = {AssetOf(ConfigureMessage), AssetOf(ConfigureWaiting), AssetOf(ConfigureLogin),
        AssetOf(ConfigureResetPassword), AssetOf(ConfigureRegisterAccount), AssetOf(ConfigureNickname),
        AssetOf(ConfigureWhatsNew), AssetOf(ConfigureRound), AssetOf(ConfigureHuntResult),
        AssetOf(ConfigureHuntRewards), AssetOf(ConfigureReportPlayer), AssetOf(ConfigureOffer),
        AssetOf(ConfigurePassOffers), AssetOf(ConfigureCreateWorld), AssetOf(ConfigureEditWorld),
        AssetOf(ConfigureThemeSelection)};
}

}

void BuildScreens(SceneNode& root) {
    root.SetName("Screens");
    AddCanvas(root);
    root.Add<CanvasRaycaster>();
    root.Add<ScreenManager>().Config = AssetOf(ConfigureManager);
    root.Add<NewInputSystemEscapeKeyBehaviour>();
}

Ref<ScreenRegistry> MakeScreenRegistry() {
    const auto registry = Make<ScreenRegistry>();
    registry->_connection = AssetOf(ConfigureConnection);
    registry->_onboarding = AssetOf(ConfigureAvatarCreation);
    registry->_mainHud = AssetOf(ConfigureHud);
    registry->_loading = AssetOf(ConfigureLoading);
    registry->_waiting = AssetOf(ConfigureWaiting);
    registry->_generic = AssetOf(ConfigureMessage);
    registry->_termsAndPrivacy = AssetOf(ConfigureTermsAndPrivacy);
    registry->_login = AssetOf(ConfigureLogin);
    registry->_triggeredScreens = {{"ChooseThemeScreen", AssetOf(ConfigureChooseTheme)},
        {"MinimapScreen", AssetOf(ConfigureMap)}, {"Wardrobe", AssetOf(ConfigureWardrobe)},
        {"Settings", AssetOf(ConfigureSettings)}, {"StoreScreen", AssetOf(ConfigureStore)},
        {"Houses", AssetOf(ConfigureHouses)}, {"TerrainScreen", AssetOf(ConfigurePlots)},
        {"Vehicles", AssetOf(ConfigureVehicles)}, {"Gestures", AssetOf(ConfigureGestures)},
        {"Holdables", AssetOf(ConfigureHoldables)}, {"ColorSelectionScreen", AssetOf(ConfigureColors)},
        {"MusicScreen", AssetOf(ConfigureMusic)}, {"Job", AssetOf(ConfigureJob)},
        {"EndActivityScreen", AssetOf(ConfigureEndOfJob)}, {"Friends", AssetOf(ConfigureFriends)},
        {"PlayerDetailScreen", AssetOf(ConfigurePlayerCard)},
        {PrivateServerScreenBehavior::PRIVATE_SERVER_SCREEN_KEY, AssetOf(ConfigureWorlds)}};
    registry->_triggeredPopups = {{"WhatsNew", AssetOf(ConfigureWhatsNew)},
        {"DeliveryStartPopup", AssetOf(ConfigureRound)},
        {ShooterGameScreenBehavior::SHOOTER_RESULT_POPUP_KEY, AssetOf(ConfigureHuntResult)},
        {ShooterGameScreenBehavior::SHOOTER_REWARD_TRACK_SCREEN_KEY, AssetOf(ConfigureHuntRewards)},
        {"ContextualHardCurrencyStorePopup", AssetOf(ConfigureOffer)},
        {"ContextualContentPassStorePopup", AssetOf(ConfigurePassOffers)},
        {PrivateServerScreenBehavior::CREATE_PRIVATE_SERVER_SCREEN_KEY, AssetOf(ConfigureCreateWorld)},
        {PrivateServerScreenBehavior::EDIT_PRIVATE_SERVER_SCREEN_KEY, AssetOf(ConfigureEditWorld)},
        {EditPrivateServerPopup::EditPrivateServerController::THEME_SCREEN,
            AssetOf(ConfigureThemeSelection)}};
    return registry;
}

std::vector<Handle<ScreenConfig>> FirstScreens() {
    return {AssetOf(ConfigureConnection), AssetOf(ConfigureHud)};
}

void ConfigureScreen(AddressableScreenConfig& config, std::string name, BuildFunction build) {
    config.SetName(std::move(name));
    config._asset->_assetReference = build;
    config.AllowPopups = true;
    config.AllowStackablePopups = true;
    config.BackKeyBehaviour = BackKeyBehaviour::CloseFirstPopup;
}

void ConfigureSideScreen(AddressableScreenConfig& config, std::string name, BuildFunction build) {
    ConfigureScreen(config, std::move(name), build);
    config.CanMoveBackFromHere = true;
}

}
