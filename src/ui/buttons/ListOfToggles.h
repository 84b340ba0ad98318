#pragma once

#include "ui/buttons/TweenToggle.h"

namespace Quenlow::Zimbary::Gameplay::UI {

// Raises an event with the index of the toggle that has changed. Any number of toggles may be on.
class ListOfToggles : public Engine::Component {
public:
    std::vector<Engine::Handle<TweenToggle>> _toggles;

    Engine::EventPort<void(int index, bool selected)>& OnToggleSelected() { return _onToggleSelected; }

    void OnStarted() override {
        for (std::size_t i = 0; i < _toggles.size(); ++i) {
            const int index = static_cast<int>(i);
            _toggles[i]->OnSelect().Subscribe(
                {this, [this, index](const bool& selected) { _onToggleSelected.Raise(index, selected); }});
        }
    }

private:
    Engine::Event<void(int, bool)> _onToggleSelected;
};

}
