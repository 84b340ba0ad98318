#pragma once

#include <string_view>
#include <vector>

namespace Quenlow::Zimbary::Gameplay::ChatSystem {

// Finds the sound for an emoji.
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
        // The id by which avatars play the sound.
        int AudioID = 0;
    };

    // The type of a text that consists of one emoji; Misc for any other text.
    static EmojiType GetEmojiType(std::string_view text);

    // The first sound for this type; -1 if there is none.
    static int GetEmojiAudio(const std::vector<EmojiSoundData>& sounds, EmojiType type);
};

}
