/*
 * Starts what the game needs from the device and the platform: asset loading, audio, analytics,
 * crash reports, the tracking permission and the location. Steps with a service put it into the
 * ServiceLocator, while the analytics, crash report and permission steps work on instances reached
 * by other ways and only report that they are done. Where a step sets up more than its service,
 * its DisposeAsync undoes the extra part first and then calls the inherited one.
 */
#include "boot/steps/PlatformInitializers.h"

#include "assets/rules/SmoothFramerateScalingRule.h"
#include "audio/OxlundAudioListenerResolver.h"
#include "engine/content/ContentMakers.h"
#include "foundation/settings/AudioPrefs.h"
#include "session/analytics/AnalyticsLoggerProvider.h"
#include "session/connection/ConnectionController.h"
#include "session/connection/UserSession.h"

namespace Quenlow::Zimbary::Gameplay::Initialization {

using namespace Engine;
using namespace AddressableExtras;
using ::QLCore::AudioSystem::AudioService;
using Vostra::VXCore::Analytics::AnalyticsManager;
using Vostra::VXCore::Analytics::CrashReportManager;

namespace {

// Limits loads by the frame rate, but doesn't count the pictures of items that wait for their turn to be
// drawn. A list asks for dozens of them, and the next screen must not wait for these.
class LoadLimit final : public ILoadLimitRule {
public:
    // Raises the limit by the number of unfinished pictures, so that they take no places from
    // other loads. If the frame rate allows 8 loads and 30 pictures are unfinished, the limit is
    // 38, which leaves 8 for the rest.
    int MaxConcurrentOperations() const override {
        return _byFrameRate->MaxConcurrentOperations() + Part<ContentMakers>().Unfinished();
    }

private:
    const Ref<ILoadLimitRule> _byFrameRate = Make<Rules::SmoothFramerateScalingRule>(10, 30, 5, 20);
};

// Gives an empty account as long as there is no controller or no session. That is a normal case,
// as the analytics step doesn't wait for the connection. The second value is true for every login
// type except Anonymous.
Analytics::PlayerAccount CurrentAccount() {
    const auto controller = ServiceLocator::TryGet<Connection::ConnectionController>();
    if (!controller || !controller->Session())
        return {};
    using enum Connection::ConnectionController::LoginType;
    return {controller->Session()->UserId.ToString(), controller->UserLoginType() != Anonymous};
}

}

Ref<AddressableLoadQueue> AddressablesInitializer::MakeService() {
    const auto queue = Make<AddressableLoadQueue>(Make<LoadLimit>());
    // Kept in a field because DisposeAsync must be able to stop it.
    _pump = Make<AssetQueuePump>(queue);
    _pump->Start();
    return queue;
}

Task<> AddressablesInitializer::DisposeAsync() {
    // The pump works on the queue, so it stops before the inherited version removes the queue.
    _pump->Stop();
    return ServiceInitializer::DisposeAsync();
}

Ref<AudioService> AudioServiceInitializer::MakeService() {
    using Utils::PrefsHandlers::AudioPrefs;
    const auto resolver = Make<Audio::OxlundAudioListenerResolver>();
    const auto service = Make<AudioService>();
    // The service and the limiter share one resolver.
    service->Init(resolver);
    // The stored volumes are applied before the service is returned, so it is never registered
    // with other ones.
    service->VolumeConfiguration().SetBackgroundAudioVolume(AudioPrefs::MusicVolume());
    service->VolumeConfiguration().SetAudioEffectsVolume(AudioPrefs::SfxVolume());
    // Registered here, and thus slightly before the service itself, which the inherited Run adds
    // after this method returns.
    ServiceLocator::Add(Make<Audio::AudioPlaybackLimiter>(_playbackLimiterConfig, resolver));
    return service;
}

Task<> AudioServiceInitializer::DisposeAsync() {
    ServiceLocator::Remove<Audio::AudioPlaybackLimiter>(Utils::AutoDispose::Yes);
    return ServiceInitializer::DisposeAsync();
}

Task<AStep::RunResult> AnalyticsSdkInitializer::Run(CancellationToken) {
    co_await Analytics::AnalyticsSdkManager::Instance()->Initialize();
    co_return Done();
}

Task<AStep::RunResult> AnalyticsInitializer::Run(CancellationToken) {
    // Passes the function and not its result, so the account can be read later, when the player
    // has signed in.
    const auto provider = Make<Analytics::AnalyticsLoggerProvider>(&CurrentAccount);
    co_await provider->Init();
    // The same provider fills all four roles, and its own Init has to end first.
    co_await AnalyticsManager::Instance()->Init(provider, provider, provider, provider);
    co_return Done();
}

Task<AStep::RunResult> CrashReportInitializer::Run(CancellationToken) {
    // Runs without a wait, so the step returns a task that is already complete.
    CrashReportManager::Instance()->Initialize();
    return CompletedTask(Done());
}

Task<> CrashReportInitializer::DisposeAsync() {
    CrashReportManager::Instance()->Dispose();
    return CompletedTask();
}

Task<AStep::RunResult> IdfaPermissionInitialization::Run(CancellationToken) {
    co_await Plugins::UserTrackingPermissionRequest::UserTrackingPermissionRequestPlugin().RequestTracking();
    co_return Done();
}

Task<AStep::RunResult> GeoLocationInitializer::Run(CancellationToken) {
    const auto service = MakeService();
    // Registered before the location is known. Steps that require the service are still held back
    // until Initialize has ended, but a direct lookup can find it earlier.
    ServiceLocator::Add(service);
    co_await service->Initialize();
    co_return Done();
}

}
