#pragma once

#include "engine/tasks/Cancellation.h"
#include "engine/tasks/Disposable.h"
#include "social/news/InfluencerNewsOutdoorController.h"

namespace Quenlow::Zimbary::Gameplay::News {

// Downloads the news once for all news boards. A service.
class InfluencerNewsService final : public Engine::Counted, public Engine::IDisposable {
public:
    static constexpr const char* JSON_FILE_NAME = "news.json";
    static constexpr const char* CONTENT_HASH_HEADER = "etag";

    // Starts the download, and repeats it every few seconds until it succeeds.
    InfluencerNewsService();

    // None until the news is downloaded.
    const std::optional<NewsData>& CurrentNewsData() const { return _currentNewsData; }

    // Completes when the news is downloaded. Never completes if it can't be parsed.
    const Engine::TaskSource<>& NewsFetchedCompletionSource() const { return _newsFetchedCompletionSource; }

    // The controller that all boards share.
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
