#include "boot/choosetheme/ChooseThemeScreen.h"
#include "content/screens/Backdrop.h"
#include "content/screens/Screens.h"
#include "content/texts/Texts.h"
#include "content/toolkit/Look.h"
#include "foundation/services/ServiceLocator.h"

namespace Content {

using namespace Engine;
using Quenlow::ScreenFlow::ScreenManager;
using Quenlow::Zimbary::Gameplay::ChooseThemeScreen::ChooseThemeButton;
using Quenlow::Zimbary::Gameplay::ChooseThemeScreen::ChooseThemeScreen;
using Quenlow::Zimbary::Gameplay::ChooseThemeScreen::ServerThemeType;
using Quenlow::Zimbary::Gameplay::Utils::ServiceLocator;

namespace {

ChooseThemeButton& AddWorld(SceneNode& column, ServerThemeType type, std::string title) {
    UiImage& plate = AddPlate(column, "World", Clay);
    plate.Node().Add<LayoutElement>().SetPreferredSize(Vector2(400, 320));
    AddTownPicture(plate.Node(), "Picture").Rectangle().Fill(12, 84, 12, 12);
    UiText& text = AddText(plate.Node(), "Text", std::move(title), 32, Paper, Alignment::MiddleCenter);
    text.Rectangle().SetPlace({0, 0}, {1, 0}, {0, 42}, {0, 84});
    auto& choice = plate.Node().Add<ChooseThemeButton>();
    choice._button = GiveWay(plate.Node());
    choice._type = type;
    return choice;
}

void BuildChooseTheme(SceneNode& root) {
    SceneNode& column = AddTownCard(root, Say("WorldsTitle"), Say("WorldsText"));
    root.Add<ChooseThemeScreen>()._buttons = {
        AddWorld(column, ServerThemeType::Default, Say("WorldsDefault"))};
    AddButton(column, "Back", Say("Back"), Leaf, [] { ServiceLocator::Get<ScreenManager>()->MoveBack(); });
}

}

void ConfigureChooseTheme(AddressableScreenConfig& config) {
    ConfigureScreen(config, "ChooseTheme", BuildChooseTheme);
    config.CanMoveBackFromHere = true;
    config.CanMoveBackToHere = true;
}

}
