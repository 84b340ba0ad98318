#pragma once

#include "engine/input/InputAction.h"
#include "engine/ui/Button.h"
#include "engine/ui/ScrollArea.h"
#include "engine/ui/TextField.h"
#include "foundation/scene/ColorPalette.h"
#include "social/chat/ChatBoxController.h"
#include "ui/tabs/TabsController.h"

namespace Quenlow::Zimbary::Gameplay::ChatSystem {

// The chat box, in which the player reads and writes lines. It belongs to the connection that exists when it
// is created. It stays hidden where chat is restricted.
class ChatBoxView final : public Engine::Component {
public:
    using EntryStyle = ChatBoxController::EntryStyle;

    // Each tab's id is a ChannelType.
    Engine::Handle<UI::Tabs::TabsController> _tabsController;
    Engine::Handle<Tools::TweenButton> _openButton;
    Engine::Handle<Engine::Button> _expandButton;
    // Shows the newest line.
    Engine::Handle<Engine::Button> _condensedTextButton;
    Engine::Handle<Engine::SceneNode> _chatViewport;
    Engine::Handle<Engine::SceneNode> _expandedViewport;
    Engine::Handle<Engine::SceneNode> _minimizedViewport;
    Engine::Handle<Engine::TextField> _inputField;
    Engine::Handle<Engine::ScrollArea> _chatScroll;
    Engine::Handle<Engine::UiText> _expandedChatMessages;
    Engine::Handle<Engine::UiText> _condensedChatMessages;
    // The colours of names: friends, others, and the player himself.
    Utils::ColorPalette::Reference _friendColor;
    Utils::ColorPalette::Reference _defaultColor;
    Utils::ColorPalette::Reference _localColor;

    // None where chat is restricted.
    const Engine::Ref<ChatBoxController>& Controller() const { return _controller; }

    void OpenBox() const { _chatViewport->SetActive(true); }

    void CloseBox() const { _chatViewport->SetActive(false); }

    void Expand() const { ShowExpanded(true); }

    void Minimize() const { ShowExpanded(false); }

    void ResetInputField() const { _inputField->SetText(""); }

    void SetExpandedChatMessage(const std::string& lines) const { _expandedChatMessages->SetText(lines); }

    // Removes the trailing line feed: an empty second line would count as text that doesn't fit.
    void SetCondensedChatMessage(const std::string& line) const {
        _condensedChatMessages->SetText(line.substr(0, line.rfind('\n')));
    }

    // Scrolls in the next frame, when the log has its new size.
    Engine::Task<> ScrollChatToBottom();

    // Formats a line of the log. Markup in names and messages is shown as text, so that players can't imitate
    // others.
    std::string FormatChatBoxEntry(const std::string& senderName, const std::string& message,
        EntryStyle relationship, bool isLocal) const;
    std::string ColoredSenderName(const std::string& senderName, EntryStyle relationship, bool isLocal) const;

    Engine::EventPort<void()>& OnOpenButtonClick() { return _onOpenButtonClick; }

    Engine::EventPort<void()>& OnExpandButtonClick() { return _onExpandButtonClick; }

    Engine::EventPort<void()>& OnCondensedTextButtonClick() { return _onCondensedTextButtonClick; }

    Engine::EventPort<void(ChannelType)>& OnChannelTabChanged() { return _onChannelTabChanged; }

    Engine::EventPort<void(const std::string&)>& OnInputTextSubmit() { return _onInputTextSubmit; }

    Engine::EventPort<void(const std::string&)>& OnInputTextSelect() { return _onInputTextSelect; }

    Engine::EventPort<void(const std::string&)>& OnInputTextDeselect() { return _onInputTextDeselect; }

    void OnCreated() override;
    void OnDestroyed() override;

private:
    void ShowExpanded(bool isExpanded) const;
    void SubscribeToControls();

    void OnOpenChatKey(const Engine::InputActionContext&);

    Engine::Ref<ChatBoxController> _controller;
    Engine::Event<void()> _onOpenButtonClick;
    Engine::Event<void()> _onExpandButtonClick;
    Engine::Event<void()> _onCondensedTextButtonClick;
    Engine::Event<void(ChannelType)> _onChannelTabChanged;
    Engine::Event<void(const std::string&)> _onInputTextSubmit;
    Engine::Event<void(const std::string&)> _onInputTextSelect;
    Engine::Event<void(const std::string&)> _onInputTextDeselect;
};

}
