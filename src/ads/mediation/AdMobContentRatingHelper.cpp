/*
 * Picks an age limit table by platform and builds the rating labels that are sent to the ad
 * networks.
 */
#include "ads/mediation/AdMobContentRatingHelper.h"

namespace AdsMediationIntegration {

// The entries must stay in descending order of age, because GetAdmobContentRatingValue takes the
// first one that the user's age reaches.
const AdMobContentRatingHelper::AgeMap& AdMobContentRatingHelper::GetCurrentPlatformAgeMap(
    RuntimePlatform currentPlatform) {
    using enum AdMobContentRating;
    static const AgeMap ContentRatingToAgeMapAndroid = {{MA, 16}, {T, 12}, {PG, 7}, {G, 3}};
    static const AgeMap ContentRatingToAgeMapIos = {{MA, 17}, {T, 12}, {PG, 9}, {G, 4}};
    return currentPlatform == RuntimePlatform::IPhonePlayer ? ContentRatingToAgeMapIos
                                                            : ContentRatingToAgeMapAndroid;
}

std::string AdMobContentRatingHelper::GetContentRatingLabel(AdMobContentRating contentRating) {
    // PG gives "MAX_AD_CONTENT_RATING_PG", so renaming an enumerator changes the label.
    return "MAX_AD_CONTENT_RATING_" + Engine::EnumeratorName(contentRating);
}

}
