/*
 * Looks up secrets by name in a table parsed from a text resource. The first lookup fills the
 * table, which stays in a shared Secrets part until Reload replaces it. Each lookup tries the
 * plain name, then its salted hash, so a bundle may mix both kinds of entry. HasSecret and
 * ValidateRequired go through GetSecret and therefore share its loading and logging.
 */
#include "foundation/security/SecretsProvider.h"

#include "engine/core/Log.h"
#include "engine/core/Runtime.h"
#include "engine/device/Resources.h"
#include "engine/values/Text.h"
#include "foundation/security/HashGenerator.h"
#include "foundation/security/SecuritySettings.h"

#include <map>
#include <set>

namespace Quenlow::Zimbary::Gameplay::Utils {

using namespace Quenlow::Security::Scripts::Hash;

namespace {

struct Secrets {
    std::map<std::string, std::string> Cache;
    // Names that have been logged as missing.
    std::set<std::string> NotFound;
    bool _initialized = false;
};

// Removes one pair of matching quotes, so "abc" in quotes becomes abc. A lone quote character is
// shorter than 2 and stays as it is.
std::string Unquoted(const std::string& value) {
    const bool isQuoted =
        value.size() >= 2 && value.front() == value.back() && (value.front() == '"' || value.front() == '\'');
    return isQuoted ? value.substr(1, value.size() - 2) : value;
}

void ReadLine(const std::string& line, std::map<std::string, std::string>& cache) {
    // The first '=' separates name and value, so a=b=c gives the name a and the value b=c. If a
    // name occurs twice, the later line wins.
    const std::size_t end = line.find('=');
    if (line.starts_with('#') || end == 0 || end == std::string::npos)
        return;
    cache[Engine::Trim(line.substr(0, end))] = Unquoted(Engine::Trim(line.substr(end + 1)));
}

void ReadBundle(Secrets& secrets) {
    // Set before the bundle is looked for, so a missing bundle is reported once and not searched
    // for again on each lookup.
    secrets._initialized = true;
    const auto bundle = Engine::Part<Engine::Resources>().Text(SecretsProvider::BundleResourceName);
    if (!bundle) {
        Engine::Log::Warning(
            "[SecretsProvider] SecretsBundle not found in Resources — the build is missing its "
            "secrets.");
        return;
    }
    for (const std::string& line : Engine::Split(*bundle, "\n"))
        ReadLine(Engine::Trim(line), secrets.Cache);
}

}

std::optional<std::string> SecretsProvider::GetSecret(const std::string& key) {
    if (key.empty()) {
        Engine::Log::Error("[SecretsProvider] Empty or null key.");
        return {};
    }
    auto& secrets = Engine::Part<Secrets>();
    if (!secrets._initialized)
        ReadBundle(secrets);
    // Both names are built before the search starts. A value found under the plain name takes
    // precedence over one under the hash.
    for (const std::string& name : {key, ComputeHash(key)}) {
        if (const auto found = secrets.Cache.find(name); found != secrets.Cache.end())
            return found->second;
    }
    // The insertion succeeds only the first time, which limits the warning to one per name until
    // Reload.
    if (secrets.NotFound.insert(key).second)
        Engine::Log::Warning("[SecretsProvider] Secret not found: '" + key +
                             "' — check .env.local (Editor) or SecretsBundle (build).");
    return {};
}

bool SecretsProvider::HasSecret(const std::string& key) {
    return GetSecret(key).has_value();
}

std::vector<std::string> SecretsProvider::ValidateRequired(const std::vector<std::string>& requiredKeys) {
    std::vector<std::string> missing;
    for (const std::string& key : requiredKeys) {
        // An entry such as "name=" counts as present, with an empty value. An empty key counts as
        // missing.
        if (!HasSecret(key))
            missing.push_back(key);
    }
    if (!missing.empty())
        Engine::Log::Error(Engine::Format("[SecretsProvider] Missing {0} required secret(s): {1}",
            missing.size(), Engine::Join(", ", missing)));
    return missing;
}

std::string SecretsProvider::ComputeHash(std::string_view name) {
    if (name.empty())
        return {};
    // The bundle's hashes must be made with the same salt, placed before the name, or they will
    // not be found.
    const std::string& salt = Engine::Part<SecuritySettings>().SecretNameSalt;
    return HashGenerator::GetHash(HashAlgorithm::Sha256, salt + std::string(name));
}

void SecretsProvider::Reload() {
    auto& secrets = Engine::Part<Secrets>();
    // Also forgets which names were logged as missing, so they can be logged again.
    secrets = Secrets();
    ReadBundle(secrets);
}

}
