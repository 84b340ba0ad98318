#pragma once

#include "localserver/Accounts.h"
#include "localserver/HttpService.h"

#include <mutex>
#include <nlohmann/json_fwd.hpp>

namespace LocalServer {

// What an application signs its requests with.
struct ApplicationId {
    std::string Key;
    std::string Secret;
};

// The accounts service of the backend platform, and its look-up of where somebody is, for the players on this
// machine. For any thread.
class AccountsServer {
public:
    // Port 0 takes any that is free.
    AccountsServer(std::filesystem::path accountsFile, ApplicationId application, int port = 0);

    // Without a slash at its end.
    std::string Url() const { return _service.Url(); }

    // To whom a user token was given, for the other servers; none if it is not valid. Each holds as long as
    // this server.
    std::optional<std::string> UserOf(const std::string& userToken) const;

    // What has been asked for so far, as in "POST /v1/auth/sessions".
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
    // The users by their tokens.
    std::map<std::string, std::string> _anonymousTokens;
    std::map<std::string, std::string> _userTokens;
    // Ends first.
    const HttpService _service;
};

}
