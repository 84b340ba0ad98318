#pragma once

#include "player/chat/ChatEmoji.h"
#include "world/items/ItemService.h"

// What avatars sound like when somebody says nothing but an emoji.
namespace Content {

std::vector<Quenlow::Zimbary::Gameplay::ChatSystem::ChatEmoji::EmojiSoundData> EmojiSounds();

// Adds the items of these sounds.
void AddEmojiSounds(Quenlow::Zimbary::Gameplay::ItemSystem::ListOfItems& list);

}
