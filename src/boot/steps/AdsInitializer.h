#pragma once

#include "boot/steps/Initializer.h"
#include "foundation/analytics/CrashReportManager.h"
#include "services/ads/AdsService.h"
#include "world/profile/PrivateProfileService.h"

namespace Quenlow::Zimbary::Gameplay::Initialization {

// The start-up step for the game's ads.
class AdsInitializer final
    : public ServiceInitializer<Ads::AdsService, Vostra::VXCore::Analytics::CrashReportManager,
          Connection::ConnectionController, ProfileSystem::PrivateProfileService, ScreenFlow::ScreenManager> {
public:
    Engine::Ref<Ads::AdsConfig> _adsConfig;

protected:
    Engine::Ref<Ads::AdsService> MakeService() override {
        const auto service = Engine::Make<Ads::AdsService>(_adsConfig,
            ServiceLocator::Get<Connection::ConnectionController>(),
            ServiceLocator::Get<ScreenFlow::ScreenManager>(), ServiceLocator::Get<Main::ScreenRegistry>());
        service->Init();
        return service;
    }
};

}
