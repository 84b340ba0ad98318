#pragma once

#include "engine/core/Event.h"
#include "ui/input/InputSDKMappingProvider.h"

namespace Quenlow::Zimbary::InputSDK {

// Is notified by a PC that runs the app for phones when the player has changed keys.
class InputSDKRemappingListener final : public Engine::Counted, public Engine::IKeyMapListener {
public:
    using InputEventIds = InputSDKMappingProvider::InputEventIds;

    explicit InputSDKRemappingListener(Engine::KeyMap map)
        : _map(std::move(map)) {}

    // Raised with a short label of the new key: its first letter, or a question mark.
    Engine::EventPort<void(InputEventIds, const std::string& label)>& ButtonRemapped() {
        return _buttonRemapped;
    }

    const Engine::KeyMap& Map() const { return _map; }

    void OnInputMapChanged(const Engine::KeyMap& inputMap) override;

private:
    void Process(const Engine::KeyMap::Action& remapped) const;
    const Engine::KeyMap::Action* Find(int uniqueId) const;

    const Engine::KeyMap _map;
    Engine::Event<void(InputEventIds, const std::string&)> _buttonRemapped;
};

}
