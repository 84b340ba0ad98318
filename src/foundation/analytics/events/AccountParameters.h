#pragma once

#include <string>

// Values in account events, and their texts.
namespace Vostra::VXCore::Analytics::DefaultEvents {

class AccountFailure {
public:
    AccountFailure() = delete;

    enum class Reason {
        None = 0,
        Unknown = 1,
        NoInternet = 2,
        EmailNotValid = 3,
        IncorrectPassword = 4,
        AccountAlreadyExists = 5,
    };

    static std::string EnumToString(Reason reason);
};

class CredentialType {
public:
    CredentialType() = delete;

    enum class Type { Email = 0, Games = 1, Anonymous = 2 };

    // Returns an empty text for an unknown value.
    static std::string EnumToString(Type type);
};

}
