#include "content/town/Sun.h"

#include "content/Themes.h"
#include "engine/core/Runtime.h"
#include "engine/graphics/Environment.h"
#include "engine/graphics/Light.h"
#include "flow/GameController.h"

namespace Content {

using namespace Engine;
using Quenlow::Zimbary::Gameplay::Main::GameController;
using Quenlow::Zimbary::Gameplay::Utils::ServiceLocator;

void Sun::OnCreated() {
    Node().Add<Light>();
    const auto game = ServiceLocator::TryGet<GameController>();
    ApplyTheme(game ? game->CurrentTheme() : 0);
}

void Sun::OnStarted() {
    if (const auto game = ServiceLocator::TryGet<GameController>())
        game->ThemeChangedEvent().Subscribe(this, &Sun::OnThemeChanged);
}

void Sun::OnDestroyed() {
    if (const auto game = ServiceLocator::TryGet<GameController>())
        game->ThemeChangedEvent().Unsubscribe(this, &Sun::OnThemeChanged);
}

void Sun::OnThemeChanged(const ThemeItem& item) {
    if (item)
        ApplyTheme(item->Id());
}

void Sun::ApplyTheme(int theme) {
    const Daylight daylight = DaylightOf(theme);
    Node().Transform().SetLocalEuler(daylight.SunEuler);
    Node().Require<Light>().SetColor(daylight.Sun);
    auto& environment = Part<Environment>();
    environment.SetAmbientLight(daylight.Sky, daylight.Ground);
    environment.SetFog(daylight.Haze, 70, 330);
}

}
