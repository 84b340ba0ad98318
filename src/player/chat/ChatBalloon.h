#pragma once

#include "engine/scene/SceneNode.h"
#include "engine/ui/TextBlock.h"
#include "engine/ui/Tween.h"
#include "player/chat/ChatEmoji.h"

namespace Quenlow::Zimbary::Gameplay::ChatSystem {

// The speech balloon over an avatar: shows each line for as long as it takes to read, and dots while the
// player is typing. A newer text takes the balloon over. Its object is active only while there is something
// to see.
class ChatBalloon final : public Engine::Component {
public:
    Engine::Handle<Engine::TextBlock> _content;
    // In words a minute.
    float _readingSpeed = 120;
    // Seconds on top of that.
    float _extraDuration = 2;
    Engine::Handle<Engine::Tween> _showUpAnimation;
    std::vector<ChatEmoji::EmojiSoundData> _emojiSoundData;

    // A single emoji is shown large, and heard. Ends when the line has gone; is cancelled if something else
    // takes its place.
    Engine::Task<> ShowBalloonMessage(std::string message);

    void ShowTypingBalloon();
    // Also hides a line that has come since.
    void HideTypingBalloon();

    // In seconds. Long words count as several.
    double EstimateReadingTime(std::string_view message) const;

    // Whether it has a character outside the basic plane, as most emoji are.
    static bool ContainsEmoji(std::string_view text);
    // Whether it is a single character for the eye, and an emoji.
    static bool ContainsSingleEmoji(std::string_view text);

    // Has the local player's avatar sound like the emoji, for everybody. Without a sound for it, nothing
    // happens.
    void PlayEmojiAudio(std::string_view message) const;

    void OnCreated() override { Node().SetActive(false); }

    void OnDestroyed() override { _previousShowOperation.Cancel(); }

private:
    // Takes the balloon from whoever has it.
    Engine::CancellationToken Show(std::string text);
    void Hide();

    // Of what is shown now.
    Engine::CancellationSource _previousShowOperation;
    bool _isShowingTyping = false;
};

}
