#include "localserver/AccountsServer.h"

#include <array>

#include <httplib.h>
#include <nlohmann/json.hpp>
#include <openssl/crypto.h>
#include <openssl/evp.h>
#include <openssl/hmac.h>

namespace LocalServer {

using Json = nlohmann::json;

namespace {

constexpr const char* Country = "PT";

constexpr Refusal BadRequest = {400, "BAD_REQUEST", "The request cannot be read"};
constexpr Refusal Unauthorized = {401, "UNAUTHORIZED", "The token is not valid"};
// Not 401, after which clients would drop a valid token.
constexpr Refusal WrongSignature = {403, "WRONG_SIGNATURE", "The request does not come from the application"};
constexpr Refusal NotFound = {404, "NOT_FOUND", "There is no such operation"};

std::string Sign(const std::string& key, const std::string& data) {
    std::array<char, 32> signature = {};
    HMAC(EVP_sha256(), key.data(), static_cast<int>(key.size()),
        reinterpret_cast<const unsigned char*>(data.data()), data.size(),
        reinterpret_cast<unsigned char*>(signature.data()), nullptr);
    return {signature.data(), signature.size()};
}

std::string Base64(const std::string& bytes) {
    std::string text((bytes.size() + 2) / 3 * 4 + 1, '\0');
    text.resize(static_cast<std::size_t>(EVP_EncodeBlock(reinterpret_cast<unsigned char*>(text.data()),
        reinterpret_cast<const unsigned char*>(bytes.data()), static_cast<int>(bytes.size()))));
    return text;
}

// Returns the user whom the token belongs to.
const std::string& FindUser(const std::map<std::string, std::string>& users, const std::string& token) {
    const auto found = users.find(token);
    if (found == users.end())
        throw Unauthorized;
    return found->second;
}

}

AccountsServer::AccountsServer(std::filesystem::path accountsFile, ApplicationId application, int port)
    : _application(std::move(application))
    , _accounts(std::move(accountsFile))
    , _service(port, [this](const auto& request, auto& response) { Answer(request, response); }) {}

std::optional<std::string> AccountsServer::UserOf(const std::string& userToken) const {
    const std::lock_guard lock(_lock);
    const auto found = _userTokens.find(userToken);
    return found == _userTokens.end() ? std::nullopt : std::optional(found->second);
}

std::vector<std::string> AccountsServer::Requests() const {
    const std::lock_guard lock(_lock);
    return _requests;
}

void AccountsServer::Answer(const httplib::Request& request, httplib::Response& response) {
    const std::lock_guard lock(_lock);
    const std::string operation = request.method + " " + request.path;
    _requests.push_back(operation);
    const auto refuse = [&response](const Refusal& refusal) {
        response.status = refusal.Status;
        return Json(
            {{"statusCode", refusal.Status}, {"status", refusal.Code}, {"description", refusal.Description}});
    };
    Json reply;
    try {
        if (operation == "GET /v1/geoip") {
            reply = {{"address", request.remote_addr}, {"country", Country}, {"city", 0}};
        } else {
            CheckSignature(request);
            const std::string bearer = request.get_header_value("Authorization");
            const std::string userToken = bearer.starts_with("Bearer ") ? bearer.substr(7) : "";
            reply = Perform(
                operation, userToken, request.body.empty() ? Json::object() : Json::parse(request.body));
        }
    } catch (const Refusal& refusal) {
        reply = refuse(refusal);
    } catch (const Json::exception&) {
        reply = refuse(BadRequest);
    }
    response.set_content(reply.dump(), "application/json");
}

void AccountsServer::CheckSignature(const httplib::Request& request) const {
    const std::size_t end = std::min(request.target.find('?'), request.target.size());
    const std::string query = end == request.target.size() ? "" : request.target.substr(end + 1);
    std::string key = _application.Secret;
    for (const std::string& part : {request.method, request.target.substr(0, end), query,
             request.body == "{}" ? std::string() : request.body, std::string("x-hrln-signature")})
        key = Sign(key, part);
    const std::string expected = Base64(key);
    const std::string signature = request.get_header_value("x-hrln-signature");
    const bool isRight = signature.size() == expected.size() &&
                         CRYPTO_memcmp(signature.data(), expected.data(), expected.size()) == 0;
    if (!isRight || request.get_header_value("x-hrln-application-key") != _application.Key)
        throw WrongSignature;
}

Json AccountsServer::Perform(
    const std::string& operation, const std::string& userToken, const Json& request) {
    if (operation == "POST /v1/identity/anonymous/sign-up") {
        const std::string token = RandomText();
        _anonymousTokens[token] = RandomText();
        return {{"token", token}};
    }
    if (operation == "POST /v1/identity/email/sign-up") {
        _accounts.SignUp(request.at("email"), request.at("password"));
        return Json::object();
    }
    // This server sends no emails. The answer does not reveal whether the account exists.
    if (operation == "POST /v1/identity/email/reset-password")
        return Json::object();
    if (operation == "POST /v1/users/credentials/link") {
        const Json& credentials = request.at("credentials");
        _accounts.Link(FindUser(_userTokens, userToken), credentials.at("email"), credentials.at("password"));
        return Json::object();
    }
    if (operation == "POST /v1/auth/sessions")
        return BeginAuthSession(request.at("credentials"));
    if (operation == "POST /v1/auth/sessions/mavrix/token")
        return Reissue(request.at("authToken"));
    if (operation == "POST /v1/users/sessions")
        return BeginUserSession(request.at("authToken"));
    if (operation == "GET /v1/users/identities")
        return IdentitiesOf(FindUser(_userTokens, userToken));
    throw NotFound;
}

Json AccountsServer::BeginAuthSession(const Json& credentials) {
    const std::string type = credentials.at("type");
    if (type == "EMAIL")
        return {{"authToken",
            _accounts.AddToken(_accounts.SignIn(credentials.at("email"), credentials.at("password")))}};
    if (type != "TOKEN")
        throw BadRequest;
    return {{"authToken", _accounts.AddToken(FindUser(_anonymousTokens, credentials.at("token")))}};
}

Json AccountsServer::BeginUserSession(const std::string& authToken) {
    const std::optional<std::string> user = _accounts.UserOf(authToken);
    if (!user)
        throw Unauthorized;
    const std::string userToken = RandomText();
    _userTokens[userToken] = *user;
    return {{"userId", *user}, {"sessionId", RandomText()}, {"authSessionId", RandomText()},
        {"userToken", userToken}, {"countryByIp", Country}};
}

Json AccountsServer::Reissue(const std::string& authToken) {
    const std::optional<std::string> user = _accounts.UserOf(authToken);
    if (!user)
        throw Unauthorized;
    _accounts.RemoveToken(authToken);
    return {{"authToken", _accounts.AddToken(*user)}};
}

Json AccountsServer::IdentitiesOf(const std::string& user) const {
    Json identities = Json::array();
    for (const std::string& email : _accounts.EmailsOf(user))
        identities.push_back({{"type", "EMAIL"}, {"key", email}});
    return identities;
}

}
