#include "content/Themes.h"

#include "content/screens/Backdrop.h"
#include "content/sounds/TownMusic.h"
#include "content/town/Sky.h"
#include "engine/core/Runtime.h"
#include "world/items/PrivateServerThemeItem.h"

namespace Content {

using namespace Engine;
using Quenlow::Zimbary::Gameplay::ItemSystem::ListOfItems;
using Quenlow::Zimbary::Gameplay::ItemSystem::Theme::PrivateServerThemeItem;

namespace {

SkyColors SunnySky() {
    return {.Top = {0.35f, 0.63f, 0.90f},
        .Horizon = {0.97f, 0.92f, 0.84f},
        .Bottom = {0.66f, 0.70f, 0.58f},
        .Hills = {0.60f, 0.74f, 0.68f},
        .FarHills = {0.65f, 0.77f, 0.85f},
        .Cloud = {1, 0.99f, 0.96f},
        .CloudShade = {0.72f, 0.79f, 0.88f}};
}

SkyColors NightSky() {
    return {.Top = {0.05f, 0.07f, 0.19f},
        .Horizon = {0.25f, 0.29f, 0.52f},
        .Bottom = {0.10f, 0.12f, 0.22f},
        .Hills = {0.14f, 0.17f, 0.33f},
        .FarHills = {0.18f, 0.21f, 0.41f},
        .Cloud = {0.30f, 0.34f, 0.56f},
        .CloudShade = {0.15f, 0.18f, 0.36f}};
}

SkyColors EveningSky() {
    return {.Top = {0.09f, 0.11f, 0.25f},
        .Horizon = {0.52f, 0.38f, 0.50f},
        .Bottom = {0.20f, 0.21f, 0.32f},
        .Hills = {0.42f, 0.40f, 0.56f},
        .FarHills = {0.44f, 0.38f, 0.55f},
        .Cloud = {0.58f, 0.44f, 0.56f},
        .CloudShade = {0.27f, 0.25f, 0.41f}};
}

// Ids of the themes within their kind of item.
constexpr int TownId = 1;
constexpr int SleeplessId = 2;
constexpr int WinterId = 3;

// The colour of the light over a day, from left to right: the sky's upper colour at night, the horizon's at
// noon.
Ref<Texture> MakeGradient(SkyColors colors) {
    constexpr int Width = 64;
    Image image(Width, 1);
    for (int x = 0; x < Width; ++x) {
        const float noon = std::sin(std::numbers::pi_v<float> * (static_cast<float>(x) + 0.5f) / Width);
        image.At(x, 0) = Lerp(colors.Top, colors.Horizon, noon);
    }
    return Make<Texture>(std::move(image));
}

Ref<PrivateServerThemeItem> Theme(
    int id, const std::string& name, SkyColors (*colors)(), const TownLook& look = {}) {
    const auto theme = Make<PrivateServerThemeItem>();
    theme->SetId(id);
    theme->SetName(name);
    theme->_nameLocalizationKey = {name, name};
    theme->_descriptionLocalizationKey = {name + "Text", ""};
    theme->ListOfThumbs = {DrawTown(look)};
    theme->SkyMaterial = {colors, MakeSky};
    theme->DayLightGradient = {colors, MakeGradient};
    theme->ThemeBgm = Promenade();
    return theme;
}

Ref<PrivateServerThemeItem> WinterEvening() {
    const auto theme = Theme(WinterId, "ThemeWinter", EveningSky, {{0.6f, 0.62f, 0.82f}, true});
    theme->Scene = {._reference = "Winter"};
    theme->ThemeBgm = WinterWalk();
    theme->WaterReflectionColor = {0.2f, 0.25f, 0.45f, 0.17f};
    theme->WaterHorizonColor = {0.4f, 0.35f, 0.5f, 0.17f};
    return theme;
}

Ref<PrivateServerThemeItem> SleeplessTown() {
    const auto theme = Theme(SleeplessId, "ThemeSleepless", NightSky, {{0.42f, 0.47f, 0.78f}});
    theme->Scene = {._reference = "Night"};
    theme->ThemeBgm = NightWatch();
    theme->WaterReflectionColor = {0.1f, 0.14f, 0.34f, 0.17f};
    theme->WaterHorizonColor = {0.22f, 0.26f, 0.46f, 0.17f};
    return theme;
}

}

Daylight DaylightOf(int theme) {
    switch (theme % PrivateServerThemeItem::ITEM_ID_OFFSET) {
    case SleeplessId:
        return {{48, 154, 0}, {0.44f, 0.50f, 0.74f}, {0.34f, 0.38f, 0.58f}, {0.22f, 0.24f, 0.36f},
            NightSky().Horizon};
    case WinterId:
        // Moonlight.
        return {{44, 38, 0}, {0.40f, 0.42f, 0.54f}, {0.40f, 0.43f, 0.55f}, {0.27f, 0.27f, 0.36f},
            EveningSky().Horizon};
    default:
        // Late afternoon.
        return {
            {36, 38, 0}, {1, 0.91f, 0.75f}, {0.75f, 0.70f, 0.71f}, {0.68f, 0.58f, 0.50f}, SunnySky().Horizon};
    }
}

void BuildThemes(ListOfItems& list) {
    list.Items = {Theme(TownId, "ThemeTown", SunnySky), SleeplessTown(), WinterEvening()};
}

}
