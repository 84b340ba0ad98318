#include "social/report/ReportPlayerController.h"

#include "engine/values/Text.h"
#include "foundation/services/ServiceLocator.h"
#include "world/analytics/ReportPlayerEvent.h"

namespace Quenlow::Zimbary::Gameplay::ReportPlayer {

using namespace Engine;

ReportPlayerController::ReportPlayerController(ReportPlayerView& view, Args args)
    : _screenManager(Utils::ServiceLocator::Get<ScreenFlow::ScreenManager>())
    , _initialArgs(std::move(args)) {
    BindView(view);
}

void ReportPlayerController::BindView(ReportPlayerView& view) {
    UnbindView();
    _view = view;
    view.OnConfirmClicked().Subscribe(this, &ReportPlayerController::OnConfirmClick);
    view.OnReasonSelected().Subscribe(this, &ReportPlayerController::OnReasonsSelected);
    view.OnCloseClicked().Subscribe(this, &ReportPlayerController::OnCloseClicked);
}

void ReportPlayerController::UnbindView() {
    if (!_view)
        return;
    _view->OnConfirmClicked().Unsubscribe(this, &ReportPlayerController::OnConfirmClick);
    _view->OnReasonSelected().Unsubscribe(this, &ReportPlayerController::OnReasonsSelected);
    _view->OnCloseClicked().Unsubscribe(this, &ReportPlayerController::OnCloseClicked);
    _view = nullptr;
}

void ReportPlayerController::OnReasonsSelected(ReportPlayerReasons reason, bool selected) {
    if (selected)
        _reasons.insert(reason);
    else
        _reasons.erase(reason);
}

void ReportPlayerController::OnConfirmClick(const std::string& message) {
    // The button can be pressed again until the popup has gone.
    if (_screenManager->IsTransiting())
        return;
    Make<Analytics::GameAnalyticsEvent::ReportPlayerEvent>(
        _initialArgs.PlayerUserID, CreateReasons(), message)
        ->Send();
    OnCloseClicked();
}

void ReportPlayerController::OnCloseClicked() {
    _screenManager->MoveBack();
}

std::string ReportPlayerController::CreateReasons() const {
    std::string names;
    for (const ReportPlayerReasons reason : _reasons)
        names += (names.empty() ? "" : ",") + ToText(reason);
    return names;
}

}
