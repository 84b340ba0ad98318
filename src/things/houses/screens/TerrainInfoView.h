#pragma once

#include "avatar/portraits/PlayerThumbnail.h"
#include "engine/ui/UiText.h"
#include "localization/LocalizationKey.h"

namespace Quenlow::Zimbary::Gameplay::House::Screen {

// Tells which plot the player looks at, and who lives there.
class TerrainInfoView final : public Engine::Component {
public:
    Engine::Handle<Engine::UiText> _terrainNumber;
    // There while the plot is free.
    Engine::Handle<Engine::SceneNode> _vacancyInfo;
    // There while somebody lives on it.
    Engine::Handle<Engine::SceneNode> _playerInfo;
    // With a place for the number.
    Localization::LocalizationKey _houseNumberKey;
    Engine::Handle<PlayerThumbGenerator::PlayerThumbnail> _thumbnail;
    Engine::Handle<Engine::UiText> _playerName;
    Engine::Handle<Engine::UiText> _hashtag;

    // Without an owner, the plot is free.
    void SetOwnership(const Engine::Ref<ProfileSystem::IUserProfile>& owner, int houseNumber) const;
};

}
