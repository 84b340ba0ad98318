#pragma once

#include "localization/tables/LocalizationSettings.h"

#include "engine/tasks/Task.h"

namespace QLCore::Localization {

// A downloaded table, and the version that its server gave it.
struct CacheUpdateRequest {
    std::optional<std::string> ContentHash;
    std::string Content;
};

// The encrypted copy of one downloaded table on the device.
class LocalizationCache final : public Engine::Counted {
public:
    static constexpr std::string_view CONTENT_HASH_HEADER = "etag";
    static constexpr std::string_view ENCRYPTED = "encrypted";

    LocalizationCache(const std::string& language, std::string remoteURL, const std::string& identifier);

    // Asks the server whether the stored copy is still the current version.
    Engine::Task<bool> IsUpToDate();

    // Replaces the stored table. A failure is logged and leaves the earlier table in place.
    void UpdateWith(const CacheUpdateRequest& request);

    // Deletes the record of the stored version, so that the copy counts as outdated.
    void Evict();

    // The stored table. Throws IoError if there is none; one that cannot be decrypted is empty.
    Config::Localization::RawLocalization StoredValue() const;

    // The version of the stored copy, or an empty text.
    std::string LocalHash() const;

    const std::string& Language() const { return _language; }

    const std::string& Identifier() const { return _identifier; }

private:
    const std::string _language;
    const std::string _identifier;
    const std::string _remoteURL;
    const std::string _storagePath;
    const std::string _localHashPlayerPrefKey;
    const std::string _encryptedCacheFlagKey;
};

}
