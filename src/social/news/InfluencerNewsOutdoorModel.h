#pragma once

#include "engine/graphics/Sprite.h"
#include "engine/tasks/Cancellation.h"
#include "engine/tasks/Disposable.h"
#include "social/news/NewsData.h"

namespace Quenlow::Zimbary::Gameplay::News {

// The cards that the boards show, with their pictures.
class InfluencerNewsOutdoorModel final : public Engine::Counted, public Engine::IDisposable {
public:
    // None until they have been loaded.
    const std::optional<News::NewsData>& NewsData() const { return _newsData; }

    const std::vector<CardData>& Cards() const { return _cards; }

    // Waits for the service's news, then loads their first cards. Is cancelled if the model is disposed
    // meanwhile.
    Engine::Task<> LoadNews(std::size_t maxCards);
    Engine::Task<> LoadNews(std::optional<News::NewsData> newsData, std::size_t maxCards);

    // The first cards in the device's language, or else in English. None if there are neither.
    static std::vector<CardData> LoadCardData(const News::NewsData& newsData, std::size_t maxCards);

    // The language of the device, as its news have it.
    static std::string NewsLanguage();

    // Of the card with this picture; none if it couldn't be had.
    Engine::Ref<Engine::Sprite> GetSpriteByUrl(const std::string& url) const;

    void Dispose() override;

private:
    static constexpr const char* ENGLISH_LANGUAGE = "en";
    static constexpr const char* SPANISH_LANGUAGE = "es";
    static constexpr const char* PORTUGUESE_LANGUAGE = "pt";
    static constexpr const char* INDONESIAN_LANGUAGE = "in";

    // Half as large as it was published.
    static Engine::Task<Engine::Ref<Engine::Sprite>> GetSpriteForCard(CardData card, std::size_t index);
    static void DestroySprite(const Engine::Ref<Engine::Sprite>& sprite);

    std::optional<News::NewsData> _newsData;
    std::vector<CardData> _cards;
    std::map<std::string, Engine::Ref<Engine::Sprite>> _thumbSpriteByUrl;
    // Of the latest load.
    Engine::CancellationSource _load;
};

}
