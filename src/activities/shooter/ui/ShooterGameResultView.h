#pragma once

#include "engine/ui/UiText.h"
#include "localization/LocalizationKey.h"
#include "ui/buttons/TweenButton.h"
#include "ui/screenflow/PopupBase.h"

namespace Quenlow::Zimbary::Gameplay::Shooter::UI {

// Breaks the score of a round down, and says what the player lacks to the room's record. It is shown with a
// ShooterGameResultData.
class ShooterGameResultView final : public ScreenFlow::PopupBase {
public:
    // So many, which are worth so many points.
    struct LineView {
        Engine::Handle<Engine::UiText> _amount;
        Engine::Handle<Engine::UiText> _points;
    };

    Engine::Handle<Tools::TweenButton> _closeButton;
    Engine::Handle<Engine::UiText> _score;
    Engine::Handle<Engine::UiText> _footNoteText;
    LineView _commonZombieLine;
    LineView _eliteZombieLine;
    LineView _deathLine;
    // For somebody with a new record, and for all others, with the points that they lack.
    Localization::LocalizationKey _mvpText;
    Localization::LocalizationKey _nonMvpText;
    // Both with the points.
    Localization::LocalizationKey _singleScoreText;
    Localization::LocalizationKey _totalScoreText;

    Engine::Routine Show(ScreenFlow::ScreenArguments args) override;
    Engine::Routine Hide(ScreenFlow::ScreenArguments args) override;
    void OnCreated() override;

private:
    void Fill(const LineView& line, int amount, int points) const;
};

}
