#pragma once

#include "engine/core/Event.h"
#include "engine/ui/PointerEvent.h"
#include "engine/ui/UiComponent.h"

namespace Quenlow::Zimbary::Gameplay::Avatar::Screens {

// An area that turns a drag into a rotation.
class RotateView final : public Engine::UiComponent,
                         public Engine::IPotentialDragHandler,
                         public Engine::IDragHandler {
public:
    // The rotation in degrees: one for each pixel dragged to the left.
    Engine::EventPort<void(float)>& OnRotateView() { return _onRotateView; }

    void OnPotentialDrag(Engine::PointerEvent& event) override { event.UsesDragThreshold = false; }

    void OnDrag(Engine::PointerEvent& event) override { _onRotateView.Raise(-event.Delta.x); }

private:
    Engine::Event<void(float)> _onRotateView;
};

}
