#pragma once

#include "player/chat/ChatEmoji.h"
#include "world/items/ItemService.h"

// The sounds that avatars make when a chat message is a single emoji.
namespace Content {

std::vector<Quenlow::Zimbary::Gameplay::ChatSystem::ChatEmoji::EmojiSoundData> EmojiSounds();

// Adds the audio items of these sounds to the list.
void AddEmojiSounds(Quenlow::Zimbary::Gameplay::ItemSystem::ListOfItems& list);

}
