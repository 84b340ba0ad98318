#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace Quenlow::Zimbary::Gameplay::Utils {

// The secrets that were packed with the game, by name: the text resource "SecretsBundle" with a line
// "name=value" for each. A bundle may name a secret by a hash instead. Values are never logged.
class SecretsProvider {
public:
    SecretsProvider() = delete;

    static constexpr std::string_view BundleResourceName = "SecretsBundle";

    // The value, or none with a message in the log.
    static std::optional<std::string> GetSecret(const std::string& key);
    static bool HasSecret(const std::string& key);

    // Those of the names that have no value.
    static std::vector<std::string> ValidateRequired(const std::vector<std::string>& requiredKeys);

    // The name by which a bundle may list a secret in place of its own; empty for an empty name.
    static std::string ComputeHash(std::string_view name);

    // Reads the bundle again.
    static void Reload();
};

}
