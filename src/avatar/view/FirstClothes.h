#pragma once

#include "avatar/view/CharacterView.h"

namespace Quenlow::Zimbary::Gameplay::Avatar {

// Knows whether an avatar below its object has its own clothes on: the figure is there before them.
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
