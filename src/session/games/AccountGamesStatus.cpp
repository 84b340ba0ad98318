/*
 * Maps each status code to a fixed English text, for an instance's Message as well as for callers
 * that have only a code.
 */
#include "session/games/AccountGamesStatus.h"

namespace Vostra::VXCore::AccountGamesIdentityProvider::Data {

std::string AccountGamesStatus::GetMessage(Enum code) {
    // There is no default case, so compilers can warn when a new code lacks a text. UnknownError
    // and numbers outside the enum reach the final return.
    switch (code) {
    case Enum::Success:
        return "Request successfully finished!";
    case Enum::SuccessSignIn:
        return "Success signing in";
    case Enum::SuccessSilentSignIn:
        return "Success silent signing in";
    case Enum::SuccessSignOut:
        return "Success signing out";
    case Enum::SuccessLinkCredentials:
        return "Success linking credentials";
    case Enum::ErrorToSignIn:
        return "Error signing in";
    case Enum::ErrorToSilentSignIn:
        return "Error silent signing in";
    case Enum::ErrorToSignOut:
        return "Error signing out";
    case Enum::ErrorToLinkCredentials:
        return "Error linking credentials";
    case Enum::UnknownError:
        break;
    }
    return "Unknown Error";
}

}
