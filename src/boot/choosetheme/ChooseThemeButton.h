#pragma once

#include "assets/requests/LoadAsset.h"
#include "engine/core/Event.h"
#include "services/crossapp/CrossAppVideoController.h"
#include "ui/buttons/TweenButton.h"
#include "world/analytics/ChooseServerEvent.h"

namespace Quenlow::Zimbary::Gameplay::ChooseThemeScreen {

using Analytics::GameAnalyticsEvent::ChooseThemeFlow::ServerThemeType;

// The button for one kind of world, with a video of it. It can be pressed only once until it is enabled
// again.
class ChooseThemeButton final : public Engine::Component {
public:
    Engine::Handle<Tools::TweenButton> _button;
    ServerThemeType _type = ServerThemeType::Default;
    Engine::Handle<CrossApp::CrossAppVideoController> _videoController;
    AddressableExtras::AddressableAsset<Engine::VideoClip> _clip;
    // Shown until the video plays.
    Engine::Ref<Engine::Sprite> _placeholder;

    Engine::EventPort<void(ServerThemeType)>& ButtonClicked() { return _buttonClicked; }

    void OnCreated() override;

    void OnDestroyed() override { _currentVideo.Dispose(); }

private:
    void OnButtonClick();
    Engine::Task<> LoadVideo();

    AddressableExtras::Requests::LoadedAsset<Engine::VideoClip> _currentVideo;
    Engine::Event<void(ServerThemeType)> _buttonClicked;
};

}
