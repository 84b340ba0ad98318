#include "foundation/analytics/events/AccountParameters.h"

namespace Vostra::VXCore::Analytics::DefaultEvents {

std::string AccountFailure::EnumToString(Reason reason) {
    switch (reason) {
    case Reason::None:
        return "none";
    case Reason::Unknown:
        break;
    case Reason::NoInternet:
        return "no internet";
    case Reason::EmailNotValid:
        return "email not valid";
    case Reason::IncorrectPassword:
        return "incorrect password";
    case Reason::AccountAlreadyExists:
        return "account already exists";
    }
    return "unknown";
}

std::string CredentialType::EnumToString(Type type) {
    switch (type) {
    case Type::Email:
        return "email";
    case Type::Games:
        return "games";
    case Type::Anonymous:
        return "anonymous";
    }
    return "";
}

}
