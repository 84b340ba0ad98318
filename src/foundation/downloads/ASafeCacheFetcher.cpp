#include "foundation/downloads/ASafeCacheFetcher.h"

#include "engine/device/Files.h"

namespace Quenlow::Zimbary::Gameplay::Utils::Cache {

bool ASafeCacheFetcher::IsFileUpToDate(
    const std::string& fileName, const std::optional<std::string>& remoteHash) {
    return GetCache(fileName).IsUpToDate(remoteHash);
}

Engine::Bytes ASafeCacheFetcher::FetchCache(const std::string& fileName) {
    return GetCache(fileName).StoredValue().value_or(Engine::Bytes());
}

void ASafeCacheFetcher::UpdateCache(
    const std::string& fileName, Engine::ByteView content, const std::optional<std::string>& contentHash) {
    if (contentHash)
        GetCache(fileName).UpdateWith(content, *contentHash);
}

Engine::Task<> ASafeCacheFetcher::UpdateCacheInBackground(
    const std::string& fileName, Engine::Bytes content, const std::optional<std::string>& contentHash) {
    return contentHash ? GetCache(fileName).UpdateInBackground(std::move(content), *contentHash)
                       : Engine::CompletedTask();
}

std::optional<std::string> ASafeCacheFetcher::TryGetValidCacheHash(const std::string& fileName) {
    const ASafeCache& cache = GetCache(fileName);
    return cache.HasValidLocalCopy() ? std::optional(cache.LocalHash()) : std::nullopt;
}

void ASafeCacheFetcher::CleanCache() {
    const std::filesystem::path folder = Engine::DataFolder() + StoragePathPrefix();
    std::error_code ignored;
    std::filesystem::remove_all(folder, ignored);
    std::filesystem::create_directories(folder, ignored);
}

ASafeCache& ASafeCacheFetcher::GetCache(const std::string& fileName) {
    if (const Engine::Ref<ASafeCache>* cache = _aCaches.Find(fileName))
        return **cache;
    return *_aCaches.Add(fileName, CreateASafeCache(fileName));
}

}
