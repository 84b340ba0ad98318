#pragma once

#include "assets/requests/LoadAsset.h"
#include "engine/core/Event.h"
#include "services/crossapp/CrossAppVideoController.h"
#include "ui/buttons/TweenButton.h"
#include "world/analytics/ChooseServerEvent.h"

namespace Quenlow::Zimbary::Gameplay::ChooseThemeScreen {

using Analytics::GameAnalyticsEvent::ChooseThemeFlow::ServerThemeType;

// Leads to one kind of world, which a clip shows. It can be pressed once.
class ChooseThemeButton final : public Engine::Component {
public:
    Engine::Handle<Tools::TweenButton> _button;
    ServerThemeType _type = ServerThemeType::Default;
    Engine::Handle<CrossApp::CrossAppVideoController> _videoController;
    AddressableExtras::AddressableAsset<Engine::VideoClip> _clip;
    // Seen until the clip plays.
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
