#pragma once

#include "social/card/AttributeCellView.h"
#include "social/card/AttributesDisplayModel.h"
#include "ui/screenflow/UIEntityBaseConfig.h"
#include "world/profile/IUserProfile.h"
#include "world/profile/Roles.h"

namespace Quenlow::Zimbary::Gameplay::Friends::Screen {

// A player's traits. The local player changes his own ones here; the server hears of each change at once.
class AttributesDisplay final : public Engine::UiComponent {
public:
    Engine::Handle<AttributesDynamicScrollView> _scrollView;
    // Each one once.
    Engine::Handle<ProfileSystem::ListOfTraits> _listOfTraits;
    // From which a trait is picked: an AttributeSelectionPopup.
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
    // After a change of the model.
    void Submit();

    AttributesDisplayModel _model;
    bool _isLocalPlayer = false;
};

}
