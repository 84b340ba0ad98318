#pragma once

#include "engine/core/Counted.h"

#include <string>
#include <vector>

namespace Engine {

// The game's controls, described for players. A game passes them to an Android device that is a PC, which can
// show them and let the player change them. The game itself does not read keys by this map.
struct KeyMap {
    struct Identifier {
        // Empty for the current version.
        std::string Version;
        int UniqueId = 0;
    };

    struct Controls {
        // Android's key codes. All of these keys are held together.
        std::vector<int> KeyCodes;
        std::vector<int> MouseActions;
    };

    struct Action {
        std::string Label;
        Identifier Id;
        Engine::KeyMap::Controls Controls;
        // The controls that the player has chosen instead.
        Engine::KeyMap::Controls RemappedControls;
        bool AllowsRemapping = false;
    };

    struct Group {
        std::string Label;
        Identifier Id;
        std::vector<Action> Actions;
        bool AllowsRemapping = false;
    };

    struct MouseSettings {
        bool AllowsSensitivityAdjustment = false;
        bool InvertsMovement = false;
    };

    std::vector<Group> Groups;
    MouseSettings Mouse;
    Identifier Id;
    bool AllowsRemapping = false;
    // Controls that the player cannot assign to another action.
    std::vector<Controls> Reserved;
};

class IKeyMapProvider {
public:
    virtual ~IKeyMapProvider() = default;
    // Called whenever the device needs the map.
    virtual const KeyMap& OnProvideInputMap() = 0;
};

class IKeyMapListener {
public:
    virtual ~IKeyMapListener() = default;
    // Called when the player has changed controls.
    virtual void OnInputMapChanged(const KeyMap& inputMap) = 0;
};

// The device's side of the key map: Part<KeyMapClient>(). On this platform it shows nothing and changes no
// keys; it only stores the provider and the listener.
class KeyMapClient {
public:
    const Ref<IKeyMapProvider>& Provider() const { return _provider; }

    // Pass none to remove the provider.
    void SetProvider(Ref<IKeyMapProvider> provider) { _provider = std::move(provider); }

    const Ref<IKeyMapListener>& Listener() const { return _listener; }

    void SetListener(Ref<IKeyMapListener> listener) { _listener = std::move(listener); }

private:
    Ref<IKeyMapProvider> _provider;
    Ref<IKeyMapListener> _listener;
};

}
