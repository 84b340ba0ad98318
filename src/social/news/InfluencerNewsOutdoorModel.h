#pragma once

#include "engine/graphics/Sprite.h"
#include "engine/tasks/Cancellation.h"
#include "engine/tasks/Disposable.h"
#include "social/news/NewsData.h"

namespace Quenlow::Zimbary::Gameplay::News {

// The cards for the news boards, with their pictures.
class InfluencerNewsOutdoorModel final : public Engine::Counted, public Engine::IDisposable {
public:
    // None until the news is loaded.
    const std::optional<News::NewsData>& NewsData() const { return _newsData; }

    const std::vector<CardData>& Cards() const { return _cards; }

    // Waits until the news service has the news, then loads the first cards. Cancelled if the model is
    // disposed in the meantime.
    Engine::Task<> LoadNews(std::size_t maxCards);
    Engine::Task<> LoadNews(std::optional<News::NewsData> newsData, std::size_t maxCards);

    // Returns the first cards in the device's language, or else in English. Empty if there are neither.
    static std::vector<CardData> LoadCardData(const News::NewsData& newsData, std::size_t maxCards);

    // The device's language, by the code that the news uses.
    static std::string NewsLanguage();

    // The sprite of the picture at this address; none if it couldn't be loaded.
    Engine::Ref<Engine::Sprite> GetSpriteByUrl(const std::string& url) const;

    void Dispose() override;

private:
    static constexpr const char* ENGLISH_LANGUAGE = "en";
    static constexpr const char* SPANISH_LANGUAGE = "es";
    static constexpr const char* PORTUGUESE_LANGUAGE = "pt";
    static constexpr const char* INDONESIAN_LANGUAGE = "in";

    // Loads the card's picture at half its size.
    static Engine::Task<Engine::Ref<Engine::Sprite>> GetSpriteForCard(CardData card, std::size_t index);
    static void DestroySprite(const Engine::Ref<Engine::Sprite>& sprite);

    std::optional<News::NewsData> _newsData;
    std::vector<CardData> _cards;
    std::map<std::string, Engine::Ref<Engine::Sprite>> _thumbSpriteByUrl;
    // Cancels the latest load.
    Engine::CancellationSource _load;
};

}
