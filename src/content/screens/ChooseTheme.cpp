#include "boot/choosetheme/ChooseThemeScreen.h"
#include "content/clips/Clips.h"
#include "content/screens/Backdrop.h"
#include "content/screens/MovingPictures.h"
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

struct World {
    const char* Name;
    ServerThemeType Type;
    const char* Title;
    // The tint of the town's picture, which is shown until the clip plays.
    Engine::Color Light;
    void (*Clip)(VideoClip&);
};

constexpr World Worlds[] = {
    {"World", ServerThemeType::Default, "WorldsDefault", {1, 1, 1}, BuildTownClip},
    {"Apocalypse", ServerThemeType::Apocalyptic, "ThemeSleepless", {0.42f, 0.4f, 0.62f}, BuildSleeplessClip},
};

ChooseThemeButton& AddWorld(SceneNode& row, const World& world) {
    UiImage& plate = AddPlate(row, world.Name, Clay);
    plate.Node().Add<LayoutElement>().SetPreferredSize(Vector2(400, 320));
    UiImage& picture = AddTownPicture(plate.Node(), "Picture");
    picture.Rectangle().Fill(12, 84, 12, 12);
    picture.SetColor(world.Light);
    UiText& text = AddText(plate.Node(), "Text", Localized(world.Title), 32, Paper, Alignment::MiddleCenter);
    text.Rectangle().SetPlace({0, 0}, {1, 0}, {0, 42}, {0, 84});
    auto& choice = plate.Node().Add<ChooseThemeButton>();
    choice._button = MakeTweenButton(plate.Node());
    choice._type = world.Type;
    choice._videoController = AddMovingPicture(picture);
    choice._clip = world.Clip;
    choice._placeholder = picture.Sprite();
    return choice;
}

void BuildChooseTheme(SceneNode& root) {
    SceneNode& column = AddTownCard(root, Localized("WorldsTitle"), Localized("WorldsText"));
    column.Require<Rectangle>().SetSizeDelta({920, 400});
    auto& row = AddWidget<HorizontalLayout>(column, "Worlds");
    row.SetSpacing(24);
    row.SetExpands(true, false);
    auto& screen = root.Add<ChooseThemeScreen>();
    for (const World& world : Worlds)
        screen._buttons.emplace_back(AddWorld(row.Node(), world));
    AddButton(
        column, "Back", Localized("Back"), Leaf, [] { ServiceLocator::Get<ScreenManager>()->MoveBack(); });
}

}

void ConfigureChooseTheme(AddressableScreenConfig& config) {
    ConfigureScreen(config, "ChooseTheme", BuildChooseTheme);
    config.CanMoveBackFromHere = true;
    config.CanMoveBackToHere = true;
}

}
