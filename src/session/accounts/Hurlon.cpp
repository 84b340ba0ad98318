/*
 * Manages two levels of access: a stored auth token, and the user sessions that are requested with
 * it. _hurlonGames holds the token and runs the games account operations, while _client sends the
 * requests to the platform. Signing in by e-mail or anonymously ends in StoreAuthToken, and
 * CreateUserSessionAsync then exchanges the token for a session and announces it. An empty token
 * means that nobody is signed in. When the platform refuses a token, ResetAuthToken clears it, so
 * the next HasAuthSession gives false.
 */
#include "session/accounts/Hurlon.h"

#include "engine/core/Log.h"
#include "session/accounts/HurlonClientException.h"

namespace Quenlow::HurlonAuthentication::Scripts {

using namespace Networking;
using Engine::Task;
using GamesStatus = HurlonGames::AccountGamesStatus::Enum;

Hurlon::Hurlon(std::string applicationKey, std::string applicationSecret,
    bool shouldAutomaticallyLoginWithGames, std::string baseUrl)
    : _client(Engine::Make<HurlonClient>(
          std::move(baseUrl), std::move(applicationKey), std::move(applicationSecret)))
    , _shouldAutomaticallyLoginWithGames(shouldAutomaticallyLoginWithGames) {}

// --- Signing in and out ---

Task<> Hurlon::SignIn(Intents::SignInIntent intent) {
    const bool isSignedIn = co_await GamesSignIn(intent);
    // Once a sign-in has succeeded, a later call without a token, for example after SignOut, gives
    // false instead of asking the player again.
    if (isSignedIn)
        _shouldAutomaticallyLoginWithGames = false;
    intent.Result(isSignedIn);
    _loginTypeUsed = intent.UserLoginType;
}

Task<bool> Hurlon::GamesSignIn(Intents::SignInIntent intent) {
    if (co_await HasAuthSession()) {
        if (intent.UserLoginType != LoginType::Games)
            co_return true;
        // A stored token does not prove that the games account is signed in, so an intent for that
        // account still needs the silent sign-in to succeed.
        co_return co_await HurlonGamesSignIn(
            &HurlonGames::SilentSignIn, GamesStatus::SuccessSilentSignIn, intent);
    }
    if (!_shouldAutomaticallyLoginWithGames)
        co_return false;
    co_return co_await HurlonGamesSignIn(&HurlonGames::SignIn, GamesStatus::SuccessSignIn, intent);
}

// The caller passes the operation together with the status that means success for it, because the
// silent and the normal sign-in report different ones. The message is raised on success alone.
Task<bool> Hurlon::HurlonGamesSignIn(
    GamesOperation operation, GamesStatus successfulStatus, Intents::SignInIntent intent) {
    const HurlonGames::AccountGamesStatus status = co_await (_hurlonGames.*operation)();
    if (status.Code() != successfulStatus)
        co_return false;
    _hurlonGamesSignInMessage.Raise(MethodType::SignInGames, intent.Origin);
    co_return true;
}

Task<bool> Hurlon::HurlonGamesLinkCredentials() {
    const HurlonGames::AccountGamesStatus status = co_await _hurlonGames.LinkCredentials();
    co_return status.Code() == GamesStatus::SuccessLinkCredentials;
}

void Hurlon::SignOut() {
    // The games account signs out in the background. The token is cleared without waiting for
    // that, so the sign-out takes effect locally even if the task is slow.
    if (_loginTypeUsed == LoginType::Games)
        _hurlonGames.SignOut().Forget();
    StoreAuthToken("");
}

Task<bool> Hurlon::HasAuthSession() {
    const std::string token = co_await GetAuthToken(false);
    co_return !token.empty();
}

Task<std::string> Hurlon::GetAuthToken(bool forceReissue) {
    const std::string stored = (co_await _hurlonGames.GetAuthSession()).value_or("");
    // Without a stored token there is nothing to reissue, so even a forced call then returns an
    // empty text and sends no request.
    if (stored.empty() || !forceReissue)
        co_return stored;
    try {
        const HurlonReissueAuthSessionTokenResponse response =
            co_await _client->ReissueAuthSessionTokenAsync({.authToken = stored});
        StoreAuthToken(response.authToken);
        co_return response.authToken;
    } catch (const HurlonClientUnauthorizedException&) {
    }
    // Reached only after a refusal. The reset stands outside the handler because C++ forbids
    // co_await inside a catch block. Other failures leave the function as exceptions and keep the
    // stored token.
    co_await ResetAuthToken(stored);
    co_return "";
}

Task<> Hurlon::ResetAuthToken(std::string refusedToken) {
    // The token is read again because another task may have stored a new one while the request was
    // running. If "A" was refused but "B" is stored by now, "B" stays.
    const std::string stored = co_await GetAuthToken(false);
    if (stored == refusedToken)
        StoreAuthToken("");
}

// --- Sessions ---

Task<HurlonCreateUserSessionResponse> Hurlon::AnonymousAuthenticate(std::string authToken) {
    // An empty token costs three requests: the sign-up gives an account token, this is exchanged
    // for an auth token, which gets stored, and that one opens the user session. A given token
    // needs only the last request.
    if (authToken.empty()) {
        const HurlonAnonymousSignUpResponse account =
            co_await _client->AnonymousSignUpAsync({.deviceInfo = _deviceInfoManager.Extract()});
        authToken = co_await CreateAuthSessionAsync(account.token);
    }
    co_return co_await CreateUserSessionAsync(authToken);
}

Task<std::string> Hurlon::CreateAuthSessionAsync(std::string token) {
    HurlonCreateAuthSessionRequest request;
    request.credentials.token = std::move(token);
    request.deviceInfo = _deviceInfoManager.Extract();
    const HurlonCreateAuthSessionResponse response = co_await _client->CreateAuthSessionAsync(request);
    StoreAuthToken(response.authToken);
    co_return response.authToken;
}

Task<std::string> Hurlon::CreateAuthSessionAsync(std::string email, std::string password) {
    HurlonCreateAuthWithEmailSessionRequest request;
    request.credentials.email = std::move(email);
    request.credentials.password = std::move(password);
    request.deviceInfo = _deviceInfoManager.Extract();
    const HurlonCreateAuthSessionResponse response =
        co_await _client->CreateAuthWithEmailSessionAsync(request);
    // Stored only after the request has succeeded, so a wrong password leaves the earlier token in
    // place.
    StoreAuthToken(response.authToken);
    co_return response.authToken;
}

Task<HurlonCreateUserSessionResponse> Hurlon::CreateUserSessionAsync(std::string authToken) {
    if (authToken.empty())
        authToken = co_await GetAuthToken(false);
    // Keeps the refusal until the token has been reset, since the handler itself cannot wait for
    // that. The caller then gets the original exception, with its type and texts.
    std::exception_ptr refusal;
    try {
        const HurlonCreateUserSessionResponse response = co_await _client->CreateUserSessionAsync(
            {.authToken = authToken, .deviceInfo = _deviceInfoManager.Extract()});
        // Listeners learn of the new user token before the caller's task continues.
        _hurlonUserInfoUpdatedMessage.Raise(response.userToken, response.userId);
        co_return response;
    } catch (const HurlonClientUnauthorizedException&) {
        refusal = std::current_exception();
    }
    // A refused token that came from the caller and differs from the stored one deletes nothing.
    co_await ResetAuthToken(authToken);
    std::rethrow_exception(refusal);
}

// --- Ways to sign in ---

Task<HurlonEmailSignUpResponse> Hurlon::EmailSignUp(std::string email, std::string password) {
    try {
        // The request must be awaited inside the try block. If its task were returned instead, a
        // later failure would bypass the handler.
        co_return co_await _client->EmailSignUpAsync({.deviceInfo = _deviceInfoManager.Extract(),
            .email = std::move(email),
            .password = std::move(password)});
    } catch (const std::exception& failure) {
        Engine::Log::Info(Engine::ToText(failure));
        throw;
    }
}

Task<HurlonAddNewEmailCredentialResponse> Hurlon::AddNewEmailCredential(
    std::string email, std::string password, std::string userToken) {
    HurlonAddNewEmailCredentialRequest request;
    request.credentials.email = std::move(email);
    request.credentials.password = std::move(password);
    try {
        co_return co_await _client->AddNewEmailCredentialAsync(request, userToken);
    } catch (const std::exception& failure) {
        Engine::Log::Info(Engine::ToText(failure));
        throw;
    }
}

Task<HurlonResetEmailResponse> Hurlon::ResetPassword(std::string email) {
    return _client->ResetEmailAsync({.email = std::move(email)});
}

Task<HurlonGetIdentitiesResponse> Hurlon::GetUserIdentitiesAsync() {
    const std::string authToken = co_await GetAuthToken(false);
    // User tokens are not kept here, so each query opens a session of its own, which also raises
    // the user info message.
    const HurlonCreateUserSessionResponse session = co_await CreateUserSessionAsync(authToken);
    co_return co_await _client->GetUserIdentitiesAsync(session.userToken);
}

Task<std::string> Hurlon::GetEmailAsync() {
    const HurlonGetIdentitiesResponse identities = co_await GetUserIdentitiesAsync();
    // The first identity of type "EMAIL" wins; its key is the address.
    for (const HurlonGetIdentityResponse& identity : identities.response) {
        if (identity.type == "EMAIL")
            co_return identity.key;
    }
    co_return "";
}

}
