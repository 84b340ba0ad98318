/*
 * Prepares the cards and pictures for the news boards. A load waits for the news service, picks
 * the cards in a suitable language and then fetches their pictures one after another into a map by
 * address. The model owns these sprites and destroys them explicitly when they are replaced or the
 * model is disposed. Since Dispose can run during any wait, each load holds on to the token it
 * started with.
 */
#include "social/news/InfluencerNewsOutdoorModel.h"

#include "engine/core/Log.h"
#include "engine/core/Runtime.h"
#include "engine/device/DeviceInfo.h"
#include "foundation/downloads/Texture2DExtensions.h"
#include "foundation/services/ServiceLocator.h"
#include "social/news/InfluencerNewsService.h"
#include "social/news/JsonFetcherUtils.h"

#include <fmt/format.h>

namespace Quenlow::Zimbary::Gameplay::News {

using namespace Engine;
using Utils::Texture2DExtensions;

Task<> InfluencerNewsOutdoorModel::LoadNews(std::size_t maxCards) {
    _cards.clear();
    // Taken before the wait, because Dispose replaces _load, and a token from the new source would
    // not be cancelled.
    const CancellationToken token = _load.Token();
    const auto service = Utils::ServiceLocator::Get<InfluencerNewsService>();
    co_await AttachToken(service->NewsFetchedCompletionSource().Task(), token);
    co_await LoadNews(service->CurrentNewsData(), maxCards);
}

Task<> InfluencerNewsOutdoorModel::LoadNews(std::optional<News::NewsData> newsData, std::size_t maxCards) {
    const CancellationToken token = _load.Token();
    _newsData = std::move(newsData);
    if (!_newsData)
        co_return;
    _cards = LoadCardData(*_newsData, maxCards);
    // A copy, because Dispose or another load can change _cards while a picture is being fetched.
    const std::vector<CardData> cards = _cards;
    for (std::size_t i = 0; i < cards.size(); ++i) {
        const Ref<Sprite> sprite = co_await GetSpriteForCard(cards[i], i);
        // This sprite is not in the map yet, so Dispose could not have found it and it has to be
        // destroyed here.
        if (token.IsCancelled())
            DestroySprite(sprite);
        token.ThrowIfCancelled();
        // Stores the new sprite and destroys the one it replaces. Two cards with the same address
        // therefore share the later sprite, and a failed download leaves an earlier one in place.
        if (sprite)
            DestroySprite(std::exchange(_thumbSpriteByUrl[cards[i].thumbUrl], sprite));
    }
}

std::vector<CardData> InfluencerNewsOutdoorModel::LoadCardData(
    const News::NewsData& newsData, std::size_t maxCards) {
    // English is the second choice when the news has no entry for the first language. With a limit
    // of 4, an entry with six cards yields its first four.
    for (const std::string& language : {NewsLanguage(), std::string(ENGLISH_LANGUAGE)}) {
        const auto content = std::ranges::find(newsData.contents, language, &ContentData::lang);
        if (content == newsData.contents.end())
            continue;
        std::vector<CardData> cards = content->cards;
        if (cards.size() > maxCards)
            cards.resize(maxCards);
        return cards;
    }
    Log::Error("[InfluencerNewsOutdoorModel:LoadNews()] - Unable to serialize whats new json!"
               "Sequence contains no matching element");
    return {};
}

std::string InfluencerNewsOutdoorModel::NewsLanguage() {
    const std::string& language = Part<DeviceInfo>().SystemLanguage();
    // The system's code for Indonesian is "id". The news uses its former code "in".
    if (language == "id")
        return INDONESIAN_LANGUAGE;
    for (const char* published : {PORTUGUESE_LANGUAGE, SPANISH_LANGUAGE, INDONESIAN_LANGUAGE}) {
        if (language == published)
            return published;
    }
    // Any other language, such as "fr", gets the English news.
    return ENGLISH_LANGUAGE;
}

Ref<Sprite> InfluencerNewsOutdoorModel::GetSpriteByUrl(const std::string& url) const {
    const auto found = _thumbSpriteByUrl.find(url);
    return found == _thumbSpriteByUrl.end() ? nullptr : found->second;
}

Task<Ref<Sprite>> InfluencerNewsOutdoorModel::GetSpriteForCard(CardData card, std::size_t index) {
    const Ref<Texture> original = co_await JsonFetcherUtils::GetCardThumbnail(
        card, Part<NewsSettings>().PublicKey, InfluencerNewsService::CONTENT_HASH_HEADER);
    // Halving a side of one pixel would leave nothing, so such pictures count as not loaded.
    if (!original || original->Width() < 2 || original->Height() < 2)
        co_return nullptr;
    const Ref<Texture> texture = Texture2DExtensions::DownSample(original, 2);
    texture->SetName(fmt::format("InfluencerNewsOutdoorTexture{}", index));
    const Ref<Sprite> sprite = Texture2DExtensions::ToSprite(texture);
    sprite->SetName(fmt::format("InfluencerNewsOutdoorSprite{}", index));
    co_return sprite;
}

void InfluencerNewsOutdoorModel::DestroySprite(const Ref<Sprite>& sprite) {
    if (!sprite)
        return;
    // The texture is reached through the sprite, so it goes first.
    Destroy(sprite->Texture());
    Destroy(sprite);
}

void InfluencerNewsOutdoorModel::Dispose() {
    _load.Cancel();
    // A fresh source makes the model usable again, while tokens already handed out stay cancelled.
    _load = {};
    _newsData.reset();
    _cards.clear();
    // Empties the map before destroying anything, so GetSpriteByUrl can't return a destroyed
    // sprite.
    for (const auto& [url, sprite] : std::exchange(_thumbSpriteByUrl, {}))
        DestroySprite(sprite);
}

}
