#pragma once

#include "ads/mediation/AdsMediationSdk.h"
#include "ads/system/QLAdSystem.h"
#include "engine/core/Runtime.h"
#include "ui/buttons/ASecretSettingsOpenButton.h"

namespace Quenlow::Zimbary::Gameplay::Ads {

// Forwards pausing and resuming of the app to the ads SDK.
class AdsApplicationPauseNotifier final : public Engine::Component {
public:
    void OnCreated() override {
        Engine::Runtime::Current().PauseChanged().Subscribe(this, [](bool isPaused) {
            AdsMediationIntegration::AdsMediationSdk::Instance().OnApplicationPause(isPaused);
        });
    }
};

// Opens the test menu of the ads SDK.
class AdsSecretSettingsOpenButton final : public SettingsScreen::ASecretSettingsOpenButton {
protected:
    Engine::Routine ExecuteOnPressStart() override {
        ::QLCore::Ads::QLAdSystem::OpenMediationTestMenu();
        co_return;
    }
};

}
