#pragma once

#include "engine/ui/Tween.h"
#include "foundation/values/SerializedValues.h"
#include "store/cells/ISelectableCellData.h"

namespace Quenlow::Zimbary::Gameplay::UI {

// Shows on a cell whether its item is locked.
class ItemCellAnimationView final : public Engine::Component {
public:
    using ContentPassState = ISelectableCellData::ContentPassState;

    // A state may have none.
    Utils::SerializedDictionary<ContentPassState, Engine::Handle<Engine::Tween>> _stateAnimations;

    void ApplyState(ContentPassState state) {
        for (const auto& [key, animation] : _stateAnimations) {
            if (key == state)
                animation->Play();
            else
                animation->Rewind();
        }
    }
};

}
