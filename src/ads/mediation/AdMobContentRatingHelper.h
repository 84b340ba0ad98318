#pragma once

#include "engine/values/OrderedMap.h"

namespace AdsMediationIntegration {

enum class AdMobContentRating { MA, T, PG, G };

// The platform that the game runs on, as far as ads care.
enum class RuntimePlatform { Android, IPhonePlayer };

// Which ads suit which age.
class AdMobContentRatingHelper {
public:
    AdMobContentRatingHelper() = delete;

    using AgeMap = Engine::OrderedMap<AdMobContentRating, int>;

    // The youngest age for each rating, from the highest down.
    static const AgeMap& GetCurrentPlatformAgeMap(RuntimePlatform currentPlatform);

    static std::string GetContentRatingLabel(AdMobContentRating contentRating);
};

}
