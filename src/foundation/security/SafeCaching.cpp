#include "foundation/security/SafeCaching.h"

#include "engine/device/Files.h"
#include "foundation/security/HmacSha256.h"

namespace Quenlow::Security::Scripts::Utils::Cache {

using CryptographicSignature::HmacSha256Signature::HmacSha256;
namespace fs = std::filesystem;

namespace {

// Where a signature is written before its content is in place.
fs::path Beside(fs::path hashPath) {
    return hashPath += ".new";
}

bool Signs(const fs::path& hashPath, const HmacSha256& signer, Engine::ByteView content) {
    return fs::exists(hashPath) && signer.Verify(content, Engine::ToBase64(Engine::ReadFile(hashPath)));
}

}

void SafeCaching::Save(
    Engine::ByteView data, const std::string& key, const fs::path& filePath, const fs::path& hashPath) {
    const Engine::Bytes signature = Engine::FromBase64(HmacSha256(key).Sign(data));
    // An earlier save that was cut short may still need the signature that is about to be replaced.
    if (fs::exists(Beside(hashPath)))
        (void)Load(key, filePath, hashPath);

    Engine::WriteFile(Beside(hashPath), signature);
    try {
        Engine::WriteFile(filePath, data);
    } catch (...) {
        std::error_code ignored;
        fs::remove(Beside(hashPath), ignored);
        throw;
    }
    fs::rename(Beside(hashPath), hashPath);
}

std::optional<Engine::Bytes> SafeCaching::Load(
    const std::string& hashKey, const fs::path& filePath, const fs::path& hashPath) {
    if (hashKey.empty() || !fs::exists(filePath))
        return {};
    const HmacSha256 signer(hashKey);
    Engine::Bytes content = Engine::ReadFile(filePath);
    if (Signs(hashPath, signer, content))
        return content;
    if (!Signs(Beside(hashPath), signer, content))
        return {};
    // A save was cut short before its last step.
    std::error_code ignored;
    fs::rename(Beside(hashPath), hashPath, ignored);
    return content;
}

}
