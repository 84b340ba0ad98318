#include "content/tour/Tour.h"

#include "content/toolkit/Look.h"
#include "content/tour/Controls.h"
#include "content/tour/Lists.h"
#include "content/tour/Messages.h"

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
    ConfigureScreen(config, std::move(name), build);
    config.CanMoveBackFromHere = true;
    config.CanMoveBackToHere = true;
}

void ShowTour() {
    Screens().SendTrigger(AssetOf(ConfigureMenu));
}

ScreenManager& Screens() {
    return *FindAny<ScreenManager>();
}

}
