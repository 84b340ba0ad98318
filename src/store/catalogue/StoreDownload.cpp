#include "store/catalogue/StoreDownload.h"

#include "engine/core/Log.h"
#include "engine/core/Runtime.h"
#include "engine/values/Format.h"
#include "engine/values/Text.h"
#include "foundation/downloads/HttpUtils.h"
#include "foundation/downloads/WebRequestExtensions.h"
#include "session/configuration/NetworkingConfiguration.h"
#include "store/catalogue/DynamicStoreService.h"
#include "store/catalogue/StoreCacheFetcher.h"
#include "store/catalogue/StoreConstants.h"

namespace Quenlow::Zimbary::Gameplay::Store {

using namespace Engine;
using Utils::WebRequestExtensions;

namespace {

const std::string FileName(StoreConstants::STORE_JSON);
constexpr double SecondsToWaitForReply = 10;

// The cached catalogue when a request was made. All addresses share one cache file, so the download from
// another address may replace it before the reply comes.
struct CachedCatalogue {
    std::string Hash;
    std::string Json;
};

std::optional<CachedCatalogue> ReadCache(StoreCacheFetcher& cache) {
    const std::optional<std::string> hash = cache.TryGetValidCacheHash(FileName);
    if (!hash)
        return {};
    return CachedCatalogue{*hash, std::string(TextOf(cache.FetchCache(FileName)))};
}

Ref<WebRequest> CreateStoreRequest(const std::string& url, const std::optional<CachedCatalogue>& cached) {
    const auto request = Make<WebRequest>("GET", url);
    request->SetLongestSilence(SecondsToWaitForReply);
    if (cached)
        request->SetHeader(DynamicStoreService::IF_NONE_MATCH_HEADER, cached->Hash);
    return request;
}

// The reply's body, or the cached catalogue if it has not changed.
std::optional<std::string> GetOrUpdateCachedJson(
    const WebRequest& reply, const std::optional<CachedCatalogue>& cached, StoreCacheFetcher& cache) {
    const std::optional<std::string> remoteHash =
        reply.ResponseHeader(DynamicStoreService::CONTENT_HASH_HEADER);
    if (cached && remoteHash == cached->Hash)
        return cached->Json;
    if (reply.Data().empty()) {
        Log::Warning(
            "Store response for " + reply.Url() + " has no content and there is no valid cache for it");
        return {};
    }
    cache.CleanCache();
    cache.UpdateCache(FileName, reply.Data(), remoteHash);
    return reply.Text();
}

Task<std::optional<std::string>> MakeStoreRequest(std::string url, Ref<StoreCacheFetcher> cache) {
    try {
        const std::optional<CachedCatalogue> cached = ReadCache(*cache);
        const Ref<WebRequest> request = CreateStoreRequest(url, cached);
        co_await request->Send();
        if (::Utils::HttpUtils::HasConnectionError(*request))
            throw Error(request->Error());
        const auto verdict =
            WebRequestExtensions::ValidateResponse(*request, Part<StoreSettings>().PublicKey);
        if (const std::optional<std::string> message = WebRequestExtensions::ToErrorMessage(verdict)) {
            Log::Error(*message);
            co_return std::nullopt;
        }
        co_return GetOrUpdateCachedJson(*request, cached, *cache);
    } catch (const std::exception&) {
        Log::Warning(
            "There was an error with request url " + url + "\n" + DescriptionOf(std::current_exception()));
    }
    co_return std::nullopt;
}

// The protocol version in the form that addresses use.
std::string ProtocolVersion() {
    std::string version =
        Configuration::Settings::Get<Configuration::NetworkingConfiguration>()->ProtocolVersion();
    std::ranges::replace(version, '.', '_');
    return version;
}

}

Task<std::optional<std::string>> FetchStoreJson(std::string url) {
    const auto cache = Make<StoreCacheFetcher>();
    for (const std::string& version : {ProtocolVersion(), std::string("latest")}) {
        if (const std::optional<std::string> json = co_await MakeStoreRequest(Format(url, version), cache))
            co_return json;
    }
    co_return std::nullopt;
}

}
