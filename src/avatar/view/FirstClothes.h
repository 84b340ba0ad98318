#pragma once

#include "avatar/view/CharacterView.h"

namespace Quenlow::Zimbary::Gameplay::Avatar {

// Tells whether the avatar below this object wears its own clothes yet: its figure appears before them.
class FirstClothes final : public Engine::Component {
public:
    bool AreOn() const { return _areOn; }

    void OnCreated() override {
        GetInChildren<CharacterView>(Engine::Inactive::Included)->OnAvatarUpdated().Subscribe(this, [this] {
            _areOn = true;
        });
    }

private:
    bool _areOn = false;
};

}
