#pragma once

#include "activities/jobs/ActivityEntry.h"
#include "world/commands/ASingleCommandEntity.h"

namespace Quenlow::Zimbary::Gameplay::BartenderActivity {

// A sign at a workplace. A tap on it offers the job as its entrance does.
class ActivitySign final : public Entities::Clickable::ASingleCommandEntity<> {
public:
    Engine::Handle<ActivityEntry> _entry;

private:
    void OnPerformed() override { _entry->Offer(); }
};

}
