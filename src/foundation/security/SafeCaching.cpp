#include "foundation/security/SafeCaching.h"

#include "engine/device/Files.h"
#include "foundation/security/HmacSha256.h"

#include <mutex>

namespace Quenlow::Security::Scripts::Utils::Cache {

using CryptographicSignature::HmacSha256Signature::HmacSha256;
namespace fs = std::filesystem;

namespace {

// Held by every load and save: otherwise a load would take the save of another thread for an interrupted one.
std::mutex filesInUse;

// The temporary file of a signature, until its content has been written.
fs::path TemporaryPath(fs::path hashPath) {
    return hashPath += ".new";
}

bool HasValidSignature(const fs::path& hashPath, const HmacSha256& signer, Engine::ByteView content) {
    return fs::exists(hashPath) && signer.Verify(content, Engine::ToBase64(Engine::ReadFile(hashPath)));
}

std::optional<Engine::Bytes> LoadFiles(
    const std::string& hashKey, const fs::path& filePath, const fs::path& hashPath) {
    if (hashKey.empty() || !fs::exists(filePath))
        return {};
    const HmacSha256 signer(hashKey);
    Engine::Bytes content = Engine::ReadFile(filePath);
    if (HasValidSignature(hashPath, signer, content))
        return content;
    if (!HasValidSignature(TemporaryPath(hashPath), signer, content))
        return {};
    // The last save was interrupted before its final step.
    std::error_code ignored;
    fs::rename(TemporaryPath(hashPath), hashPath, ignored);
    return content;
}

}

void SafeCaching::Save(
    Engine::ByteView data, const std::string& key, const fs::path& filePath, const fs::path& hashPath) {
    const Engine::Bytes signature = Engine::FromBase64(HmacSha256(key).Sign(data));
    const std::lock_guard lock(filesInUse);
    // If an earlier save was interrupted, the temporary file may be the valid signature. LoadFiles then moves
    // it into place.
    if (fs::exists(TemporaryPath(hashPath)))
        (void)LoadFiles(key, filePath, hashPath);

    Engine::WriteFile(TemporaryPath(hashPath), signature, Engine::Flush::No);
    try {
        Engine::WriteFile(filePath, data, Engine::Flush::No);
    } catch (...) {
        std::error_code ignored;
        fs::remove(TemporaryPath(hashPath), ignored);
        throw;
    }
    fs::rename(TemporaryPath(hashPath), hashPath);
}

std::optional<Engine::Bytes> SafeCaching::Load(
    const std::string& hashKey, const fs::path& filePath, const fs::path& hashPath) {
    const std::lock_guard lock(filesInUse);
    return LoadFiles(hashKey, filePath, hashPath);
}

}
