#pragma once

#include "engine/scene/SceneNode.h"
#include "engine/ui/TextBlock.h"
#include "engine/ui/Tween.h"
#include "player/chat/ChatEmoji.h"

namespace Quenlow::Zimbary::Gameplay::ChatSystem {

// The speech balloon over an avatar: shows each line for as long as it takes to read, and dots while the
// player is typing. A newer text replaces the present one. The object is active only while the balloon is
// visible.
class ChatBalloon final : public Engine::Component {
public:
    Engine::Handle<Engine::TextBlock> _content;
    // In words per minute.
    float _readingSpeed = 120;
    // Added to the reading time, in seconds.
    float _extraDuration = 2;
    Engine::Handle<Engine::Tween> _showUpAnimation;
    std::vector<ChatEmoji::EmojiSoundData> _emojiSoundData;

    // Shows a line. A single emoji is shown large and plays its sound. Completes when the line disappears;
    // cancelled if another text replaces it.
    Engine::Task<> ShowBalloonMessage(std::string message);

    void ShowTypingBalloon();
    // Also hides a line that was shown since ShowTypingBalloon.
    void HideTypingBalloon();

    // In seconds. Long words count as several words.
    double EstimateReadingTime(std::string_view message) const;

    // Whether the text has a character outside the basic multilingual plane, as most emoji are.
    static bool ContainsEmoji(std::string_view text);
    // Whether the text is one visible character, and an emoji.
    static bool ContainsSingleEmoji(std::string_view text);

    // Requests from the server that the local player's avatar plays the emoji's sound for everybody. Does
    // nothing if the emoji has no sound.
    void PlayEmojiAudio(std::string_view message) const;

    void OnCreated() override { Node().SetActive(false); }

    void OnDestroyed() override { _previousShowOperation.Cancel(); }

private:
    // Replaces the present text. The token is cancelled when the next text replaces this one.
    Engine::CancellationToken Show(std::string text);
    void Hide();

    // Cancels the wait for the end of the present text.
    Engine::CancellationSource _previousShowOperation;
    bool _isShowingTyping = false;
};

}
