#pragma once

#include <string>

// What events about accounts say, as they write it.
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

    // Empty for any other number.
    static std::string EnumToString(Type type);
};

}
