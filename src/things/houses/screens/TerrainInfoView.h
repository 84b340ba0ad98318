#pragma once

#include "avatar/portraits/PlayerThumbnail.h"
#include "engine/ui/UiText.h"
#include "localization/LocalizationKey.h"

namespace Quenlow::Zimbary::Gameplay::House::Screen {

// Shows the number of the current plot, and its owner.
class TerrainInfoView final : public Engine::Component {
public:
    Engine::Handle<Engine::UiText> _terrainNumber;
    // Visible while the plot is free.
    Engine::Handle<Engine::SceneNode> _vacancyInfo;
    // Visible while the plot has an owner.
    Engine::Handle<Engine::SceneNode> _playerInfo;
    // Has a placeholder for the number.
    Localization::LocalizationKey _houseNumberKey;
    Engine::Handle<PlayerThumbGenerator::PlayerThumbnail> _thumbnail;
    Engine::Handle<Engine::UiText> _playerName;
    Engine::Handle<Engine::UiText> _hashtag;

    // Pass none as the owner of a free plot.
    void SetOwnership(const Engine::Ref<ProfileSystem::IUserProfile>& owner, int houseNumber) const;
};

}
