#include "flow/themes/DayLightProgression.h"

#include "assets/AddressableExtensions.h"
#include "engine/graphics/Environment.h"
#include "flow/GameController.h"
#include "world/items/ItemService.h"

namespace Quenlow::Zimbary {

using namespace Engine;
using AddressableExtras::AddressableExtensions;
using AddressableExtras::AddressableLoadQueue;
using Gameplay::ItemSystem::ItemService;
using Gameplay::ItemSystem::Theme::PrivateServerThemeItem;
using Gameplay::Main::GameController;
using Gameplay::Utils::ServiceLocator;

namespace {

const int LIGHTING_GRADIENT = ShaderPropertyId("_LightingGradient");
const int LIGHTING_PROGRESSION = ShaderPropertyId("_DayProgression");
const int WATER_CUBEMAP = ShaderPropertyId("_Cube");
const int CUBEMAP_SKYBOX = ShaderPropertyId("_Tex");
const int WATER_REFLECTION_COLOR = ShaderPropertyId("_ReflectColor");
const int WATER_HORIZON_COLOR = ShaderPropertyId("_HorizonColor");

}

void DayLightProgression::OnStarted() {
    const auto game = ServiceLocator::TryGet<GameController>();
    if (!game)
        return;
    if (game->CurrentTheme() != 0)
        ApplyTheme(
            ServiceLocator::Get<ItemService>()->TryGetItem<PrivateServerThemeItem>(game->CurrentTheme()));
    game->ThemeChangedEvent().Subscribe(this, &DayLightProgression::ApplyTheme);
}

void DayLightProgression::OnDestroyed() {
    _source.Cancel();
    if (_themeHandles)
        std::exchange(_themeHandles, {})->Dispose();
    if (const auto game = ServiceLocator::TryGet<GameController>())
        game->ThemeChangedEvent().Unsubscribe(this, &DayLightProgression::ApplyTheme);
}

void DayLightProgression::ApplyTheme(const ThemeItem& item) {
    if (!item)
        return;
    _source.Cancel();
    _source = CancellationSource();
    ApplyThemeAsync(item, _source.Token()).Forget();
}

Task<> DayLightProgression::ApplyThemeAsync(ThemeItem item, CancellationToken token) {
    const auto queue = ServiceLocator::Get<AddressableLoadQueue>();
    const auto sky = co_await AddressableExtensions::Load(*queue, this, item->SkyMaterial, token);
    AddressableExtras::LoadedAsset<Texture> gradient;
    try {
        gradient = co_await AddressableExtensions::Load(*queue, this, item->DayLightGradient, token);
        token.ThrowIfCancelled();
    } catch (...) {
        sky.Dispose();
        gradient.Dispose();
        throw;
    }
    const auto former = std::exchange(_themeHandles, Make<ThemeOperationHandles>(gradient, sky));
    Show(*item);
    if (former)
        former->Dispose();
}

void DayLightProgression::Show(const PrivateServerThemeItem& item) const {
    const Ref<Material>& sky = _themeHandles->SkyMaterial.Value();
    Part<Environment>().SetSkyMaterial(sky);
    auto& globals = Part<ShaderGlobals>();
    globals.SetTexture(LIGHTING_GRADIENT, _themeHandles->DaylightGradient.Value());
    globals.SetFloat(LIGHTING_PROGRESSION, DayProgression);
    globals.SetTexture(WATER_CUBEMAP, sky->TextureOf(CUBEMAP_SKYBOX));
    globals.SetColor(WATER_REFLECTION_COLOR, item.WaterReflectionColor);
    globals.SetColor(WATER_HORIZON_COLOR, item.WaterHorizonColor);
}

}
