/*
 * Signs content with an RSA key pair that each object makes for itself. PublicKey gives the half
 * that a verifier needs, as XML with Base64 numbers, and Sign gives signatures that match only the
 * key of the same object.
 */
#pragma once

#include "engine/values/Bytes.h"

#include <memory>
#include <string>

#include <openssl/bn.h>
#include <openssl/core_names.h>
#include <openssl/evp.h>
#include <openssl/rsa.h>

// Signs files as the publisher of the game's content does, with a key pair of its own.
class Publisher {
public:
    Publisher()
        : _key(EVP_RSA_gen(2048), &EVP_PKEY_free) {}

    std::string PublicKey() const {
        return "<RSAKeyValue><Modulus>" + Number(OSSL_PKEY_PARAM_RSA_N) + "</Modulus><Exponent>" +
               Number(OSSL_PKEY_PARAM_RSA_E) + "</Exponent></RSAKeyValue>";
    }

    // The signature of a content, in Base64.
    std::string Sign(std::string_view content) const {
        const std::unique_ptr<EVP_MD_CTX, decltype(&EVP_MD_CTX_free)> context(
            EVP_MD_CTX_new(), &EVP_MD_CTX_free);
        Engine::Bytes signature(static_cast<std::size_t>(EVP_PKEY_get_size(_key.get())));
        std::size_t length = signature.size();
        // No padding is chosen, so OpenSSL uses PKCS #1 v1.5 with the SHA-256 digest, and a
        // verifier must do the same.
        EVP_DigestSignInit(context.get(), nullptr, EVP_sha256(), nullptr, _key.get());
        EVP_DigestSign(
            context.get(), signature.data(), &length, Engine::BytesOf(content).data(), content.size());
        return Engine::ToBase64(signature);
    }

private:
    std::string Number(const char* name) const {
        // Starting from null makes OpenSSL allocate the number, which is why it is freed below.
        // The bytes are big-endian without leading zeros: the exponent 65537 becomes 01 00 01.
        BIGNUM* number = nullptr;
        EVP_PKEY_get_bn_param(_key.get(), name, &number);
        Engine::Bytes bytes(static_cast<std::size_t>(BN_num_bytes(number)));
        BN_bn2bin(number, bytes.data());
        BN_free(number);
        return Engine::ToBase64(bytes);
    }

    std::unique_ptr<EVP_PKEY, decltype(&EVP_PKEY_free)> _key;
};
