#include "social/report/ReportPlayerView.h"

#include "social/report/ReportPlayerController.h"

namespace Quenlow::Zimbary::Gameplay::ReportPlayer {

using namespace Engine;

void ReportPlayerView::OnCreated() {
    _toggles->OnToggleSelected().Subscribe(this, [this](int index, bool selected) {
        _onReasonSelected.Raise(_reasons.at(static_cast<std::size_t>(index)), selected);
    });
    _confirm->OnClick().Subscribe(this, [this] { _onConfirmClicked.Raise(_reportPhrase->Text()); });
}

void ReportPlayerView::OnStarted() {
    _playerName->SetText(_playerNameKey.Localize(_args.PlayerName));
}

void ReportPlayerView::OnDestroyed() {
    _controller = nullptr;
}

Routine ReportPlayerView::Show(ScreenFlow::ScreenArguments args) {
    _args = args.As<ReportPlayerArgs>();
    _controller = Make<ReportPlayerController>(*this, _args);
    return {};
}

Routine ReportPlayerView::Hide(ScreenFlow::ScreenArguments) {
    _controller = nullptr;
    return {};
}

}
