#pragma once

#include "engine/ui/TextField.h"
#include "localization/LocalizationKey.h"
#include "ui/buttons/ListOfToggles.h"
#include "ui/screenflow/PopupBase.h"

namespace Quenlow::Zimbary::Gameplay::ReportPlayer {

// The reasons for reporting a player. Their names are part of the reports.
enum class ReportPlayerReasons {
    Bullying = 0,
    HateSpeech = 1,
    InappropriateBehaviour = 2,
    InapropriateName = 3,
    Hack = 4,
    ScamAndPhishing = 5
};

// The player who is reported.
struct ReportPlayerArgs {
    // The name with the hashtag, as in "Ana#001".
    std::string PlayerName;
    std::string PlayerUserID;
};

class ReportPlayerController;

// The popup for reporting another player. It must be shown with ReportPlayerArgs.
class ReportPlayerView final : public ScreenFlow::PopupBase {
public:
    // One reason for each toggle, in the same order.
    std::vector<ReportPlayerReasons> _reasons;
    Engine::Handle<Engine::UiText> _playerName;
    // The text has a placeholder for the name.
    Localization::LocalizationKey _playerNameKey;
    Engine::Handle<UI::ListOfToggles> _toggles;
    Engine::Handle<Engine::TextField> _reportPhrase;
    Engine::Handle<Tools::TweenButton> _confirm;
    Engine::Handle<Tools::TweenButton> _close;

    Engine::EventPort<void(ReportPlayerReasons, bool selected)>& OnReasonSelected() {
        return _onReasonSelected;
    }

    Engine::EventPort<void(const std::string& explanation)>& OnConfirmClicked() { return _onConfirmClicked; }

    Engine::EventPort<void()>& OnCloseClicked() { return _close->OnClick(); }

    Engine::Routine Show(ScreenFlow::ScreenArguments args) override;
    Engine::Routine Hide(ScreenFlow::ScreenArguments args) override;

    void OnCreated() override;
    void OnStarted() override;
    void OnDestroyed() override;

private:
    Engine::Event<void(ReportPlayerReasons, bool)> _onReasonSelected;
    Engine::Event<void(const std::string&)> _onConfirmClicked;
    Engine::Ref<ReportPlayerController> _controller;
    ReportPlayerArgs _args;
};

}
