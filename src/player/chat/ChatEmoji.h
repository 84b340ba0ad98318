#pragma once

#include <string_view>
#include <vector>

namespace Quenlow::Zimbary::Gameplay::ChatSystem {

// What an emoji sounds like.
class ChatEmoji {
public:
    ChatEmoji() = delete;

    enum class EmojiType : int {
        Misc,
        Smile,
        LOL,
        Hihihi,
        Blink,
        Love,
        Kiss,
        Star,
        Thinking,
        Mad,
        Tongue,
        Bored,
        ZZzz,
        Disgust,
        Mindblow,
        Party,
        Cry,
        Fear,
        Fart,
        Embarrassed
    };

    struct EmojiSoundData {
        ChatEmoji::EmojiType EmojiType{};
        // As avatars play it.
        int AudioID = 0;
    };

    // The kind of a text that is one emoji; Misc for any other.
    static EmojiType GetEmojiType(std::string_view text);

    // The first sound of this kind; -1 if there is none.
    static int GetEmojiAudio(const std::vector<EmojiSoundData>& sounds, EmojiType type);
};

}
