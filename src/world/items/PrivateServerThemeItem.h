/*
 * Gathers the parts of a world theme in one catalogue item. Scene, sky material, light gradient
 * and music are addressable references, while the thumbnails are plain references to textures.
 */
#pragma once

#include "assets/AddressableScene.h"
#include "audio/events/AAudioEventData.h"
#include "engine/graphics/Material.h"
#include "world/items/AItem.h"

namespace Quenlow::Zimbary::Gameplay::ItemSystem::Theme {

// A theme of the world: its scene, sky, light and music.
class PrivateServerThemeItem final : public AItem {
public:
    std::vector<Engine::Ref<Engine::Texture>> ListOfThumbs;
    AddressableExtras::AddressableScene Scene;
    AddressableExtras::AddressableAsset<Engine::Material> SkyMaterial;
    AddressableExtras::AddressableAsset<Engine::Texture> DayLightGradient;
    // Both water colours start with the same value, so reflection and horizon look alike in a
    // theme that sets neither.
    Engine::Color WaterReflectionColor{0, 1, 1, 0.17f};
    Engine::Color WaterHorizonColor{0, 1, 1, 0.17f};
    AddressableExtras::AddressableAsset<::QLCore::AudioSystem::EventData::AAudioEventData> ThemeBgm;

    int ItemIdOffsetTimes() const override { return 8; }
};

}
