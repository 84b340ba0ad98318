#include "content/toolkit/Toolkit.h"

#include "content/hud/Hud.h"
#include "content/toolkit/Controls.h"
#include "content/toolkit/Lists.h"
#include "content/toolkit/Look.h"
#include "content/toolkit/Popups.h"
#include "content/toolkit/Toasts.h"
#include "ui/screenflow/LegacyInputSystemEscapeKeyBehaviour.h"

namespace Content {

using namespace Engine;
using namespace Quenlow::ScreenFlow;

namespace {

struct Page {
    const char* Title;
    void (*Configure)(AddressableScreenConfig&);
};

constexpr Page Pages[] = {
    {"Controls", ConfigureControlsPage},
    {"Popups", ConfigurePopupsPage},
    {"Toasts", ConfigureToastsPage},
    {"List", ConfigureListPage},
    {"Grid", ConfigureGridPage},
};

void BuildMenu(SceneNode& root) {
    SceneNode& column = MakePage(root, "Zimbary", "What screens are made of:");
    for (const Page& page : Pages) {
        AddButton(column, page.Title, page.Title, Clay,
            [configure = page.Configure] { Screens().SendTrigger(AssetOf(configure)); });
    }
    AddBackButton(column);
}

void ConfigureMenu(AddressableScreenConfig& config) {
    ConfigurePage(config, "Menu", BuildMenu);
}

void ConfigureManager(ScreenManagerConfig& config) {
    config.Screens = {AssetOf(ConfigureHud), AssetOf(ConfigureMenu)};
    for (const Page& page : Pages)
        config.Screens.emplace_back(AssetOf(page.Configure));
}

Routine Finish(Handle<Tween> tween) {
    co_await WaitWhile([tween] { return tween && tween->IsPlaying(); });
}

}

Routine SlidingScreen::Show(ScreenArguments) {
    _slide->Restart();
    return Finish(_slide);
}

Routine SlidingScreen::Hide(ScreenArguments) {
    _slide->PlayBackwards();
    return Finish(_slide);
}

SceneNode& MakePage(SceneNode& screen, std::string title, std::string text) {
    SceneNode& column = AddColumn(screen, std::move(title), std::move(text));
    auto& slide = column.Add<MoveTween>();
    slide._from = Vector3(-600, 0, 0);
    slide._to = Vector3(60, 0, 0);
    slide._easing = Easing::OutCubic;
    screen.Add<SlidingScreen>()._slide = slide;
    return column;
}

void AddBackButton(SceneNode& column) {
    AddButton(column, "Back", "Back", Leaf, [] { Screens().MoveBack(); });
}

void ConfigurePage(AddressableScreenConfig& config, std::string name, BuildFunction build) {
    config.SetName(std::move(name));
    config._asset->_assetReference = build;
    config.AllowPopups = true;
    config.AllowStackablePopups = true;
    config.CanMoveBackFromHere = true;
    config.CanMoveBackToHere = true;
    config.BackKeyBehaviour = BackKeyBehaviour::CloseFirstPopup;
}

void BuildScreens(SceneNode& root) {
    root.SetName("Screens");
    root.Add<Canvas>();
    auto& scaler = root.Add<CanvasScaler>();
    scaler.SetReferenceResolution({1920, 1080});
    scaler.SetMatch(0.5f);
    root.Add<CanvasRaycaster>();
    auto& manager = root.Add<ScreenManager>();
    manager.Config = AssetOf(ConfigureManager);
    manager.StartScreen = AssetOf(ConfigureHud);
    root.Add<LegacyInputSystemEscapeKeyBehaviour>();
}

void ShowToolkit() {
    Screens().SendTrigger(AssetOf(ConfigureMenu));
}

ScreenManager& Screens() {
    return *FindAny<ScreenManager>();
}

}
