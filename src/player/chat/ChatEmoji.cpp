#include "player/chat/ChatEmoji.h"

#include <algorithm>
#include <array>
#include <string>

namespace Quenlow::Zimbary::Gameplay::ChatSystem {

namespace {

struct Kind {
    ChatEmoji::EmojiType Type;
    // The emoji of this type, separated by spaces.
    std::string_view Texts;
};

using enum ChatEmoji::EmojiType;

constexpr std::array Kinds = {
    Kind{Smile, "\u263A\uFE0F \U0001F600 \U0001F601 \U0001F603 \U0001F604 \U0001F605 \U0001F606 \U0001F60A "
                "\U0001F60C \U0001F642 \U0001F643 \U0001F917"},
    Kind{LOL, "\U0001F602 \U0001F923"},
    Kind{Hihihi, "\U0001F92D"},
    Kind{Blink, "\U0001F609 \U0001F60E"},
    Kind{Love, "\U0001F60D \U0001F970"},
    Kind{Kiss, "\U0001F617 \U0001F618 \U0001F619 \U0001F61A"},
    Kind{Star, "\U0001F929"},
    Kind{Thinking, "\U0001F914 \U0001F9D0"},
    Kind{Mad, "\U0001F620 \U0001F621 \U0001F624 \U0001F928"},
    Kind{Tongue, "\U0001F60B \U0001F61B \U0001F61C \U0001F61D \U0001F911 \U0001F92A"},
    Kind{Bored, "\U0001F610 \U0001F611 \U0001F636"},
    Kind{ZZzz, "\U0001F634 \U0001F971"},
    Kind{Disgust, "\U0001F922 \U0001F92E"},
    Kind{Mindblow, "\U0001F92F"},
    Kind{Party, "\U0001F973"},
    Kind{Cry, "\U0001F616 \U0001F61E \U0001F622 \U0001F623 \U0001F625 \U0001F62D \U0001F630"},
    Kind{Fear, "\U0001F62E \U0001F62F \U0001F631 \U0001F632"},
    Kind{Fart, "\U0001F4A9"},
    Kind{Embarrassed, "\U0001F633"},
};

}

ChatEmoji::EmojiType ChatEmoji::GetEmojiType(std::string_view text) {
    if (text.empty() || text.find(' ') != text.npos)
        return Misc;
    // The surrounding spaces make sure that only a whole emoji matches.
    const std::string word = ' ' + std::string(text) + ' ';
    const auto found = std::ranges::find_if(Kinds, [&](const Kind& kind) {
        return (' ' + std::string(kind.Texts) + ' ').find(word) != std::string::npos;
    });
    return found == Kinds.end() ? Misc : found->Type;
}

int ChatEmoji::GetEmojiAudio(const std::vector<EmojiSoundData>& sounds, EmojiType type) {
    const auto found = std::ranges::find(sounds, type, &EmojiSoundData::EmojiType);
    return found == sounds.end() ? -1 : found->AudioID;
}

}
