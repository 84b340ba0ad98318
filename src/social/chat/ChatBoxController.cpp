/*
 * Turns the view's events into state changes and chat messages, and incoming chat entries into
 * text for the view. The click handlers change one of two flags, open and expanded, and then apply
 * both to the view. Entries travel from a channel through its subscription to the model, which
 * stores them whichever tab is chosen; the view is then refilled from the model if the channel is
 * the current one. Dispose takes down the handlers on the view and on the channels.
 */
#include "social/chat/ChatBoxController.h"

#include "engine/values/Text.h"
#include "foundation/services/ServiceLocator.h"
#include "foundation/threading/MainThreadRunner.h"
#include "social/chat/ChatBoxView.h"
#include "ui/input/InputManager.h"
#include "world/analytics/ChatMessageEvent.h"

namespace Quenlow::Zimbary::Gameplay::ChatSystem {

using namespace Engine;
using InputSystem::InputManager;
using Utils::ServiceLocator;

// The channel's event passes only the entry, so this object remembers which channel it belongs to
// and adds it to the call.
class ChatBoxController::ChannelSubscription final : public Counted, public IDisposable {
public:
    ChannelSubscription(Ref<ChatChannel> channel, Handle<ChatBoxController> controller)
        : _channel(std::move(channel))
        , _controller(std::move(controller)) {
        // GetChannel may return null for a type. Such a subscription does nothing, here and in
        // Dispose.
        if (_channel)
            _channel->OnEntryReceived().Subscribe(this, &ChannelSubscription::Forward);
    }

    void Dispose() override {
        if (_channel)
            _channel->OnEntryReceived().Unsubscribe(this, &ChannelSubscription::Forward);
    }

private:
    void Forward(const ChatEntry& entry) { _controller->OnChatEntryMessageReceived(*_channel, entry); }

    const Ref<ChatChannel> _channel;
    const Handle<ChatBoxController> _controller;
};

ChatBoxController::ChatBoxController(Handle<ChatBoxView> view)
    : _chatService(ServiceLocator::Get<ChatService>()) {
    BindView(view);
    // The model must exist before the subscriptions below, since a forwarded entry goes straight
    // to it.
    _model = Make<ChatBoxModel>(std::move(view));
    for (const ChannelType type : {ChannelType::LOCAL, ChannelType::ROOM}) {
        const Ref<ChatChannel> channel = _chatService->GetChannel(type);
        _channelSubscription.Add(Make<ChannelSubscription>(channel, this));
        if (channel)
            _model->RegisterChatChannel(*channel);
    }
    _currentChannel = _chatService->GetChannel(ChannelType::ROOM);
    UpdateBoxViewState();
}

void ChatBoxController::BindView(Handle<ChatBoxView> view) {
    UnBindView();
    _view = std::move(view);
    _view->OnOpenButtonClick().Subscribe(this, &ChatBoxController::OnOpenButtonClick);
    _view->OnExpandButtonClick().Subscribe(this, &ChatBoxController::OnExpandButtonClick);
    _view->OnCondensedTextButtonClick().Subscribe(this, &ChatBoxController::OnCondensedTextButtonClick);
    _view->OnChannelTabChanged().Subscribe(this, &ChatBoxController::OnChannelChanged);
    _view->OnInputTextSubmit().Subscribe(this, &ChatBoxController::OnInputTextSubmit);
    _view->OnInputTextSelect().Subscribe(this, &ChatBoxController::OnInputTextSelect);
    _view->OnInputTextDeselect().Subscribe(this, &ChatBoxController::OnInputTextDeselect);
}

// Mirrors BindView: a handler added there must be removed here as well. Without a view it does
// nothing, as on the first BindView, so it can also be called twice.
void ChatBoxController::UnBindView() {
    if (!_view)
        return;
    _view->OnOpenButtonClick().Unsubscribe(this, &ChatBoxController::OnOpenButtonClick);
    _view->OnExpandButtonClick().Unsubscribe(this, &ChatBoxController::OnExpandButtonClick);
    _view->OnCondensedTextButtonClick().Unsubscribe(this, &ChatBoxController::OnCondensedTextButtonClick);
    _view->OnChannelTabChanged().Unsubscribe(this, &ChatBoxController::OnChannelChanged);
    _view->OnInputTextSubmit().Unsubscribe(this, &ChatBoxController::OnInputTextSubmit);
    _view->OnInputTextSelect().Unsubscribe(this, &ChatBoxController::OnInputTextSelect);
    _view->OnInputTextDeselect().Unsubscribe(this, &ChatBoxController::OnInputTextDeselect);
    _view = nullptr;
}

void ChatBoxController::Open() const {
    _view->OpenBox();
    if (_isExpanded)
        _view->Expand();
    else
        _view->Minimize();
}

void ChatBoxController::Close() const {
    _view->CloseBox();
}

void ChatBoxController::UpdateBoxViewState() const {
    if (_isOpen)
        Open();
    else
        Close();
}

// _isExpanded keeps its value while the box is closed, so a box closed while expanded opens
// expanded again.
void ChatBoxController::OnOpenButtonClick() {
    _isOpen = !_isOpen;
    UpdateBoxViewState();
}

void ChatBoxController::OnExpandButtonClick() {
    _isExpanded = !_isExpanded;
    UpdateBoxViewState();
}

void ChatBoxController::OnCondensedTextButtonClick() {
    _isExpanded = true;
    UpdateBoxViewState();
}

void ChatBoxController::OnChannelChanged(ChannelType type) {
    _currentChannel = _chatService->GetChannel(type);
    UpdateViewEntries();
}

void ChatBoxController::OnInputTextSelect(const std::string&) {
    ServiceLocator::Get<InputManager>()->EnterTextInputMode();
    _chatService->SendIsTyping(true);
}

void ChatBoxController::OnInputTextDeselect(const std::string&) {
    ServiceLocator::Get<InputManager>()->LeaveTextInputMode();
    _chatService->SendIsTyping(false);
}

void ChatBoxController::OnInputTextSubmit(const std::string& text) {
    // The copy is needed because text may refer to the field's own string, which the reset on the
    // next line empties.
    const std::string line = text;
    _view->ResetInputField();
    _chatService->SendIsTyping(false);
    if (IsBlank(line) || !_currentChannel)
        return;
    _currentChannel->Send(line);
    const ChannelType type = _currentChannel->Type();
    // insert reports true in second only for a new value, so the event is sent once for each
    // channel type: three lines to ROOM and one to LOCAL make two events.
    if (_channelUsedOnceAtLeast.insert(type).second)
        Make<Analytics::GameAnalyticsEvent::ChatMessageEvent>(type)->Send();
}

void ChatBoxController::OnChatEntryMessageReceived(const ChatChannel& channel, const ChatEntry& entry) {
    _model->AppendNewEntry(channel.Type(), entry);
    if (_currentChannel.Get() == &channel)
        MainThreadRunner::Run([controller = Handle(this)] {
            // The controller may be gone when the main thread gets to this, so the handle is
            // tested here rather than before.
            if (controller)
                controller->UpdateViewEntries();
        });
}

void ChatBoxController::UpdateViewEntries() const {
    // The view is null after UnBindView, which a queued update may still meet after Dispose.
    if (!_view || !_currentChannel)
        return;
    _view->SetExpandedChatMessage(_model->ChannelsLog().At(_currentChannel->Type()));
    _view->ScrollChatToBottom().Forget();
    _view->SetCondensedChatMessage(_model->ChannelsLastMessage().At(_currentChannel->Type()));
}

void ChatBoxController::Dispose() {
    UnBindView();
    _channelSubscription.Dispose();
}

}
