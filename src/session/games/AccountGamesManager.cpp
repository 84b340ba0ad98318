/*
 * Turns the named operations of a plug-in into typed answers for the callers of the games account.
 * Each public operation with a callback passes its name to one of three helpers, which wrap the
 * callback in a success and a failure handler for a status, a text or a bool. The manager only
 * finds the provider component and hands it out. The provider's plug-in is made in its own
 * OnCreated, so that must have run before the first operation.
 */
#include "session/games/AccountGamesManager.h"

#include "foundation/callbacks/ActionExtensions.h"

namespace Vostra::VXCore::AccountGamesIdentityProvider {

using Utils::Extensions::Fire;

// Converts the configured component to the interface once, at the start. A missing or unsuitable
// component thus stops here with an error, before GamesSdk dereferences the handle.
void AccountGamesManager::OnCreated() {
    VXComponentSingleton::OnCreated();
    _gamesSdk = _gamesSdkProvider.As<IGamesIdentityProvider>();
    if (!_gamesSdk)
        throw Engine::InvalidOperationError(
            "AccountManager requires an IGamesIdentityProvider implementation.");
}

namespace Hurlon {

void HurlonGamesIdentityProviderImpl::OnCreated() {
    _hurlonGamesIdentityProviderPlugin = HurlonAccountGamesIdentityProviderPluginFactory::Create();
}

// This operation has no error code of its own, so its failure is reported as UnknownError.
void HurlonGamesIdentityProviderImpl::Init(StatusCallback callback) {
    CallForStatus("startSdk", Status::Success, Status::UnknownError, std::move(callback));
}

void HurlonGamesIdentityProviderImpl::SignIn(StatusCallback callback) {
    CallForStatus("signIn", Status::SuccessSignIn, Status::ErrorToSignIn, std::move(callback));
}

void HurlonGamesIdentityProviderImpl::SilentSignIn(StatusCallback callback) {
    CallForStatus(
        "silentSignIn", Status::SuccessSilentSignIn, Status::ErrorToSilentSignIn, std::move(callback));
}

void HurlonGamesIdentityProviderImpl::SignOut(StatusCallback callback) {
    CallForStatus("signOut", Status::SuccessSignOut, Status::ErrorToSignOut, std::move(callback));
}

void HurlonGamesIdentityProviderImpl::LinkCredentials(StatusCallback callback) {
    CallForStatus("linkCredentials", Status::SuccessLinkCredentials, Status::ErrorToLinkCredentials,
        std::move(callback));
}

void HurlonGamesIdentityProviderImpl::GetAuthSession(TextCallback callback) {
    CallForText("getAuthSession", std::move(callback));
}

void HurlonGamesIdentityProviderImpl::SetAuthSession(const std::string& token) {
    _hurlonGamesIdentityProviderPlugin->SetAuthSession(token);
}

void HurlonGamesIdentityProviderImpl::HasGamesApp(BoolCallback callback) {
    CallForBool("hasGooglePlayGames", std::move(callback));
}

void HurlonGamesIdentityProviderImpl::IsAuthenticatedWithGames(BoolCallback callback) {
    CallForBool("isAuthenticatedWithGames", std::move(callback));
}

void HurlonGamesIdentityProviderImpl::GetGamesPlayerId(TextCallback callback) {
    CallForText("getGamesPlayerId", std::move(callback));
}

// Builds both handlers from one lambda that differs only in the status it captures. For "signIn",
// success gives SuccessSignIn and failure gives ErrorToSignIn; the text that the plug-in passes is
// dropped. The callback is captured by copy because two handlers hold it and may run after this
// method has returned.
void HurlonGamesIdentityProviderImpl::CallForStatus(
    const char* operation, Status success, Status failure, StatusCallback callback) {
    const auto answer = [callback](Status status) {
        return [callback, status](const std::string&) { Fire(callback, Data::AccountGamesStatus(status)); };
    };
    _hurlonGamesIdentityProviderPlugin->Call(operation, answer(success), answer(failure));
}

// A failure arrives as no text, which differs from a success with an empty text.
void HurlonGamesIdentityProviderImpl::CallForText(const char* operation, TextCallback callback) {
    _hurlonGamesIdentityProviderPlugin->Call(
        operation, [callback](const std::string& text) { Fire(callback, text); },
        [callback](const std::string&) { Fire(callback, std::nullopt); });
}

// The answer depends on which handler runs, not on the text, so false can also mean that the
// operation failed.
void HurlonGamesIdentityProviderImpl::CallForBool(const char* operation, BoolCallback callback) {
    _hurlonGamesIdentityProviderPlugin->Call(
        operation, [callback](const std::string&) { Fire(callback, true); },
        [callback](const std::string&) { Fire(callback, false); });
}

}

}
