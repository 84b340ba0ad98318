#include "foundation/downloads/ASafeCache.h"

#include "engine/core/Log.h"
#include "engine/core/Runtime.h"
#include "engine/device/Files.h"
#include "engine/device/KeyValueStore.h"
#include "foundation/security/AesCrypto.h"
#include "foundation/security/SafeCaching.h"
#include "foundation/security/SecuritySettings.h"

namespace Quenlow::Zimbary::Gameplay::Utils::Cache {

using Quenlow::Security::Scripts::Encryption::AesCrypto::AesCrypto;
using Quenlow::Security::Scripts::Utils::Cache::SafeCaching;

namespace {

constexpr std::string_view HASH = "hash";

const std::string& EncryptionKey() {
    return Engine::Part<SecuritySettings>().CacheEncryptionKey;
}

Engine::KeyValueStore& Store() {
    return Engine::Part<Engine::KeyValueStore>();
}

}

ASafeCache::ASafeCache(const std::string& fileName, const std::string& storagePathPrefix,
    const std::string& localContentHashKeyPrefix)
    : _localHashPlayerPrefKey(localContentHashKeyPrefix + fileName) {
    // Names come from downloaded URLs; none may lead out of the folder.
    if (fileName.find('/') != std::string::npos)
        throw Engine::ArgumentError("fileName");
    const std::string folder = Engine::DataFolder() + storagePathPrefix;
    _fileStoragePath = folder + fileName;
    _hashStoragePath = folder + std::string(HASH) + fileName.substr(0, fileName.find('.'));
    // Without the folder nothing can be stored, but what is downloaded can still be used.
    std::error_code ignored;
    std::filesystem::create_directories(folder, ignored);
}

std::string ASafeCache::LocalHash() const {
    return Store().GetText(_localHashPlayerPrefKey);
}

bool ASafeCache::HasValidLocalCopy() const {
    return !LocalHash().empty() && HasStoredContent();
}

bool ASafeCache::IsUpToDate(const std::optional<std::string>& remoteHash) const {
    return remoteHash && !remoteHash->empty() && *remoteHash == LocalHash() && HasStoredContent();
}

std::optional<Engine::Bytes> ASafeCache::StoredValue() const {
    std::optional<Engine::Bytes> content = VerifiedContent();
    if (!content || !ShouldEncrypt())
        return content;
    const std::string text = AesCrypto().Decrypt(*content, EncryptionKey());
    return Engine::Bytes(text.begin(), text.end());
}

// Returns a function that writes the files. It can run on any thread.
std::function<void()> ASafeCache::Writing(Engine::Bytes content) const {
    if (ShouldEncrypt()) {
        std::optional<Engine::Bytes> encrypted =
            AesCrypto().Encrypt(Engine::TextOf(content), EncryptionKey());
        if (!encrypted)
            throw Engine::InvalidOperationError("The content cannot be encrypted.");
        content = std::move(*encrypted);
    }
    return [content = std::move(content), key = SafeCachingKey(), file = _fileStoragePath,
               hash = _hashStoragePath] { SafeCaching::Save(content, key, file, hash); };
}

void ASafeCache::UpdateWith(Engine::ByteView content, const std::string& contentHash) {
    try {
        Writing(Engine::Bytes(content.begin(), content.end()))();
        Store().SetText(_localHashPlayerPrefKey, contentHash);
    } catch (const std::exception&) {
        Engine::Log::Exception(std::current_exception());
    }
}

Engine::Task<> ASafeCache::UpdateInBackground(Engine::Bytes content, std::string contentHash) {
    try {
        co_await Engine::RunOnWorker(Writing(std::move(content)));
        Store().SetText(_localHashPlayerPrefKey, contentHash);
    } catch (const std::exception&) {
        Engine::Log::Exception(std::current_exception());
    }
}

void ASafeCache::Evict() {
    Store().Delete(_localHashPlayerPrefKey);
}

std::optional<Engine::Bytes> ASafeCache::VerifiedContent() const {
    try {
        return SafeCaching::Load(SafeCachingKey(), _fileStoragePath, _hashStoragePath);
    } catch (const std::exception&) {
        // What can't be read is downloaded again.
        Engine::Log::Exception(std::current_exception());
        return {};
    }
}

bool ASafeCache::HasStoredContent() const {
    const std::optional<Engine::Bytes> content = VerifiedContent();
    return content && !content->empty();
}

}
