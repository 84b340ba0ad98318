#pragma once

#include <optional>
#include <string>
#include <vector>

namespace QLCore::Ads::Utils {

enum class FBCountryCode { World = 0, US = 1 };
enum class FBStateCode { World = 0, California = 1000 };

// Sets which data Facebook's ads SDK may use.
class FacebookComplianceWrapper {
public:
    FacebookComplianceWrapper() = delete;

    static constexpr const char* SettingsClass = "com.facebook.ads.AdSettings";

    static void ConfigureFBConsent(bool hasUserConsent, int userAge, const std::string& countryCode);

    static void SetFBConsent(bool hasConsent);
    static void SetMixedAudience(bool isUnderAge);

    // Without a list of options, the use of data is limited.
    static void SetDataProcessingOptions(FBCountryCode country, FBStateCode state,
        std::optional<std::vector<std::string>> dataProcessingOptions = {});
    // An empty list means that there are no limits.
    static void SetDataProcessingOptions(const std::vector<std::string>& dataProcessingOptions = {});
};

}
