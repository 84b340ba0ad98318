#include "localserver/Accounts.h"

#include "localserver/PrivateFile.h"

#include <algorithm>
#include <array>
#include <fstream>
#include <stdexcept>

#include <fmt/format.h>
#include <nlohmann/json.hpp>
#include <openssl/crypto.h>
#include <openssl/evp.h>
#include <openssl/rand.h>
#include <stdlib.h>
#include <unistd.h>

namespace LocalServer {

using Json = nlohmann::json;

namespace {

constexpr Refusal InvalidEmail = {400, "INVALID_EMAIL", "This is no email address"};
constexpr Refusal InvalidPassword = {400, "INVALID_PASSWORD", "There is no password"};
// Also used for an unknown address.
constexpr Refusal WrongCredentials = {401, "WRONG_CREDENTIALS", "The email or password is incorrect"};
constexpr Refusal AlreadyRegistered = {409, "ALREADY_REGISTERED", "The email is already registered"};

template <std::size_t Size>
std::string Hex(const std::array<unsigned char, Size>& bytes) {
    std::string text;
    for (const unsigned char byte : bytes)
        text += fmt::format("{:02x}", byte);
    return text;
}

// A token is random, so its digest needs no salt.
std::string DigestOf(const std::string& token) {
    std::array<unsigned char, 32> digest = {};
    EVP_Digest(token.data(), token.size(), digest.data(), nullptr, EVP_sha256(), nullptr);
    return Hex(digest);
}

std::string HashOf(const std::string& password, const std::string& salt) {
    constexpr std::uint64_t Cost = 16384;
    constexpr std::uint64_t LargestMemory = 64 * 1024 * 1024;
    std::array<unsigned char, 32> hash = {};
    if (EVP_PBE_scrypt(password.data(), password.size(), reinterpret_cast<const unsigned char*>(salt.data()),
            salt.size(), Cost, 8, 1, LargestMemory, hash.data(), hash.size()) != 1)
        throw std::runtime_error("A password cannot be hashed.");
    return Hex(hash);
}

bool IsRight(const std::string& password, const std::string& salt, const std::string& hash) {
    const std::string actual = HashOf(password, salt);
    return actual.size() == hash.size() && CRYPTO_memcmp(actual.data(), hash.data(), hash.size()) == 0;
}

std::string ToLower(std::string email) {
    for (char& unit : email) {
        if (unit >= 'A' && unit <= 'Z')
            unit = static_cast<char>(unit - 'A' + 'a');
    }
    return email;
}

bool IsAddress(const std::string& email) {
    const std::size_t at = email.find('@');
    return at != 0 && at < email.size() - 1 && email.find_first_of(" \t\r\n") == email.npos;
}

}

std::string RandomText() {
    std::array<unsigned char, 24> bytes = {};
    if (RAND_bytes(bytes.data(), bytes.size()) != 1)
        throw std::runtime_error("There are no random numbers.");
    return Hex(bytes);
}

Accounts::Accounts(std::filesystem::path file)
    : _file(std::move(file)) {
    ReadPrivateFile(_file, [this](std::istream& stream) {
        const Json content = Json::parse(stream);
        decltype(_identities) identities;
        for (const Json& identity : content.at("identities"))
            identities[identity.at("email")] = {
                identity.at("salt"), identity.at("passwordHash"), identity.at("user")};
        _tokens = content.at("tokens");
        _identities = std::move(identities);
    });
}

void Accounts::SignUp(const std::string& email, const std::string& password) {
    Add(email, password);
    Save();
}

void Accounts::Link(const std::string& user, const std::string& email, const std::string& password) {
    const auto found = _identities.find(ToLower(email));
    // A player who missed the answer links his own address again.
    const bool canBeHis =
        found != _identities.end() && (found->second.User.empty() || found->second.User == user);
    if (canBeHis && !IsRight(password, found->second.Salt, found->second.PasswordHash))
        throw AlreadyRegistered;
    (canBeHis ? found->second : Add(email, password)).User = user;
    Save();
}

std::string Accounts::SignIn(const std::string& email, const std::string& password) {
    const auto found = _identities.find(ToLower(email));
    if (found == _identities.end() || !IsRight(password, found->second.Salt, found->second.PasswordHash))
        throw WrongCredentials;
    std::string& user = found->second.User;
    if (user.empty()) {
        user = RandomText();
        Save();
    }
    return user;
}

std::vector<std::string> Accounts::EmailsOf(const std::string& user) const {
    std::vector<std::string> emails;
    for (const auto& [email, identity] : _identities) {
        if (identity.User == user)
            emails.push_back(email);
    }
    return emails;
}

std::string Accounts::AddToken(const std::string& user) {
    std::string token = RandomText();
    _tokens[DigestOf(token)] = user;
    Save();
    return token;
}

std::optional<std::string> Accounts::UserOf(const std::string& token) const {
    const auto found = _tokens.find(DigestOf(token));
    return found == _tokens.end() ? std::nullopt : std::optional(found->second);
}

void Accounts::RemoveToken(const std::string& token) {
    _tokens.erase(DigestOf(token));
    Save();
}

Accounts::Identity& Accounts::Add(const std::string& email, const std::string& password) {
    if (!IsAddress(email))
        throw InvalidEmail;
    if (password.empty())
        throw InvalidPassword;
    const std::string address = ToLower(email);
    if (_identities.contains(address))
        throw AlreadyRegistered;
    const std::string salt = RandomText();
    return _identities[address] = {salt, HashOf(password, salt), ""};
}

void Accounts::Save() const {
    Json identities = Json::array();
    for (const auto& [email, identity] : _identities)
        identities.push_back({{"email", email}, {"salt", identity.Salt},
            {"passwordHash", identity.PasswordHash}, {"user", identity.User}});
    const std::string content = Json(
        {{"identities", identities},
            {"tokens", _tokens}}).dump(1, ' ', false, Json::error_handler_t::replace);
    WritePrivateFile(_file, content);
}

}
