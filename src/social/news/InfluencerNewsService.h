#pragma once

#include "engine/tasks/Cancellation.h"
#include "engine/tasks/Disposable.h"
#include "social/news/InfluencerNewsOutdoorController.h"

namespace Quenlow::Zimbary::Gameplay::News {

// Fetches the news once, for the boards in the world. A service.
class InfluencerNewsService final : public Engine::Counted, public Engine::IDisposable {
public:
    static constexpr const char* JSON_FILE_NAME = "news.json";
    static constexpr const char* CONTENT_HASH_HEADER = "etag";

    // Begins to ask for the news, and asks again every few seconds until they come.
    InfluencerNewsService();

    // None until they have come.
    const std::optional<NewsData>& CurrentNewsData() const { return _currentNewsData; }

    // Ends when they have come: never, if they can't be read.
    const Engine::TaskSource<>& NewsFetchedCompletionSource() const { return _newsFetchedCompletionSource; }

    // The one that all boards share.
    const Engine::Ref<News::InfluencerNewsOutdoorController>& InfluencerNewsOutdoorController() const {
        return _outdoorController;
    }

    void Dispose() override { _fetch.Cancel(); }

private:
    // In seconds.
    static constexpr double PauseBetweenAttempts = 5;

    Engine::Task<> Fetch(Engine::CancellationToken token);

    std::optional<NewsData> _currentNewsData;
    const Engine::TaskSource<> _newsFetchedCompletionSource;
    const Engine::CancellationSource _fetch;
    const Engine::Ref<News::InfluencerNewsOutdoorController> _outdoorController;
};

}
