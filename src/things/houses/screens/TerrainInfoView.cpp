#include "things/houses/screens/TerrainInfoView.h"

#include "engine/values/Text.h"

namespace Quenlow::Zimbary::Gameplay::House::Screen {

using namespace Engine;

namespace {

// Some players have no name yet.
std::string TextOr(const std::string& text, const char* otherwise) {
    return IsBlank(text) ? otherwise : text;
}

}

void TerrainInfoView::SetOwnership(const Ref<ProfileSystem::IUserProfile>& owner, int houseNumber) const {
    _terrainNumber->SetText(_houseNumberKey.Localize(houseNumber));
    _playerInfo->SetActive(static_cast<bool>(owner));
    _vacancyInfo->SetActive(!owner);
    if (!owner)
        return;
    _thumbnail->LoadPlayerThumb(*owner);
    _hashtag->SetText("#" + TextOr(owner->NicknameHash(), "---"));
    _playerName->SetText(TextOr(owner->Nickname(), "???"));
}

}
