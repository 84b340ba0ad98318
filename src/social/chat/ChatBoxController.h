#pragma once

#include "foundation/callbacks/CompositeDisposable.h"
#include "session/chat/ChatService.h"
#include "social/chat/ChatBoxModel.h"

#include <set>

namespace Quenlow::Zimbary::Gameplay::ChatSystem {

// Controls the chat box for one connection: shows its channels and sends the player's lines. The box starts
// open and collapsed to the newest line.
class ChatBoxController final : public Engine::Counted, public Engine::IDisposable {
public:
    // The relation between the player and a line's author.
    enum class EntryStyle : int { Normal, Friend };

    explicit ChatBoxController(Engine::Handle<ChatBoxView> view);

    // Replaces the view.
    void BindView(Engine::Handle<ChatBoxView> view);
    void UnBindView();

    // Opens the box, expanded or collapsed as before.
    void Open() const;
    void Close() const;

    // Does the same as the button that opens and closes the box.
    void Toggle() { OnOpenButtonClick(); }

    void Dispose() override;

private:
    // Forwards new lines of a channel until it is disposed.
    class ChannelSubscription;

    void OnOpenButtonClick();
    void OnExpandButtonClick();
    void OnCondensedTextButtonClick();
    void OnChannelChanged(ChannelType type);
    void OnInputTextSubmit(const std::string& text);
    void OnInputTextSelect(const std::string& text);
    void OnInputTextDeselect(const std::string& text);
    void OnChatEntryMessageReceived(const ChatChannel& channel, const ChatEntry& entry);
    void UpdateViewEntries() const;
    void UpdateBoxViewState() const;

    const Engine::Ref<ChatService> _chatService;
    Engine::Ref<ChatBoxModel> _model;
    Engine::Handle<ChatBoxView> _view;
    Utils::CompositeDisposable _channelSubscription;
    Engine::Ref<ChatChannel> _currentChannel;
    bool _isOpen = true;
    bool _isExpanded = false;
    std::set<ChannelType> _channelUsedOnceAtLeast;
};

}
