#pragma once

#include "ads/examples/ExampleSystemDelegates.h"
#include "engine/ui/Button.h"

namespace QLCore::Ads::Examples {

// A test scene for the ads library. Three buttons choose an ad format, which the load and show buttons then
// use. Banners do nothing.
class AdLifecycleLogTest : public Engine::Component {
public:
    Engine::Handle<AExampleSystemDelegate> _systemDelegate;
    Engine::Handle<Engine::Button> _rewardedButton;
    Engine::Handle<Engine::Button> _interstitialButton;
    Engine::Handle<Engine::Button> _bannerButton;
    Engine::Handle<Engine::Button> _loadButton;
    Engine::Handle<Engine::Button> _showButton;
    Engine::Handle<Engine::Button> _hideButton;
    Engine::Ref<AdLocationConfig> _rewardedLocation;
    Engine::Ref<AdLocationConfig> _interstitialLocation;
    Engine::Ref<AdLocationConfig> _bannerLocation;
    Engine::Handle<Engine::SceneNode> _loadingIndicator;

    void OnStarted() override { Begin(false); }

protected:
    void Begin(bool rewardedAdAvailabilityModeOn);

private:
    void Load();
    void Show();

    AdConfig::AdPlacementType _selectedType = AdConfig::AdPlacementType::Rewarded;
};

}

namespace AdsMediationIntegration {

// The same test with the mediation SDK, and a button that opens the SDK's test menu.
class AdsMediationSdkAdLifecycleLogTest final : public QLCore::Ads::Examples::AdLifecycleLogTest {
public:
    Engine::Handle<Engine::Button> _openTestMenuButton;

    void OnStarted() override {
        Begin(true);
        _openTestMenuButton->Clicked().Subscribe(&QLCore::Ads::QLAdSystem::OpenMediationTestMenu);
    }
};

}
