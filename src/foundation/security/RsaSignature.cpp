/*
 * Checks RSA signatures with OpenSSL. RsaParametersConverter turns an XML key into modulus and
 * exponent, which RsaSignature stores. Each VerifyHash call decodes its Base64 inputs, builds an
 * OpenSSL key from the stored numbers and verifies with it. Malformed input throws, whereas a
 * signature that does not match returns false.
 */
#include "foundation/security/RsaSignature.h"

#include "engine/core/Error.h"
#include "engine/values/Xml.h"

#include <memory>

#include <openssl/bn.h>
#include <openssl/core_names.h>
#include <openssl/evp.h>
#include <openssl/param_build.h>
#include <openssl/rsa.h>

namespace Quenlow::Security::Scripts::CryptographicSignature {

namespace {

// The free function is part of the type, so the deleter holds no data and each OpenSSL object is
// released on every exit, also when something throws.
template <class T, void (*Free)(T*)>
struct Freer {
    void operator()(T* object) const { Free(object); }
};

template <class T, void (*Free)(T*)>
using Owned = std::unique_ptr<T, Freer<T, Free>>;

using Number = Owned<BIGNUM, BN_free>;
using Key = Owned<EVP_PKEY, EVP_PKEY_free>;
using Context = Owned<EVP_PKEY_CTX, EVP_PKEY_CTX_free>;

// The first byte is the most significant: 01 00 01 becomes 65537.
Number ToNumber(const Engine::Bytes& bytes) {
    return Number(BN_bin2bn(bytes.data(), static_cast<int>(bytes.size()), nullptr));
}

Key ToKey(const RsaParameters& parameters) {
    const Number modulus = ToNumber(parameters.Modulus);
    const Number exponent = ToNumber(parameters.Exponent);
    const Owned<OSSL_PARAM_BLD, OSSL_PARAM_BLD_free> builder(OSSL_PARAM_BLD_new());
    // The builder keeps only pointers to the numbers, so both must live until
    // OSSL_PARAM_BLD_to_param has run.
    OSSL_PARAM_BLD_push_BN(builder.get(), OSSL_PKEY_PARAM_RSA_N, modulus.get());
    OSSL_PARAM_BLD_push_BN(builder.get(), OSSL_PKEY_PARAM_RSA_E, exponent.get());
    const Owned<OSSL_PARAM, OSSL_PARAM_free> built(OSSL_PARAM_BLD_to_param(builder.get()));

    const Context context(EVP_PKEY_CTX_new_from_name(nullptr, "RSA", nullptr));
    EVP_PKEY* key = nullptr;
    if (EVP_PKEY_fromdata_init(context.get()) <= 0 ||
        EVP_PKEY_fromdata(context.get(), &key, EVP_PKEY_PUBLIC_KEY, built.get()) <= 0)
        throw Engine::FormatError("The public key is not a valid RSA key.");
    // From here the returned object owns the raw pointer and frees the key.
    return Key(key);
}

}

bool RsaSignature::VerifyHash(std::string_view hash, std::string_view signature) const {
    if (_algorithm != Hash::HashAlgorithm::Sha256)
        throw Engine::ArgumentOutOfRangeError("algorithm");
    const Engine::Bytes digest = Engine::FromBase64(hash);
    const Engine::Bytes signatureBytes = Engine::FromBase64(signature);
    const Key key = ToKey(_parameters);
    const Context context(EVP_PKEY_CTX_new(key.get(), nullptr));
    // The padding and the digest type can only be set after the init call. EVP_PKEY_verify returns
    // 1 for a match, but 0 or a negative number otherwise, so its result is compared with 1 and
    // not just tested for non-zero.
    return EVP_PKEY_verify_init(context.get()) > 0 &&
           EVP_PKEY_CTX_set_rsa_padding(context.get(), RSA_PKCS1_PADDING) > 0 &&
           EVP_PKEY_CTX_set_signature_md(context.get(), EVP_sha256()) > 0 &&
           EVP_PKEY_verify(context.get(), signatureBytes.data(), signatureBytes.size(), digest.data(),
               digest.size()) == 1;
}

namespace RSASignature {

RsaParameters RsaParametersConverter::ToRsaParameters(const std::string& publicKey) {
    const Engine::XmlDocument key = Engine::ParseXml(publicKey);
    // The order follows the fields of RsaParameters: modulus first, then exponent.
    RsaParameters parameters = {
        Engine::FromBase64(key.TextOf("Modulus")), Engine::FromBase64(key.TextOf("Exponent"))};
    if (key.Root != "RSAKeyValue" || parameters.Modulus.empty() || parameters.Exponent.empty())
        throw Engine::FormatError("The public key is not a valid RSA key.");
    return parameters;
}

}

}
