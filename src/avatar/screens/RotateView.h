#pragma once

#include "engine/core/Event.h"
#include "engine/ui/PointerEvent.h"
#include "engine/ui/UiComponent.h"

namespace Quenlow::Zimbary::Gameplay::Avatar::Screens {

// An area on which a drag turns something.
class RotateView final : public Engine::UiComponent,
                         public Engine::IPotentialDragHandler,
                         public Engine::IDragHandler {
public:
    // By how much, in degrees: one for each pixel to the left.
    Engine::EventPort<void(float)>& OnRotateView() { return _onRotateView; }

    void OnPotentialDrag(Engine::PointerEvent& event) override { event.UsesDragThreshold = false; }

    void OnDrag(Engine::PointerEvent& event) override { _onRotateView.Raise(-event.Delta.x); }

private:
    Engine::Event<void(float)> _onRotateView;
};

}
