#include "activities/shooter/ui/ShooterGameResultView.h"

#include "activities/shooter/ShooterGameResultData.h"
#include "ui/screenflow/ScreenManager.h"

namespace Quenlow::Zimbary::Gameplay::Shooter::UI {

using namespace Engine;

void ShooterGameResultView::OnCreated() {
    _closeButton->OnClick().Subscribe(this, [this] {
        Utils::ServiceLocator::Get<ScreenFlow::ScreenManager>()->ClosePopup(
            this, {}, ScreenFlow::WhenBusy::Enqueue);
    });
}

Routine ShooterGameResultView::Show(ScreenFlow::ScreenArguments args) {
    const auto& result = args.As<ShooterGameResultData>();
    _score->SetText(_totalScoreText.Localize(result.Score()));
    if (result.IsChampion())
        _footNoteText->SetText(_mvpText.Localize());
    else if (result.HighScore == 0)
        _footNoteText->SetText(_noRecordText.Localize());
    else
        _footNoteText->SetText(_nonMvpText.Localize(std::max(result.HighScore - result.Score(), 1)));
    Fill(_commonZombieLine, result.CommonZombieCount, result.CommonZombiePoints());
    Fill(_eliteZombieLine, result.EliteZombieCount, result.EliteZombiePoints());
    Fill(_deathLine, result.DeathCount, result.DeathPoints());
    co_await NextFrame();
}

Routine ShooterGameResultView::Hide(ScreenFlow::ScreenArguments) {
    co_await NextFrame();
}

void ShooterGameResultView::Fill(const LineView& line, int amount, int points) const {
    line._amount->SetText(ToText(amount, "D2"));
    line._points->SetText(_singleScoreText.Localize(ToText(points, "D2")));
}

}
