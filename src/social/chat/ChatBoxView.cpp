/*
 * Passes what the player does with the controls on to the chat controller as events of its own,
 * and formats chat lines as rich text. Whether there is a controller at all is decided on
 * creation: without a chat service or where chat is restricted, the box and its open button are
 * switched off and nothing is subscribed.
 */
#include "social/chat/ChatBoxView.h"

#include "engine/tasks/Waits.h"
#include "engine/ui/ControlSelection.h"
#include "foundation/helpers/StringExtension.h"
#include "foundation/services/ServiceLocator.h"
#include "session/location/GeoLocationService.h"
#include "ui/input/InputManager.h"

#include <fmt/format.h>

namespace Quenlow::Zimbary::Gameplay::ChatSystem {

using namespace Engine;
using Utils::ServiceLocator;
using Vostra::VXCore::Utils::Extensions::EscapeTags;

void ChatBoxView::OnCreated() {
    const auto location = ServiceLocator::TryGet<Location::GeoLocationService>();
    if (!ServiceLocator::TryGet<ChatService>() || (location && location->IsChatRestricted())) {
        _openButton->Node().SetActive(false);
        Node().SetActive(false);
        return;
    }
    // The order matters: the controller subscribes to this view's events when it is made, so it
    // must be there before the controls raise them, and the tab is chosen last so that both links
    // are in place.
    _controller = Make<ChatBoxController>(this);
    SubscribeToControls();
    _tabsController->ChangeTabSelected(ChannelType::ROOM);
}

void ChatBoxView::SubscribeToControls() {
    _openButton->OnClick().Subscribe(this, [this] { _onOpenButtonClick.Raise(); });
    _expandButton->Clicked().Subscribe(this, [this] { _onExpandButtonClick.Raise(); });
    _condensedTextButton->Clicked().Subscribe(this, [this] { _onCondensedTextButtonClick.Raise(); });
    _inputField->Submitted().Subscribe(
        this, [this](const std::string& text) { _onInputTextSubmit.Raise(text); });
    _inputField->Selected().Subscribe(
        this, [this](const std::string& text) { _onInputTextSelect.Raise(text); });
    _inputField->Deselected().Subscribe(
        this, [this](const std::string& text) { _onInputTextDeselect.Raise(text); });
    _tabsController->OnTabChanged().Subscribe(
        this, [this](int id) { _onChannelTabChanged.Raise(static_cast<ChannelType>(id)); });
    ServiceLocator::Get<InputSystem::InputManager>()
        ->BaseInputActions()
        .HUD()
        .OpenChat()
        .Performed()
        .Subscribe(this, &ChatBoxView::OnOpenChatKey);
}

void ChatBoxView::OnOpenChatKey(const InputActionContext&) {
    // If a control is selected, the key selects the next one.
    if (!Part<ControlSelection>().Selected())
        _controller->Toggle();
}

void ChatBoxView::OnDestroyed() {
    // The field is emptied before Dispose runs. It is already null where chat was restricted.
    if (_controller)
        std::exchange(_controller, nullptr)->Dispose();
}

void ChatBoxView::ShowExpanded(bool isExpanded) const {
    _expandedViewport->SetActive(isExpanded);
    _minimizedViewport->SetActive(!isExpanded);
}

Task<> ChatBoxView::ScrollChatToBottom() {
    co_await NextFrame(LifeToken());
    _chatScroll->SetVerticalPosition(0);
}

// The line feed at the end separates the lines of the log, as the model simply strings them
// together.
std::string ChatBoxView::FormatChatBoxEntry(
    const std::string& senderName, const std::string& message, EntryStyle relationship, bool isLocal) const {
    return ColoredSenderName(senderName, relationship, isLocal) + " " + EscapeTags(message) + "\n";
}

std::string ChatBoxView::ColoredSenderName(
    const std::string& senderName, EntryStyle relationship, bool isLocal) const {
    // The local player's colour wins over a friend's.
    const auto& reference = isLocal                              ? _localColor
                            : relationship == EntryStyle::Friend ? _friendColor
                                                                 : _defaultColor;
    const Color32 color(reference.Value());
    // Each part takes two hexadecimal digits with a leading zero, so 255, 128 and 0 become FF8000.
    // Escaping covers only the name, since the tags around it must work.
    return fmt::format(
        "<b><color=#{:02X}{:02X}{:02X}>{}:</color></b>", color.R, color.G, color.B, EscapeTags(senderName));
}

}
