#include "localization/remote/LocalizationCache.h"

#include "engine/device/Files.h"
#include "engine/device/KeyValueStore.h"
#include "foundation/downloads/HttpUtils.h"
#include "foundation/security/AesCrypto.h"
#include "foundation/security/SecuritySettings.h"
#include "localization/logging/LocalizationLogger.h"
#include "localization/remote/RemoteLocalizationFetcher.h"

namespace QLCore::Localization {

using namespace Logging;
using Quenlow::Security::Scripts::Encryption::AesCrypto::AesCrypto;

namespace {

Engine::KeyValueStore& Store() {
    return Engine::Part<Engine::KeyValueStore>();
}

const std::string& EncryptionKey() {
    return Engine::Part<Quenlow::Zimbary::Gameplay::Utils::SecuritySettings>().CacheEncryptionKey;
}

}

LocalizationCache::LocalizationCache(
    const std::string& language, std::string remoteURL, const std::string& identifier)
    : _language(language)
    , _identifier(identifier)
    , _remoteURL(std::move(remoteURL))
    , _storagePath(Engine::DataFolder() + "/Quenlow/Localization/" + identifier + "/" + language)
    , _localHashPlayerPrefKey("com.quenlow.cache.localization." + identifier + "." + language)
    , _encryptedCacheFlagKey("EncryptedCacheFlag-" + identifier + "-" + language) {}

Engine::Task<bool> LocalizationCache::IsUpToDate() {
    if (Store().GetText(_encryptedCacheFlagKey) != ENCRYPTED) {
        // Without this flag, the copy on the device is not encrypted and cannot be used.
        Evict();
        std::filesystem::remove(_storagePath);
        co_return false;
    }
    const auto request = Engine::Make<Engine::WebRequest>("HEAD", _remoteURL);
    request->SetTimeout(RemoteLocalizationFetcher::REQUEST_TIMEOUT_SECONDS);
    co_await request->Send();
    const bool hasFailed = ::Utils::HttpUtils::HasConnectionError(*request);
    const std::optional<std::string> version = request->ResponseHeader(CONTENT_HASH_HEADER);
    if (!hasFailed && version)
        co_return version == LocalHash();
    const std::string message = hasFailed ? request->Error() : "Missing expected header hash";
    LocalizationLogger::LogFailedRequest(
        RequestLocation::CacheValidation, request->ResponseCode(), request->Result(), message);
    LocalizationLogger::LogLocalizationError({LocalizationErrorType::CouldNotCheckRemoteLocalizationVersion,
        std::make_exception_ptr(Engine::IoError(message))});
    co_return false;
}

void LocalizationCache::UpdateWith(const CacheUpdateRequest& request) {
    try {
        const std::optional<Engine::Bytes> encrypted = AesCrypto().Encrypt(request.Content, EncryptionKey());
        if (!encrypted)
            throw Engine::InvalidOperationError("The table cannot be encrypted.");
        std::filesystem::create_directories(std::filesystem::path(_storagePath).parent_path());
        Engine::WriteFile(_storagePath, *encrypted, Engine::Flush::No);
        Store().SetText(_encryptedCacheFlagKey, ENCRYPTED);
        Store().Save();
    } catch (const std::exception&) {
        LocalizationLogger::LogLocalizationError(
            {LocalizationErrorType::CouldNotUpdateLocalizationCache, std::current_exception()});
        return;
    }
    Store().SetText(_localHashPlayerPrefKey, request.ContentHash.value_or(""));
    Store().Save();
}

void LocalizationCache::Evict() {
    Store().Delete(_localHashPlayerPrefKey);
    Store().Save();
}

Config::Localization::RawLocalization LocalizationCache::StoredValue() const {
    return {_identifier, AesCrypto().Decrypt(Engine::ReadFile(_storagePath), EncryptionKey())};
}

std::string LocalizationCache::LocalHash() const {
    return Store().GetText(_localHashPlayerPrefKey);
}

}
