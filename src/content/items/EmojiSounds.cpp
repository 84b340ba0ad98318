#include "content/items/EmojiSounds.h"

#include "content/items/AudioItems.h"
#include "content/sounds/Gestures.h"
#include "world/tags/TagId.h"
#include "world/tags/TagListing.h"

namespace Content {

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using ChatSystem::ChatEmoji;

namespace {

struct Entry {
    ChatEmoji::EmojiType Emoji;
    SoundData (*Sound)();
};

using enum ChatEmoji::EmojiType;

constexpr std::array Entries{
    Entry{Smile, ComposeHello},
    Entry{LOL, ComposeLaugh},
    Entry{Hihihi, ComposeLaugh},
    Entry{Blink, ComposeHey},
    Entry{Love, ComposeKiss},
    Entry{Kiss, ComposeKiss},
    Entry{Star, ComposeCheer},
    Entry{Thinking, ComposeHm},
    Entry{Mad, ComposeHm},
    Entry{Tongue, ComposeRaspberry},
    Entry{Bored, ComposeSigh},
    Entry{ZZzz, ComposeSigh},
    Entry{Disgust, ComposeRaspberry},
    Entry{Mindblow, ComposeGasp},
    Entry{Party, ComposeCheer},
    Entry{Cry, ComposeSigh},
    Entry{Fear, ComposeGasp},
    Entry{Fart, ComposeRaspberry},
    Entry{Embarrassed, ComposeHm},
};

// No list shows these items, so they need no names.
template <std::size_t Number>
void BuildEmojiSound(AudioItem& item) {
    constexpr int FirstId = 101;
    item._id = FirstId + static_cast<int>(Number);
    item._itemTags = {TagSystem::TagListing::GetById(TagSystem::TagId::SFX)};
    item.Audio = {Entries[Number].Sound, MakeGestureSound};
}

template <std::size_t... Numbers>
std::vector<AudioItem*> ItemsOf(std::index_sequence<Numbers...>) {
    return {&AssetOf(BuildEmojiSound<Numbers>)...};
}

// The audio items, in the order of the entries.
std::vector<AudioItem*> Items() {
    return ItemsOf(std::make_index_sequence<Entries.size()>());
}

}

std::vector<ChatEmoji::EmojiSoundData> EmojiSounds() {
    std::vector<ChatEmoji::EmojiSoundData> sounds;
    for (const AudioItem* const item : Items())
        sounds.push_back({Entries[sounds.size()].Emoji, item->Id()});
    return sounds;
}

void AddEmojiSounds(ItemSystem::ListOfItems& list) {
    for (AudioItem* const item : Items())
        list.Items.emplace_back(item);
}

}
