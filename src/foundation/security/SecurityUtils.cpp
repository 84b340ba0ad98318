/*
 * Signs image bytes with a key that is kept scrambled, and decodes a stored image only after its
 * signature matches. SecureLoadPNG calls HMACSHA256, which unscrambles the key through
 * EncryptDecrypt for each signature.
 */
#include "foundation/security/SecurityUtils.h"

#include "engine/core/Log.h"
#include "engine/core/Runtime.h"
#include "engine/device/Files.h"
#include "engine/values/Text.h"
#include "foundation/downloads/LoadedTexture.h"
#include "foundation/security/HexString.h"
#include "foundation/security/HmacSha256.h"
#include "foundation/security/SecuritySettings.h"

namespace Quenlow::Zimbary::Gameplay::Utils::Security {

using namespace Quenlow::Security::Scripts;
using namespace CryptographicSignature::HmacSha256Signature;

std::string SecurityUtils::HMACSHA256(Engine::ByteView dataBytes, std::string_view hashKey) {
    const HmacSha256 signer(EncryptDecrypt(hashKey));
    // The signer returns Base64, which is converted because the expected hashes are compared as
    // hexadecimal text.
    return Quenlow::Security::Scripts::Utils::Convert::HexString::ToHexString(
        Engine::FromBase64(signer.Sign(dataBytes)));
}

std::string SecurityUtils::EncryptDecrypt(std::string_view value) {
    const std::string& scrambleKey = Engine::Part<SecuritySettings>().ScrambleKey;
    std::u16string text = Engine::ToUtf16(Engine::TextOf(Engine::FromBase64(value)));
    // XOR works on UTF-16 units and repeats the key every 8 units, so unit 9 uses key character 1.
    // A scramble key shorter than 8 characters makes at() throw once the text reaches past its
    // end.
    for (std::size_t i = 0; i < text.size(); ++i)
        text[i] = static_cast<char16_t>(text[i] ^ static_cast<unsigned char>(scrambleKey.at(i % 8)));
    return Engine::ToBase64(Engine::BytesOf(Engine::ToUtf8(text)));
}

Engine::Ref<Engine::Texture> SecurityUtils::SecureLoadPNG(const std::filesystem::path& filePath,
    const std::optional<std::string>& secureHash, std::string_view hashKey) {
    if (!std::filesystem::exists(filePath) || !secureHash || hashKey.empty())
        return nullptr;
    const Engine::Bytes file = Engine::ReadFile(filePath);
    if (!AreEqualInConstantTime(HMACSHA256(file, hashKey), *secureHash)) {
        Engine::Log::Error("Saved thumbnail hash does not match.");
        return nullptr;
    }
    // Decodes the same bytes that were verified, without reading the file again.
    return LoadedTexture(file, filePath.filename().string()).Texture;
}

}
