#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace Quenlow::Zimbary::Gameplay::Utils {

// Provides the secrets that are packed with the game, by name. They are in the text resource "SecretsBundle",
// with a line "name=value" for each; the bundle may contain a hash instead of a name. Values are never
// logged.
class SecretsProvider {
public:
    SecretsProvider() = delete;

    static constexpr std::string_view BundleResourceName = "SecretsBundle";

    // The value, or none; a missing secret is logged.
    static std::optional<std::string> GetSecret(const std::string& key);
    static bool HasSecret(const std::string& key);

    // Returns the names that have no value, and logs them.
    static std::vector<std::string> ValidateRequired(const std::vector<std::string>& requiredKeys);

    // The hash by which the bundle may list a secret instead of its name. Empty for an empty name.
    static std::string ComputeHash(std::string_view name);

    // Reads the bundle again.
    static void Reload();
};

}
