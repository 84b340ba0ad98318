#pragma once

#include "engine/core/Counted.h"

#include <string>
#include <vector>

namespace Engine {

// Which keys do what, in words for the player: what a game tells an Android device that is a PC, so that it
// can show and change them. It is no part of how the game itself reads the keys.
struct KeyMap {
    struct Identifier {
        // Empty for the current one.
        std::string Version;
        int UniqueId = 0;
    };

    struct Controls {
        // Android's, all to be held together.
        std::vector<int> KeyCodes;
        std::vector<int> MouseActions;
    };

    struct Action {
        std::string Label;
        Identifier Id;
        Engine::KeyMap::Controls Controls;
        // What the player has chosen instead.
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
    // These cannot be given to anything else.
    std::vector<Controls> Reserved;
};

class IKeyMapProvider {
public:
    virtual ~IKeyMapProvider() = default;
    // Whenever the device needs the map.
    virtual const KeyMap& OnProvideInputMap() = 0;
};

class IKeyMapListener {
public:
    virtual ~IKeyMapListener() = default;
    // The player has changed keys.
    virtual void OnInputMapChanged(const KeyMap& inputMap) = 0;
};

// The device's side of it: Part<KeyMapClient>(). Ours shows nothing and changes no key; it only keeps what it
// is given, so that others can ask for it.
class KeyMapClient {
public:
    const Ref<IKeyMapProvider>& Provider() const { return _provider; }

    // None takes it back.
    void SetProvider(Ref<IKeyMapProvider> provider) { _provider = std::move(provider); }

    const Ref<IKeyMapListener>& Listener() const { return _listener; }

    void SetListener(Ref<IKeyMapListener> listener) { _listener = std::move(listener); }

private:
    Ref<IKeyMapProvider> _provider;
    Ref<IKeyMapListener> _listener;
};

}
