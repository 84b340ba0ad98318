/*
 * Builds the name of a secret from the requested kind, platform and environment, and looks it up
 * in SecretsProvider.
 */
#include "foundation/security/KeyManager.h"

#include "engine/values/Format.h"
#include "foundation/security/SecretsProvider.h"

namespace Quenlow::Zimbary::Gameplay::Utils {

namespace {

constexpr std::string_view PlatformSuffix = "android";
constexpr std::string_view EnvironmentSuffix = "prod";

}

std::string KeyManager::GetApplicationId(ApplicationIds applicationId) {
    // For ApplicationKey the name ends in "application-key-android-prod"; any other value selects
    // the secret.
    const auto name =
        applicationId == ApplicationIds::ApplicationKey ? "application-key" : "application-secret";
    return SecretsProvider::GetSecret(
        Engine::Format("hurlon/{0}-{1}-{2}", name, PlatformSuffix, EnvironmentSuffix))
        .value_or("");
}

}
