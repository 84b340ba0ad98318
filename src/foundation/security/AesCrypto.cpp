/*
 * Encrypts and decrypts through one shared function, ApplyCipher, which runs OpenSSL's EVP
 * interface. The key comes from the caller and its length selects the AES variant, while the
 * initialisation vector comes from SecuritySettings. The helpers report problems by throwing;
 * Encrypt and Decrypt catch these errors, log them and return an empty result.
 */
#include "foundation/security/AesCrypto.h"

#include "engine/core/Error.h"
#include "engine/core/Log.h"
#include "engine/core/Runtime.h"
#include "engine/values/Format.h"
#include "foundation/security/SecuritySettings.h"

#include <limits>
#include <memory>

#include <openssl/evp.h>

namespace Quenlow::Security::Scripts::Encryption::AesCrypto {

namespace {

// The numbers matter: they are passed to EVP_CipherInit_ex, where 1 encrypts and 0 decrypts.
enum class Direction { Decrypt = 0, Encrypt = 1 };

// The size counts bytes, so 16 selects AES-128, 24 AES-192 and 32 AES-256.
const EVP_CIPHER* CipherFor(std::string_view key) {
    switch (key.size()) {
    case 0:
        throw Engine::ArgumentNullError("Key");
    case 16:
        return EVP_aes_128_cbc();
    case 24:
        return EVP_aes_192_cbc();
    case 32:
        return EVP_aes_256_cbc();
    default:
        throw Engine::ArgumentError("Key", "Specified key is not a valid size for this algorithm.");
    }
}

Engine::Bytes ApplyCipher(Direction direction, Engine::ByteView input, std::string_view key) {
    const std::string& vector =
        Engine::Part<Zimbary::Gameplay::Utils::SecuritySettings>().InitialisationVector;
    const EVP_CIPHER* cipher = CipherFor(key);
    if (vector.empty())
        throw Engine::ArgumentNullError("IV");
    // OpenSSL reads as many bytes as the cipher needs without knowing the vector's size, so a
    // shorter one would be read past its end.
    if (vector.size() != static_cast<std::size_t>(EVP_CIPHER_get_iv_length(cipher)))
        throw Engine::ArgumentError("IV", "Specified initialization vector does not match the block size.");
    // OpenSSL counts in int. Half the range leaves room for the padding block in written + rest.
    if (input.size() > std::numeric_limits<int>::max() / 2)
        throw Engine::ArgumentOutOfRangeError("input");

    const std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)> context(
        EVP_CIPHER_CTX_new(), &EVP_CIPHER_CTX_free);
    // Padding can make the output longer than the input: 16 bytes encrypt to 32, and 20 bytes also
    // to 32. The spare block covers this, and the final resize cuts off what was not used.
    Engine::Bytes output(input.size() + EVP_MAX_BLOCK_LENGTH);
    int written = 0;
    int rest = 0;
    if (!EVP_CipherInit_ex(context.get(), cipher, nullptr, Engine::BytesOf(key).data(),
            Engine::BytesOf(vector).data(), static_cast<int>(direction)) ||
        !EVP_CipherUpdate(
            context.get(), output.data(), &written, input.data(), static_cast<int>(input.size())) ||
        !EVP_CipherFinal_ex(context.get(), output.data() + written, &rest))
        throw Engine::FormatError("Padding is invalid and cannot be removed.");
    output.resize(static_cast<std::size_t>(written + rest));
    return output;
}

// Call this only inside a catch block, because it reads the exception being handled.
void LogFailure() {
    Engine::Log::Info(Engine::Format("Error: {0}", Engine::MessageOf(std::current_exception())));
}

}

std::optional<Engine::Bytes> AesCrypto::Encrypt(std::string_view text, std::string_view key) const {
    try {
        if (text.empty())
            throw Engine::ArgumentNullError("plainText");
        return ApplyCipher(Direction::Encrypt, Engine::BytesOf(text), key);
    } catch (const std::exception&) {
        LogFailure();
        return {};
    }
}

std::string AesCrypto::Decrypt(Engine::ByteView bytes, std::string_view key) const {
    try {
        if (bytes.empty())
            throw Engine::ArgumentNullError("cipherText");
        return std::string(Engine::TextOf(ApplyCipher(Direction::Decrypt, bytes, key)));
    } catch (const std::exception&) {
        LogFailure();
        return {};
    }
}

}
