/*
 * Keeps two texts for each channel: the whole log and the newest line. Registering a channel
 * creates both and replays its log through the same method that later appends new entries, so
 * registration has to come first.
 */
#include "social/chat/ChatBoxModel.h"

#include "engine/core/Log.h"
#include "engine/values/Format.h"
#include "foundation/services/ServiceLocator.h"
#include "player/players/PlayerService.h"
#include "social/chat/ChatBoxView.h"

namespace Quenlow::Zimbary::Gameplay::ChatSystem {

namespace {

// The chat box may exist before the local player does. Until then no line counts as his.
bool IsLocalPlayer(const Entities::EntityId& entity) {
    const auto& player = Utils::ServiceLocator::Get<Player::PlayerService>()->TryGetLocalPlayer();
    return player && player->Entity()->Id() == entity;
}

}

ChatBoxModel::ChatBoxModel(Engine::Handle<ChatBoxView> view)
    : _view(std::move(view)) {}

void ChatBoxModel::RegisterChatChannel(const ChatChannel& channel) {
    // The index operator creates the keys that AppendNewEntry looks for, and clear keeps a second
    // registration from doubling the lines.
    _channelsLog[channel.Type()].clear();
    _channelsLastMessage[channel.Type()].clear();
    for (const ChatEntry& entry : channel.Log())
        AppendNewEntry(channel.Type(), entry);
}

void ChatBoxModel::AppendNewEntry(ChannelType type, const ChatEntry& entry) {
    std::string* const log = _channelsLog.Find(type);
    if (!log) {
        Engine::Log::Error(Engine::Format("ChatBoxModel doesn't have the Channel of type {0} initialized.",
            type == ChannelType::ROOM ? "Room" : "Local"));
        return;
    }
    // Each formatted line ends with a line feed, so lines are joined without a separator: after A
    // and B the log has two lines and the last message is B.
    std::string line = ChatEntryToString(entry);
    *log += line;
    _channelsLastMessage[type] = std::move(line);
}

std::string ChatBoxModel::ChatEntryToString(const ChatEntry& entry) const {
    const auto style =
        entry.IsFriend ? ChatBoxController::EntryStyle::Friend : ChatBoxController::EntryStyle::Normal;
    return _view->FormatChatBoxEntry(entry.Nickname, entry.Content, style, IsLocalPlayer(entry.SenderId));
}

}
