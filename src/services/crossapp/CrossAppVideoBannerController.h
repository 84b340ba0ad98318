#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/UiText.h"
#include "services/crossapp/CrossAppConfig.h"
#include "services/crossapp/CrossAppVideoController.h"

namespace Quenlow::Zimbary::Gameplay::CrossApp {

// A banner for another app: its clip, its name, and a button that leads there.
class CrossAppVideoBannerController final : public Engine::Component {
public:
    Engine::Handle<CrossAppVideoController> _videoController;
    Engine::Handle<Engine::Button> _crossAppHighlightButton;
    Engine::Handle<Engine::UiText> _title;
    // Says that this is an ad, where that must be said.
    Engine::Handle<Engine::SceneNode> _adsTag;
    // Among which Setup chooses.
    std::vector<Engine::Ref<CrossAppConfig>> _crossAppConfigs;

    // Shows the app with this id. Without one, nothing happens.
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

// Where a screen promotes other apps.
class CrossAppManager final : public Engine::Component {
public:
    // Each with a CrossAppVideoBannerController.
    std::vector<Engine::Handle<Engine::SceneNode>> _crossAppButtons;

    void OnEnabled() override;

    void SetupCrossAppButton(std::size_t index, const std::string& appId) const;
};

}
