/*
 * Delivers events to two targets with different constraints. The plug-in logger merges in the
 * parameters and moves to the main thread if necessary, while the SDK logger sends only names and
 * holds them back until AnalyticsSdkManager reports that the SDK is initialised.
 */
#include "session/analytics/AnalyticsLoggers.h"

#include "foundation/analytics/EventDefaultParametersName.h"
#include "foundation/helpers/CollectionExtensions.h"
#include "session/analytics/AnalyticsSdkManager.h"

namespace Quenlow::Zimbary::Gameplay::Analytics {

void HurlonLoggerAndroid::Track(BaseAnalyticsEvent& analyticsEvent, AnalyticsParameters& defaultParameters) {
    // Changes the caller's map too, as it is passed by reference.
    defaultParameters.Remove(Vostra::VXCore::Analytics::EventDefaultParametersName::DeviceId);
    Vostra::VXCore::Utils::Extensions::Merge(analyticsEvent.Parameters, defaultParameters);
    // The lambda owns copies and a reference to the logger, because it may run after Track has
    // returned.
    const auto log = [self = Engine::Ref<HurlonLoggerAndroid>(this), name = analyticsEvent.Name(),
                         parameters = analyticsEvent.Parameters, revision = analyticsEvent.Revision()] {
        self->CallStaticMethod("LogEvent", name, parameters, revision);
    };
    // Plug-ins may only be called on the main thread.
    if (Engine::IsMainThread())
        log();
    else
        Engine::PostToMainThread(log);
}

// Every name passes through the queue, which keeps the order: with "A" and "B" waiting, the first
// event "C" after initialisation sends A, B, C. The swap empties the queue under the lock, and the
// SDK is called outside it.
void AnalyticsSdkLogger::Track(BaseAnalyticsEvent& analyticsEvent, AnalyticsParameters&) {
    const auto manager = AnalyticsSdkManager::Instance();
    std::vector<std::string> names;
    {
        const std::lock_guard lock(_lock);
        _pending.push_back(analyticsEvent.Name());
        if (!manager->IsInitialized())
            return;
        names.swap(_pending);
    }
    for (const std::string& name : names)
        manager->Sdk().LogEvent(name);
}

}
