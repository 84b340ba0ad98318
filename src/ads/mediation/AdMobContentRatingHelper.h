#pragma once

#include "engine/values/OrderedMap.h"

namespace AdsMediationIntegration {

enum class AdMobContentRating { MA, T, PG, G };

// The platforms, which have different age limits for ads.
enum class RuntimePlatform { Android, IPhonePlayer };

// The content ratings of ads, and the ages that they are for.
class AdMobContentRatingHelper {
public:
    AdMobContentRatingHelper() = delete;

    using AgeMap = Engine::OrderedMap<AdMobContentRating, int>;

    // The minimum age for each rating, from the highest down.
    static const AgeMap& GetCurrentPlatformAgeMap(RuntimePlatform currentPlatform);

    static std::string GetContentRatingLabel(AdMobContentRating contentRating);
};

}
