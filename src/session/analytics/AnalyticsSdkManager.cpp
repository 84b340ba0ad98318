/*
 * Decides once at construction whether the data folder's path rules the SDK out, and later asks
 * the SDK itself whether its dependencies are there. The two answers are independent: Initialize
 * sets only _isInitialized, the flag that AnalyticsSdkLogger waits for.
 */
#include "session/analytics/AnalyticsSdkManager.h"

#include "engine/core/Log.h"
#include "engine/core/SharedPart.h"
#include "engine/device/Files.h"
#include "engine/values/Format.h"
#include "foundation/device/DeviceUtils.h"
#include "foundation/helpers/StringExtension.h"
#include "session/analytics/AnalyticsSdkFile.h"

namespace Quenlow::Zimbary::Gameplay::Analytics {

using namespace Engine;

AnalyticsSdkManager::AnalyticsSdkManager()
    : AnalyticsSdkManager(Make<AnalyticsSdkFile>()) {}

// The path matters only on desktops: there a folder such as "/home/é" gives true, while "/home/e"
// gives false.
AnalyticsSdkManager::AnalyticsSdkManager(Ref<IAnalyticsSdk> sdk)
    : _sdk(std::move(sdk))
    , _cantUseAnalyticsSdk(Utils::DeviceUtils::IsDesktop() &&
                           Vostra::VXCore::Utils::Extensions::ContainsNonASCII(DataFolder())) {}

Ref<AnalyticsSdkManager> AnalyticsSdkManager::Instance() {
    return SharedPart<AnalyticsSdkManager>();
}

Task<> AnalyticsSdkManager::Initialize() {
    using enum IAnalyticsSdk::DependencyStatus;
    try {
        const IAnalyticsSdk::DependencyStatus status = co_await _sdk->CheckAndFixDependencies();
        // With another status the flag keeps its value, so after a first failed check events go on
        // waiting in the logger.
        if (status == Available)
            _isInitialized = true;
        else
            Log::Error(Format("Could not resolve all dependencies of the analytics SDK: {0}", status));
    } catch (const std::exception& failure) {
        // Logged here and then passed on, so that whoever awaits the task learns of the failure
        // too.
        Log::Error(Format("The dependencies of the analytics SDK could not be checked: {0}", failure));
        throw;
    }
}

}
