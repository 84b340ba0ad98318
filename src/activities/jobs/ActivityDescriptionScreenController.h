#pragma once

#include "activities/jobs/ActivityDescriptionScreenConfig.h"
#include "avatar/screens/ACustomizationScreenAppearanceResolver.h"
#include "engine/tasks/Disposable.h"
#include "world/activity/Activity.h"

namespace Quenlow::Zimbary::Gameplay::ActivitySystem {

class ActivityDescriptionView;

// Fills the description of a job, and does what its buttons say.
class ActivityDescriptionScreenController final : public Engine::Counted, public Engine::IDisposable {
public:
    // What the screen is shown with.
    struct Args {
        Engine::Handle<ActivityDescriptionScreenConfig> Config;
        IActivityDescription Description;
        // May be none.
        Engine::Callback<void()> OnConfirm;
    };

    ActivityDescriptionScreenController(ActivityDescriptionView& view, Args args,
        Avatar::Screens::ACustomizationScreenAppearanceResolver& resolver);

    void ConfirmPressed();
    void OnClosePressed();

    void Dispose() override;

private:
    const Engine::Handle<ActivityDescriptionView> _view;
    Args _args;
};

}
