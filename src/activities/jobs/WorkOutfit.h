#pragma once

#include "avatar/view/CharacterView.h"
#include "world/entities/components/ActivityComponent.h"
#include "world/entities/IEntityPartController.h"
#include "world/profile/IUserProfile.h"

namespace Quenlow::Zimbary::Gameplay::ActivitySystem {

// Lets a player's avatar wear the clothes of his job, for everybody to see. His own clothes come back when
// the job ends.
class WorkOutfit final : public Engine::Component, public Entities::IEntityPartController {
public:
    Engine::Handle<Avatar::CharacterView> _view;

    void Initialize(Entities::EntityActor& actor) override;
    void OnFrame() override;

private:
    bool Wears(const std::vector<int>& outfit) const;

    Engine::Ref<Entities::Components::ActivityComponent> _activity;
    Engine::Ref<ProfileSystem::IUserProfile> _profile;
    bool _isAtWork = false;
};

}
