/*
 * Drives the ads library from the buttons of a test scene. Begin starts the library and connects
 * the buttons; the format buttons store a selection, which Load and Show read when they are
 * clicked.
 */
#include "ads/examples/AdLifecycleLogTest.h"

namespace QLCore::Ads::Examples {

using Engine::Make;
using Engine::Ref;

void AdLifecycleLogTest::Begin(bool rewardedAdAvailabilityModeOn) {
    QLAdSystem::Init(_systemDelegate.Hold(), rewardedAdAvailabilityModeOn);
    QLAdSystem::Setup();
    const auto select = [this](
                            const Engine::Handle<Engine::Button>& button, const AdLocationConfig& location) {
        // Copies the format out of the location now, so a later change to the asset does not alter
        // what the button selects. All three buttons and locations must be set, as they are used
        // without a check.
        button->Clicked().Subscribe(
            this, [this, type = location.AdPlacementType()] { _selectedType = type; });
    };
    select(_rewardedButton, *_rewardedLocation);
    select(_interstitialButton, *_interstitialLocation);
    select(_bannerButton, *_bannerLocation);
    _loadButton->Clicked().Subscribe(this, &AdLifecycleLogTest::Load);
    _showButton->Clicked().Subscribe(this, &AdLifecycleLogTest::Show);
}

// A selection other than rewarded or interstitial, such as a banner, matches no branch and does
// nothing.
void AdLifecycleLogTest::Load() {
    if (_selectedType == AdConfig::AdPlacementType::Rewarded)
        QLAdSystem::LoadAd(_rewardedLocation);
    else if (_selectedType == AdConfig::AdPlacementType::Interstitial)
        QLAdSystem::LoadAd(_interstitialLocation);
}

// The rewarded callbacks hold their own copy of the indicator handle instead of this component.
// The interstitial listener gets no such callbacks.
void AdLifecycleLogTest::Show() {
    if (_selectedType == AdConfig::AdPlacementType::Rewarded)
        QLAdSystem::ShowAd(
            _rewardedLocation, Make<ExampleShowRewardedAdListener>(
                                   [indicator = _loadingIndicator] { indicator->SetActive(true); },
                                   [indicator = _loadingIndicator] { indicator->SetActive(false); }));
    else if (_selectedType == AdConfig::AdPlacementType::Interstitial)
        QLAdSystem::ShowInterstitialAd(_interstitialLocation, Make<ExampleInterstitialAdListener>());
}

}
