/*
 * Holds the data that HurlonClient's operations take and return by value. Each record lists the
 * members that take part in its JSON in its Fields alias, so a new member needs an entry there
 * too. Credentials are records nested in the requests, with field lists of their own. An authToken
 * occurs in the replies that create or reissue an auth session, and again in the requests for a
 * user session or a reissue.
 */
#pragma once

#include "session/device/HurlonDeviceInfo.h"

// The JSON records of requests to the accounts service and of its replies.
namespace Quenlow::HurlonAuthentication::Scripts::Networking {

using DeviceInfo::HurlonDeviceInfo;
using Engine::JsonFields;

// --- Credentials ---

struct HurlonTokenCredentials {
    // Preset, so that a caller fills in only the token. It is also the first member:
    // HurlonTokenCredentials{"abc"} would put "abc" into type and leave token empty, so set the
    // token by name.
    std::string type = "TOKEN";
    std::string token;

    using Fields = JsonFields<&HurlonTokenCredentials::type, &HurlonTokenCredentials::token>;
};

// As type comes first, positional values shift here as well: {"a@b", "pw"} would give type "a@b"
// and email "pw", with an empty password.
struct HurlonEmailCredentials {
    std::string type = "EMAIL";
    std::string email;
    std::string password;

    using Fields = JsonFields<&HurlonEmailCredentials::type, &HurlonEmailCredentials::email,
        &HurlonEmailCredentials::password>;
};

// --- Requests ---

struct HurlonAnonymousSignUpRequest {
    // This is the type from the DeviceInfo namespace, not the struct of the same name that the
    // analytics declare for themselves.
    HurlonDeviceInfo deviceInfo;

    using Fields = JsonFields<&HurlonAnonymousSignUpRequest::deviceInfo>;
};

// The address and password stand directly in this record, not in a HurlonEmailCredentials, so
// neither a type nor an identityProvider goes with them.
struct HurlonEmailSignUpRequest {
    HurlonDeviceInfo deviceInfo;
    std::string email;
    std::string password;

    using Fields = JsonFields<&HurlonEmailSignUpRequest::deviceInfo, &HurlonEmailSignUpRequest::email,
        &HurlonEmailSignUpRequest::password>;
};

struct HurlonResetEmailRequest {
    std::string email;

    using Fields = JsonFields<&HurlonResetEmailRequest::email>;
};

// The user's token is not part of this record: AddNewEmailCredentialAsync takes it as a separate
// argument.
struct HurlonAddNewEmailCredentialRequest {
    std::string identityProvider = "HURLON";
    HurlonEmailCredentials credentials;

    using Fields = JsonFields<&HurlonAddNewEmailCredentialRequest::identityProvider,
        &HurlonAddNewEmailCredentialRequest::credentials>;
};

struct HurlonCreateAuthSessionRequest {
    std::string identityProvider = "HURLON";
    HurlonTokenCredentials credentials;
    HurlonDeviceInfo deviceInfo;

    using Fields = JsonFields<&HurlonCreateAuthSessionRequest::identityProvider,
        &HurlonCreateAuthSessionRequest::credentials, &HurlonCreateAuthSessionRequest::deviceInfo>;
};

// Differs from HurlonCreateAuthSessionRequest only in the type of the credentials; both operations
// return a HurlonCreateAuthSessionResponse.
struct HurlonCreateAuthWithEmailSessionRequest {
    std::string identityProvider = "HURLON";
    HurlonEmailCredentials credentials;
    HurlonDeviceInfo deviceInfo;

    using Fields = JsonFields<&HurlonCreateAuthWithEmailSessionRequest::identityProvider,
        &HurlonCreateAuthWithEmailSessionRequest::credentials,
        &HurlonCreateAuthWithEmailSessionRequest::deviceInfo>;
};

struct HurlonCreateUserSessionRequest {
    std::string authToken;
    HurlonDeviceInfo deviceInfo;

    using Fields =
        JsonFields<&HurlonCreateUserSessionRequest::authToken, &HurlonCreateUserSessionRequest::deviceInfo>;
};

struct HurlonReissueAuthSessionTokenRequest {
    std::string authToken;

    using Fields = JsonFields<&HurlonReissueAuthSessionTokenRequest::authToken>;
};

// --- Replies ---

struct HurlonAnonymousSignUpResponse {
    std::string token;

    using Fields = JsonFields<&HurlonAnonymousSignUpResponse::token>;
};

struct HurlonCreateAuthSessionResponse {
    std::string authToken;

    using Fields = JsonFields<&HurlonCreateAuthSessionResponse::authToken>;
};

struct HurlonCreateUserSessionResponse {
    std::string userId;
    std::string sessionId;
    std::string authSessionId;
    // Authenticates the player on the backend platform and on the game server.
    std::string userToken;
    std::string countryByIp;

    using Fields = JsonFields<&HurlonCreateUserSessionResponse::userId,
        &HurlonCreateUserSessionResponse::sessionId, &HurlonCreateUserSessionResponse::authSessionId,
        &HurlonCreateUserSessionResponse::userToken, &HurlonCreateUserSessionResponse::countryByIp>;
};

// A way to sign in to an account: "EMAIL" with the address, or "GOOGLE_GAMES_PLAYER_ID".
struct HurlonGetIdentityResponse {
    std::string type;
    std::string key;

    using Fields = JsonFields<&HurlonGetIdentityResponse::type, &HurlonGetIdentityResponse::key>;
};

struct HurlonGetIdentitiesResponse {
    // The list is a member of a record, not the reply itself, and its elements have their own
    // Fields.
    std::vector<HurlonGetIdentityResponse> response;

    using Fields = JsonFields<&HurlonGetIdentitiesResponse::response>;
};

struct HurlonReissueAuthSessionTokenResponse {
    std::string authToken;

    using Fields = JsonFields<&HurlonReissueAuthSessionTokenResponse::authToken>;
};

// --- Replies without fields that the game uses ---

struct HurlonEmailSignUpResponse {
    using Fields = JsonFields<>;
};

// An empty record lets ResetEmailAsync return a typed task like the other operations.
struct HurlonResetEmailResponse {
    using Fields = JsonFields<>;
};

struct HurlonAddNewEmailCredentialResponse {
    using Fields = JsonFields<>;
};

// The body of a reply with an error status.
struct HurlonErrorResponse {
    // Text from the body, separate from the numeric code that HurlonClient::ThrowFailure gets
    // along with that body.
    std::string status;
    std::string description;

    using Fields = JsonFields<&HurlonErrorResponse::status, &HurlonErrorResponse::description>;
};

}
