#include "social/friends/screen/FriendScreen.h"

#include "engine/values/Text.h"
#include "foundation/scene/DisabledScope.h"
#include "player/players/PlayerService.h"
#include "social/friends/screen/FriendScreenController.h"
#include "ui/fields/SubmitByEnter.h"

namespace Quenlow::Zimbary::Gameplay::Friends::Screen {

using namespace Engine;
using ScreenFlow::ScreenArguments;

void FriendScreen::OnCreated() {
    _tabsController->OnTabChanged().Subscribe(this, [this](int id) {
        OpenTab(TabType(id));
        _onTabChanged.Raise(TabType(id));
    });
    _listView->SubscribeToCells(&Cell::OnRemoveFriendButtonClick, this, &FriendScreen::OnRemoveClicked);
    _listView->SubscribeToCells(&Cell::OnVisitFriendButtonClick, this, &FriendScreen::OnVisitClicked);
    _listView->SubscribeToCells(&Cell::OnAcceptFriendshipButtonClick, this, &FriendScreen::OnAcceptClicked);
    _listView->SubscribeToCells(&Cell::OnRejectFriendshipButtonClick, this, &FriendScreen::OnRejectClicked);
    _submitRequestFriend->OnClick().Subscribe(this, &FriendScreen::OnSubmitClicked);
    Onboarding::SubmitByEnter(*_hashField, _submitRequestFriend);
    _nameField->OnValueChanged().Subscribe(this, &FriendScreen::UpdateSubmitButton);
    _hashField->OnValueChanged().Subscribe(this, &FriendScreen::UpdateSubmitButton);
}

Routine FriendScreen::Show(ScreenArguments) {
    _controller = Make<FriendScreenController>(*this, _removeFriendPopup, _visitFriendPopup, _initialTab);
    return {};
}

Routine FriendScreen::Hide(ScreenArguments) {
    DisposeController();
    return {};
}

void FriendScreen::DisposeController() {
    if (const auto controller = std::exchange(_controller, nullptr))
        controller->Dispose();
}

// --- Tabs ---

void FriendScreen::Initialize(TabType tab) {
    _tabsController->Init(static_cast<int>(tab));
    OpenTab(tab);
}

void FriendScreen::OpenTab(TabType tab) {
    _listView->ScrollToBeginning();
    _visitText->Node().SetActive(tab == TabType::FriendsList);
    _sendRequestGroup->Node().SetActive(_tabConfigs.At(tab).ShowSendRequestField);
    // While the button is hidden, it forgets that it is disabled.
    UpdateSubmitButton({});
}

void FriendScreen::UpdateTabRelatedTexts(TabType tab) {
    _tabTitle->SetText(_tabConfigs.At(tab).Title.Localize());
    _emptyStateText->SetText(_tabConfigs.At(tab).EmptyStateText.Localize());
}

// --- The list ---

FriendScreen::CellData FriendScreen::DataOf(const EntryRef& entry) {
    const auto players = Utils::ServiceLocator::Get<Player::PlayerService>();
    return {entry, players->PlayerAlreadyExists(entry->Profile()->UserId())};
}

void FriendScreen::UpdateFriendsList(const std::vector<EntryRef>& entries, bool isComplete) {
    std::vector<CellData> cells;
    std::ranges::transform(entries, std::back_inserter(cells), DataOf);
    _listView->Generate(std::move(cells));
    _emptyStateText->Node().SetActive(isComplete && entries.empty());
}

void FriendScreen::UpdateSpecificFriend(const EntryRef& entry) {
    for (const Handle<Cell>& cell : _listView->Listing()) {
        if (cell->CellData().FriendshipEntry == entry)
            cell->Init(DataOf(entry));
    }
}

// --- Requests by name ---

void FriendScreen::UpdateSubmitButton(const std::string&) {
    _submitRequestFriend->SetInteractable(!IsBlank(_nameField->Text()) && !IsBlank(_hashField->Text()));
}

void FriendScreen::OnSubmitClicked() {
    {
        const Utils::DisabledScope disabled(*_sendRequestGroup);
        const std::string name = _nameField->Text();
        const std::string hash = _hashField->Text();
        // Before the request, which may return them at once.
        _hashField->SetText("");
        _nameField->SetText("");
        _onRequestFriendSubmitted.Raise(name, hash);
    }
    // He can try again, or ask the next one.
    _nameField->SetFocusAtOpening();
}

void FriendScreen::ReturnRequest(const std::string& name, const std::string& hash) {
    if (!_nameField->Text().empty() || !_hashField->Text().empty())
        return;
    _nameField->SetText(name);
    _hashField->SetText(hash);
    // If he is in the field, he goes on behind the name.
    _nameField->_inputField->OnKey({.Key = "end"});
}

}
