/*
 * Pairs a status code with its text: the code is set once at construction, and the message is
 * looked up from it on request.
 */
#pragma once

#include <string>

namespace Vostra::VXCore::AccountGamesIdentityProvider::Data {

struct AccountGamesData {
    enum class AccountGamesStatusEnum {
        // For the four named operations, the error code is the success code plus 4: SuccessSignIn
        // is 1 and ErrorToSignIn is 5.
        Success = 0,
        SuccessSignIn = 1,
        SuccessSilentSignIn = 2,
        SuccessSignOut = 3,
        SuccessLinkCredentials = 4,
        ErrorToSignIn = 5,
        ErrorToSilentSignIn = 6,
        ErrorToSignOut = 7,
        ErrorToLinkCredentials = 8,
        UnknownError = 9,
    };
};

// The result of an operation with the device's games account.
class AccountGamesStatus {
public:
    using Enum = AccountGamesData::AccountGamesStatusEnum;

    explicit AccountGamesStatus(Enum code)
        : _code(code) {}

    Enum Code() const { return _code; }

    std::string Message() const { return GetMessage(_code); }

    static std::string GetMessage(Enum code);

private:
    Enum _code;
};

}
