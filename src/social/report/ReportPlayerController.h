#pragma once

#include "engine/tasks/Disposable.h"
#include "social/report/ReportPlayerView.h"
#include "ui/screenflow/ScreenManager.h"

namespace Quenlow::Zimbary::Gameplay::ReportPlayer {

// Collects the reasons for reporting a player, and sends the report.
class ReportPlayerController final : public Engine::Counted, public Engine::IDisposable {
public:
    using Args = ReportPlayerArgs;

    ReportPlayerController(ReportPlayerView& view, Args args);

    void BindView(ReportPlayerView& view);
    void UnbindView();

    void Dispose() override {}

private:
    void OnReasonsSelected(ReportPlayerReasons reason, bool selected);
    void OnConfirmClick(const std::string& message);
    void OnCloseClicked();
    // The names of the selected reasons, separated by commas, in the order of the enumeration.
    std::string CreateReasons() const;

    std::set<ReportPlayerReasons> _reasons;
    Engine::Handle<ReportPlayerView> _view;
    const Engine::Handle<ScreenFlow::ScreenManager> _screenManager;
    const Args _initialArgs;
};

}
