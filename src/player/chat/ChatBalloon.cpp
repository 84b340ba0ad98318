#include "player/chat/ChatBalloon.h"

#include "engine/tasks/Waits.h"
#include "engine/values/Text.h"
#include "foundation/services/ServiceLocator.h"
#include "player/players/PlayerService.h"
#include "session/features/EntityFeature.h"

namespace Quenlow::Zimbary::Gameplay::ChatSystem {

using namespace Engine;
using Utils::ServiceLocator;

namespace {

constexpr float LineSize = 40;
constexpr float EmojiSize = 85;
constexpr double SecondsForEmoji = 1;
constexpr int LettersInAWord = 7;

bool IsOutsideBasicPlane(char32_t character) {
    return character > 0xFFFF;
}

// Whether the character only modifies the one before it.
bool IsCombining(char32_t character) {
    const auto isWithin = [character](char32_t first, char32_t last) {
        return character >= first && character <= last;
    };
    return isWithin(0x300, 0x36F) || isWithin(0x1AB0, 0x1AFF) || isWithin(0x1DC0, 0x1DFF) ||
           isWithin(0x20D0, 0x20FF) || isWithin(0xFE00, 0xFE0F) || isWithin(0xFE20, 0xFE2F);
}

}

double ChatBalloon::EstimateReadingTime(std::string_view message) const {
    int words = 0;
    int letters = 0;
    for (const char16_t unit : ToUtf16(message)) {
        if (IsWhiteSpace(unit))
            letters = 0;
        else if (letters++ % LettersInAWord == 0)
            ++words;
    }
    return words * 60 / static_cast<double>(_readingSpeed);
}

bool ChatBalloon::ContainsEmoji(std::string_view text) {
    return std::ranges::any_of(ToUtf32(text), IsOutsideBasicPlane);
}

bool ChatBalloon::ContainsSingleEmoji(std::string_view text) {
    const std::u32string characters = ToUtf32(text);
    return !characters.empty() && std::ranges::all_of(characters.substr(1), IsCombining) &&
           ContainsEmoji(text);
}

Task<> ChatBalloon::ShowBalloonMessage(std::string message) {
    double duration = _extraDuration + EstimateReadingTime(message);
    const bool isEmoji = ContainsSingleEmoji(message);
    _content->SetFontSize(isEmoji ? EmojiSize : LineSize);
    if (isEmoji) {
        duration += SecondsForEmoji;
        PlayEmojiAudio(message);
    }
    co_await Delay(duration, Show(std::move(message)));
    Hide();
}

CancellationToken ChatBalloon::Show(std::string text) {
    _content->SetText(std::move(text));
    _previousShowOperation.Cancel();
    _previousShowOperation = CancellationSource();
    Node().SetActive(true);
    _showUpAnimation->Restart();
    return _previousShowOperation.Token();
}

void ChatBalloon::Hide() {
    _showUpAnimation->Rewind();
    Node().SetActive(false);
}

void ChatBalloon::ShowTypingBalloon() {
    _isShowingTyping = true;
    Show("...");
}

void ChatBalloon::HideTypingBalloon() {
    if (!std::exchange(_isShowingTyping, false))
        return;
    _previousShowOperation.Cancel();
    Hide();
}

void ChatBalloon::PlayEmojiAudio(std::string_view message) const {
    const int audio = ChatEmoji::GetEmojiAudio(_emojiSoundData, ChatEmoji::GetEmojiType(message));
    const auto connection = ServiceLocator::Get<Connection::ConnectionController>()->Connection();
    const Ref<Player::LocalPlayerController> player =
        ServiceLocator::Get<Player::PlayerService>()->TryGetLocalPlayer();
    if (audio >= 0 && connection && player)
        connection->Entity->SendAudioSourceUpdate(player->Entity()->Id(), audio, "");
}

}
