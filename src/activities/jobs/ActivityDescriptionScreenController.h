/*
 * Declares the link between a job's description view and the code that opens it, which passes the
 * texts, the pay and a confirm callback as Args. The view makes it in Show and disposes of it in
 * Hide.
 */
#pragma once

#include "activities/jobs/ActivityDescriptionScreenConfig.h"
#include "avatar/screens/ACustomizationScreenAppearanceResolver.h"
#include "engine/tasks/Disposable.h"
#include "world/activity/Activity.h"

namespace Quenlow::Zimbary::Gameplay::ActivitySystem {

// Only declared here, because the view's header includes this one.
class ActivityDescriptionView;

// Fills the description screen of a job and handles its buttons.
class ActivityDescriptionScreenController final : public Engine::Counted, public Engine::IDisposable {
public:
    // The screen's arguments.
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
    // Not const, as ConfirmPressed empties the callback.
    Args _args;
};

}
