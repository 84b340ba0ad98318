#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/UiText.h"
#include "services/crossapp/CrossAppConfig.h"
#include "services/crossapp/CrossAppVideoController.h"

namespace Quenlow::Zimbary::Gameplay::CrossApp {

// A banner for another app: its video clip, its name, and a button that opens it.
class CrossAppVideoBannerController final : public Engine::Component {
public:
    Engine::Handle<CrossAppVideoController> _videoController;
    Engine::Handle<Engine::Button> _crossAppHighlightButton;
    Engine::Handle<Engine::UiText> _title;
    // The label that marks the banner as an ad, on platforms that require it.
    Engine::Handle<Engine::SceneNode> _adsTag;
    // The apps that Setup chooses from.
    std::vector<Engine::Ref<CrossAppConfig>> _crossAppConfigs;

    // Shows the app with this id. Does nothing if the id is unknown.
    void Setup(const std::string& appId);

    void OnCreated() override;
    void OnStarted() override;

private:
    static constexpr const char* FromAppAndroidIntentKey = "FROM_APP";
    static constexpr const char* HighlightedVideoOrigin = "highlighted_video";

    Engine::Task<> LoadVideo(Engine::Ref<CrossAppConfig> app);
    void GoToHighlightedApp();

    Engine::Ref<CrossAppConfig> _crossAppConfig;
};

// Shows the banners for other apps on a screen.
class CrossAppManager final : public Engine::Component {
public:
    // Each object has a CrossAppVideoBannerController.
    std::vector<Engine::Handle<Engine::SceneNode>> _crossAppButtons;

    void OnEnabled() override;

    void SetupCrossAppButton(std::size_t index, const std::string& appId) const;
};

}
