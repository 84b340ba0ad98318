#include "localserver/ContentServer.h"

#include <fmt/format.h>
#include <httplib.h>
#include <openssl/bn.h>
#include <openssl/core_names.h>
#include <openssl/evp.h>
#include <openssl/rsa.h>

namespace LocalServer {

namespace {

std::string Base64(const std::vector<unsigned char>& bytes) {
    std::string text((bytes.size() + 2) / 3 * 4 + 1, '\0');
    const int length = EVP_EncodeBlock(
        reinterpret_cast<unsigned char*>(text.data()), bytes.data(), static_cast<int>(bytes.size()));
    text.resize(static_cast<std::size_t>(length));
    return text;
}

std::string NumberOf(const EVP_PKEY* key, const char* name) {
    BIGNUM* number = nullptr;
    EVP_PKEY_get_bn_param(key, name, &number);
    std::vector<unsigned char> bytes(static_cast<std::size_t>(BN_num_bytes(number)));
    BN_bn2bin(number, bytes.data());
    BN_free(number);
    return Base64(bytes);
}

std::string Sha256(const std::string& content) {
    std::array<unsigned char, EVP_MAX_MD_SIZE> digest = {};
    unsigned length = 0;
    EVP_Digest(content.data(), content.size(), digest.data(), &length, EVP_sha256(), nullptr);
    std::string text;
    for (unsigned i = 0; i < length; ++i)
        text += fmt::format("{:02x}", digest[i]);
    return text;
}

}

ContentServer::ContentServer(int port)
    : _key(EVP_RSA_gen(2048), &EVP_PKEY_free)
    , _service(port, [this](const auto& request, auto& response) { Answer(request, response); }) {}

std::string ContentServer::PublicKey() const {
    return fmt::format("<RSAKeyValue><Modulus>{}</Modulus><Exponent>{}</Exponent></RSAKeyValue>",
        NumberOf(_key.get(), OSSL_PKEY_PARAM_RSA_N), NumberOf(_key.get(), OSSL_PKEY_PARAM_RSA_E));
}

void ContentServer::Publish(const std::string& path, std::string content) {
    File file;
    Update(file, std::move(content));
    const std::lock_guard lock(_lock);
    _files["/" + path] = std::move(file);
}

void ContentServer::Publish(const std::string& path, std::function<std::string()> write) {
    const std::lock_guard lock(_lock);
    _files["/" + path] = {.Write = std::move(write)};
}

void ContentServer::Update(File& file, std::string content) const {
    if (!file.Checksum.empty() && content == file.Content)
        return;
    file.Checksum = Sha256(content);
    file.Signature = Sign(content);
    file.Content = std::move(content);
}

std::vector<std::string> ContentServer::Requests() const {
    const std::lock_guard lock(_lock);
    return _requests;
}

void ContentServer::Answer(const httplib::Request& request, httplib::Response& response) {
    std::unique_lock lock(_lock);
    _requests.push_back(request.method + " " + request.path.substr(1));
    const auto found = _files.find(request.path);
    if (found == _files.end()) {
        response.status = 404;
        return;
    }
    File& file = found->second;
    if (const auto write = file.Write) {
        lock.unlock();
        std::string content = write();
        lock.lock();
        Update(file, std::move(content));
    }
    const std::string tag = '"' + file.Checksum.substr(0, 32) + '"';
    response.set_header("ETag", tag);
    if (request.get_header_value("If-None-Match") == tag) {
        response.status = 304;
        return;
    }
    response.set_header("x-amz-meta-ql-checksum-sha256", file.Checksum);
    response.set_header("x-amz-meta-ql-signature-rsa-sha256", file.Signature);
    response.set_content(file.Content, "application/octet-stream");
}

std::string ContentServer::Sign(const std::string& content) const {
    const std::unique_ptr<EVP_MD_CTX, decltype(&EVP_MD_CTX_free)> context(EVP_MD_CTX_new(), &EVP_MD_CTX_free);
    std::vector<unsigned char> signature(static_cast<std::size_t>(EVP_PKEY_get_size(_key.get())));
    std::size_t length = signature.size();
    EVP_DigestSignInit(context.get(), nullptr, EVP_sha256(), nullptr, _key.get());
    EVP_DigestSign(context.get(), signature.data(), &length,
        reinterpret_cast<const unsigned char*>(content.data()), content.size());
    return Base64(signature);
}

}
