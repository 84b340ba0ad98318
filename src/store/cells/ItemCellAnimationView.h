#pragma once

#include "engine/ui/Tween.h"
#include "foundation/values/SerializedValues.h"
#include "store/cells/ISelectableCellData.h"

namespace Quenlow::Zimbary::Gameplay::UI {

// Shows whether a cell's item is locked, by an animation for each state.
class ItemCellAnimationView final : public Engine::Component {
public:
    using ContentPassState = ISelectableCellData::ContentPassState;

    // States without an animation may be missing.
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
