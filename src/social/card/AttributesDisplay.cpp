#include "social/card/AttributesDisplay.h"

#include "player/commands/PlayerFilters.h"
#include "session/connection/ConnectionController.h"
#include "session/features/EntityFeature.h"
#include "social/card/AttributeSelectionPopup.h"
#include "ui/screenflow/ScreenManager.h"

namespace Quenlow::Zimbary::Gameplay::Friends::Screen {

using namespace Engine;
using Localization::LocalizationKey;
using ProfileSystem::Trait;
using ProfileSystem::TraitId;
using Utils::ServiceLocator;

void AttributesDisplay::OnCreated() {
    _scrollView->SubscribeToCells(
        &AttributeCellView::OnClick, this, &AttributesDisplay::AttributeCellClicked);
}

void AttributesDisplay::Initialize(const ProfileSystem::IUserProfile& profile) {
    std::vector<int> all;
    for (const Ref<Trait>& trait : _listOfTraits->Traits)
        all.push_back(static_cast<int>(trait->_id));
    std::vector<int> selected;
    for (const TraitId trait : profile.Traits())
        selected.push_back(static_cast<int>(trait));
    _model = AttributesDisplayModel(_maxAttributesSelected, std::move(all), std::move(selected));
    _isLocalPlayer = ProfileSystem::ProfileExtension::IsLocalPlayer(profile);
    ShowEntries();
}

std::string AttributesDisplay::NameOf(int trait) const {
    const auto found = std::ranges::find(_listOfTraits->Traits, TraitId(trait), &Trait::_id);
    return (*found)->_localizationKey.Localize();
}

void AttributesDisplay::ShowEntries() {
    std::vector<AttributeEntry> entries;
    for (const int trait : _model.SelectedAttributes())
        entries.push_back(
            {trait, NameOf(trait), _isLocalPlayer ? std::optional(ActionType::Remove) : std::nullopt});
    if (_isLocalPlayer && !_model.IsFull())
        entries.push_back({{}, _addNewEntryLocalizationKey.Localize(), ActionType::Add});
    _scrollView->Generate(std::move(entries));
}

void AttributesDisplay::AttributeCellClicked(AttributeCellView& cell) {
    const AttributeEntry entry = cell.Entry();
    if (entry.ActionButton == ActionType::Add)
        OpenSelection();
    else if (entry.ActionButton == ActionType::Remove && _model.RemoveAttribute(*entry.Id))
        Submit();
}

void AttributesDisplay::OpenSelection() {
    AttributeSelectionPopup::Args args;
    args.Title = LocalizationKey(TRAIT_SELECTION_HEADER, "").Localize();
    for (const int trait : _model.AvailableAttributes())
        args.Attributes.push_back({trait, NameOf(trait), ActionType::Add});
    args.OnAttributeSelected = {this, [this](const AttributeEntry& chosen) {
                                    if (_model.SelectAttribute(*chosen.Id))
                                        Submit();
                                }};
    ServiceLocator::Get<ScreenFlow::ScreenManager>()->SendTrigger(_attributeSelectionPopup, args);
}

void AttributesDisplay::Submit() {
    ShowEntries();
    if (const auto& connection = ServiceLocator::Get<Connection::ConnectionController>()->Connection())
        connection->Entity->SendTraitsUpdate(_model.SelectedAttributes());
}

}
