#pragma once

#include "engine/tasks/Cancellation.h"
#include "ui/buttons/TweenButton.h"

namespace Quenlow::Zimbary::Gameplay::UI {

// A screen or popup with a close button, as its controller sees it. The interface for a particular controller
// derives from this one.
class IClosableView {
public:
    virtual ~IClosableView() = default;

    // Raised when the player closes the view.
    virtual Engine::EventPort<void()>& OnClose() = 0;
    // Cancelled when the view is destroyed.
    virtual Engine::CancellationToken GetTokenOnDestroy() = 0;
};

// Base of a screen or popup with a close button. `Base` is ScreenBase or PopupBase, and `Delegate` is the
// interface for the view's controller, an IClosableView.
template <class Base, class Delegate>
class ClosableView : public Base, public Delegate {
public:
    Engine::Handle<Tools::TweenButton> _closeButton;

    void OnCreated() override {
        _closeButton->OnClick().Subscribe(this, [this] { _onClose.Raise(); });
    }

    Engine::EventPort<void()>& OnClose() override { return _onClose; }

    Engine::CancellationToken GetTokenOnDestroy() override { return this->LifeToken(); }

protected:
    Engine::Event<void()> _onClose;
};

}
