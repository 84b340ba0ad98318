#pragma once

#include "localserver/Accounts.h"
#include "localserver/HttpService.h"

#include <mutex>
#include <nlohmann/json_fwd.hpp>

namespace LocalServer {

// The credentials with which an application signs its requests.
struct ApplicationId {
    std::string Key;
    std::string Secret;
};

// The accounts service of the backend platform for the players on this machine. It also tells clients which
// country they are in. Thread-safe.
class AccountsServer {
public:
    // Port 0 picks a free one.
    AccountsServer(std::filesystem::path accountsFile, ApplicationId application, int port = 0);

    // The server's address, without a slash at its end.
    std::string Url() const { return _service.Url(); }

    // The user whom a user token belongs to, or none if it is not valid. Tokens are valid as long as this
    // server exists.
    std::optional<std::string> UserOf(const std::string& userToken) const;

    // All requests so far, as in "POST /v1/auth/sessions".
    std::vector<std::string> Requests() const;

private:
    using Json = nlohmann::json;

    void Answer(const httplib::Request& request, httplib::Response& response);
    void CheckSignature(const httplib::Request& request) const;
    Json Perform(const std::string& operation, const std::string& userToken, const Json& request);
    Json BeginAuthSession(const Json& credentials);
    Json BeginUserSession(const std::string& authToken);
    Json Reissue(const std::string& authToken);
    Json IdentitiesOf(const std::string& user) const;

    const ApplicationId _application;
    mutable std::mutex _lock;
    std::vector<std::string> _requests;
    Accounts _accounts;
    // User ids by token.
    std::map<std::string, std::string> _anonymousTokens;
    std::map<std::string, std::string> _userTokens;
    // Declared last, so that it stops before anything that its handler uses is destroyed.
    const HttpService _service;
};

}
