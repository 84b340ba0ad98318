#include "services/crossapp/CrossAppVideoBannerController.h"

#include "engine/content/ContentStore.h"
#include "engine/core/Runtime.h"
#include "engine/tasks/Waits.h"
#include "services/crossapp/ExternalAppOpenerPlugin.h"

namespace Quenlow::Zimbary::Gameplay::CrossApp {

using namespace Engine;
using VXCore::Plugins::ExternalAppOpener::ExternalAppOpenerPluginFactory;

void CrossAppVideoBannerController::OnCreated() {
    // The device layer always reports Android, where the label is required.
    _adsTag->SetActive(true);
}

void CrossAppVideoBannerController::OnStarted() {
    _crossAppHighlightButton->Clicked().Subscribe(this, &CrossAppVideoBannerController::GoToHighlightedApp);
}

void CrossAppVideoBannerController::Setup(const std::string& appId) {
    const auto app =
        std::ranges::find(_crossAppConfigs, appId, [](const auto& known) { return known->CrossAppId(); });
    if (app == _crossAppConfigs.end())
        return;
    _crossAppConfig = *app;
    _title->SetText(_crossAppConfig->AppName());
    LoadVideo(_crossAppConfig).Forget();
}

Task<> CrossAppVideoBannerController::LoadVideo(Ref<CrossAppConfig> app) {
    co_await NextFrame(LifeToken());
    const auto clip = Part<ContentStore>().LoadResourceNow<VideoClip>(app->VideoAssetResourcePath());
    _videoController->Setup(clip, app->PlaceholderSprite(), nullptr, nullptr);
}

void CrossAppVideoBannerController::GoToHighlightedApp() {
    if (_crossAppConfig)
        ExternalAppOpenerPluginFactory::Create()->OpenUrl(HighlightedVideoOrigin,
            _crossAppConfig->AppPackage(), {{FromAppAndroidIntentKey, _crossAppConfig->AppUrlScheme()}});
}

void CrossAppManager::OnEnabled() {
    for (const auto& banner : _crossAppButtons)
        banner->SetActive(false);
    SetupCrossAppButton(0, "mavrix");
}

void CrossAppManager::SetupCrossAppButton(std::size_t index, const std::string& appId) const {
    _crossAppButtons.at(index)->SetActive(true);
    _crossAppButtons[index]->Get<CrossAppVideoBannerController>()->Setup(appId);
}

}
