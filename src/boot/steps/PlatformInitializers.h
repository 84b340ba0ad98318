#pragma once

#include "assets/AssetQueuePump.h"
#include "audio/AudioPlaybackLimiter.h"
#include "audio/AudioService.h"
#include "boot/steps/Initializer.h"
#include "foundation/analytics/AnalyticsManager.h"
#include "foundation/analytics/CrashReportManager.h"
#include "services/links/DeepLink.h"
#include "session/analytics/AnalyticsSdkManager.h"
#include "session/device/UserTrackingPermissionRequestPlugin.h"
#include "session/location/GeoLocationService.h"

// Start-up steps for the device and the platform layer.
namespace Quenlow::Zimbary::Gameplay::Initialization {

// Also pumps the queue until the game ends.
class AddressablesInitializer final : public ServiceInitializer<AddressableExtras::AddressableLoadQueue> {
public:
    Engine::Task<> DisposeAsync() override;

protected:
    Engine::Ref<AddressableExtras::AddressableLoadQueue> MakeService() override;

private:
    Engine::Ref<AddressableExtras::AssetQueuePump> _pump;
};

// Creates the audio service with the player's volumes. Also registers the AudioPlaybackLimiter, which limits
// the number of sounds.
class AudioServiceInitializer final : public ServiceInitializer<::QLCore::AudioSystem::AudioService> {
public:
    Engine::Handle<Audio::AudioPlaybackLimiterConfig> _playbackLimiterConfig;

    Engine::Task<> DisposeAsync() override;

protected:
    Engine::Ref<::QLCore::AudioSystem::AudioService> MakeService() override;
};

class AnalyticsSdkInitializer final : public Initializer<Analytics::AnalyticsSdkManager> {
protected:
    Engine::Task<RunResult> Run(Engine::CancellationToken cancellation) override;
};

class AnalyticsInitializer final
    : public Initializer<Vostra::VXCore::Analytics::AnalyticsManager, Analytics::AnalyticsSdkManager> {
protected:
    Engine::Task<RunResult> Run(Engine::CancellationToken cancellation) override;
};

class CrashReportInitializer final
    : public Initializer<Vostra::VXCore::Analytics::CrashReportManager, Analytics::AnalyticsSdkManager> {
public:
    Engine::Task<> DisposeAsync() override;

protected:
    Engine::Task<RunResult> Run(Engine::CancellationToken cancellation) override;
};

class DeepLinkInitializer final : public ServiceInitializer<DeepLinks::DeepLink> {
protected:
    Engine::Ref<DeepLinks::DeepLink> MakeService() override { return Engine::Make<DeepLinks::DeepLink>(); }
};

// Asks for the permission to track the player. No other step waits for his answer.
class IdfaPermissionInitialization final
    : public Initializer<Plugins::UserTrackingPermissionRequest::UserTrackingPermissionRequestPlugin> {
protected:
    Engine::Task<RunResult> Run(Engine::CancellationToken cancellation) override;
};

// Ends once the location is known or can't be determined.
class GeoLocationInitializer final : public ServiceInitializer<Location::GeoLocationService> {
public:
    // The countries' codes.
    std::vector<std::string> _restrictedChatCountries;

protected:
    Engine::Task<RunResult> Run(Engine::CancellationToken cancellation) override;

    Engine::Ref<Location::GeoLocationService> MakeService() override {
        return Engine::Make<Location::GeoLocationService>(_restrictedChatCountries);
    }
};

}
