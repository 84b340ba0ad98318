#pragma once

#include "social/card/AttributeCellView.h"
#include "social/card/AttributesDisplayModel.h"
#include "ui/screenflow/UIEntityBaseConfig.h"
#include "world/profile/IUserProfile.h"
#include "world/profile/Roles.h"

namespace Quenlow::Zimbary::Gameplay::Friends::Screen {

// Shows a player's traits. The local player can edit his own; each change is sent to the server at once.
class AttributesDisplay final : public Engine::UiComponent {
public:
    Engine::Handle<AttributesDynamicScrollView> _scrollView;
    // All traits, without duplicates.
    Engine::Handle<ProfileSystem::ListOfTraits> _listOfTraits;
    // The popup for choosing a trait: an AttributeSelectionPopup.
    Engine::Handle<ScreenFlow::UIEntityBaseConfig> _attributeSelectionPopup;
    int _maxAttributesSelected = 0;
    Localization::LocalizationKey _addNewEntryLocalizationKey;

    void Initialize(const ProfileSystem::IUserProfile& profile);

    void OnCreated() override;

private:
    static constexpr auto TRAIT_SELECTION_HEADER = "TraitSelectionHeader";

    using ActionType = AttributeEntry::ActionType;

    std::string NameOf(int trait) const;
    void ShowEntries();
    void AttributeCellClicked(AttributeCellView& cell);
    void OpenSelection();
    // Shows the changed traits and sends them to the server.
    void Submit();

    AttributesDisplayModel _model;
    bool _isLocalPlayer = false;
};

}
