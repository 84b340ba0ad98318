#pragma once

#include "engine/ui/UiText.h"
#include "localization/LocalizationKey.h"
#include "ui/buttons/TweenButton.h"
#include "ui/screenflow/PopupBase.h"

namespace Quenlow::Zimbary::Gameplay::Shooter::UI {

// Shows the parts of a round's score, and how many points the player lacks to the room's record. Its argument
// is ShooterGameResultData.
class ShooterGameResultView final : public ScreenFlow::PopupBase {
public:
    // An amount, and the points for it.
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
    // The foot note for a new record.
    Localization::LocalizationKey _mvpText;
    // The foot note for any other score. It has a placeholder for the missing points.
    Localization::LocalizationKey _nonMvpText;
    // The foot note while nobody holds the record and the score is none.
    Localization::LocalizationKey _noRecordText;
    // The points in one line of the result. The text has a placeholder for them.
    Localization::LocalizationKey _singleScoreText;
    // The score of the round. The text has a placeholder for it.
    Localization::LocalizationKey _totalScoreText;

    Engine::Routine Show(ScreenFlow::ScreenArguments args) override;
    Engine::Routine Hide(ScreenFlow::ScreenArguments args) override;
    void OnCreated() override;

private:
    void Fill(const LineView& line, int amount, int points) const;
};

}
