/*
 * Fetches the news text, repeating the attempt after a pause while the result is empty, then
 * parses it and wakes those who wait for the news. Without an address it ends at once, and the
 * waiting tasks stay pending.
 */
#include "social/news/InfluencerNewsService.h"

#include "engine/core/Log.h"
#include "engine/core/Runtime.h"
#include "engine/tasks/Waits.h"
#include "social/news/JsonFetcherUtils.h"
#include "social/news/NewsCache.h"

namespace Quenlow::Zimbary::Gameplay::News {

using namespace Engine;

InfluencerNewsService::InfluencerNewsService()
    : _outdoorController(Make<News::InfluencerNewsOutdoorController>()) {
    Fetch(_fetch.Token()).Forget();
}

Task<> InfluencerNewsService::Fetch(CancellationToken token) {
    const NewsSettings settings = Part<NewsSettings>();
    if (settings.Address.empty())
        co_return;
    std::string text;
    while (true) {
        text = co_await JsonFetcherUtils::FetchJson(Make<InfluencerNewsJsonSafeCacheFetcher>(),
            settings.Address, JSON_FILE_NAME, settings.PublicKey, CONTENT_HASH_HEADER,
            JsonFetcherUtils::Validation::Skipped);
        token.ThrowIfCancelled();
        // An empty text is how FetchJson reports a failure.
        if (!text.empty())
            break;
        co_await Delay(PauseBetweenAttempts, token);
    }
    try {
        _currentNewsData = FromJson<NewsData>(text);
    } catch (const FormatError&) {
        Log::Error("Unable to serialize whats new json!");
        co_return;
    }
    // Comes after the data is stored, because waiting loads read CurrentNewsData as soon as this
    // completes.
    _newsFetchedCompletionSource.TrySetResult();
}

}
