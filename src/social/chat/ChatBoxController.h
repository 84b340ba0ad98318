#pragma once

#include "foundation/callbacks/CompositeDisposable.h"
#include "session/chat/ChatService.h"
#include "social/chat/ChatBoxModel.h"

#include <set>

namespace Quenlow::Zimbary::Gameplay::ChatSystem {

// Lets the player read and write on the channels of one connection. It begins open, with the newest line
// alone.
class ChatBoxController final : public Engine::Counted, public Engine::IDisposable {
public:
    // How the player stands to whoever has written a line.
    enum class EntryStyle : int { Normal, Friend };

    explicit ChatBoxController(Engine::Handle<ChatBoxView> view);

    // From then on, it hears this view and no other.
    void BindView(Engine::Handle<ChatBoxView> view);
    void UnBindView();

    // Shows the box as it was when it was closed.
    void Open() const;
    void Close() const;

    // The same as the button that opens and closes the box.
    void Toggle() { OnOpenButtonClick(); }

    void Dispose() override;

private:
    // Passes on what comes on a channel until it is disposed.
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
