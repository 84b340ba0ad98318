#include "ui/input/InputSDKRemappingListener.h"

#include "engine/core/Log.h"
#include "engine/values/Text.h"

namespace Quenlow::Zimbary::InputSDK {

using namespace Engine;

namespace {

// The first letters of Android's names for its key codes, from 0 on.
constexpr std::string_view FirstLetters = "USSHBCE0123456789SPDDDDDVVPCC"
                                          "ABCDEFGHIJKLMNOPQRSTUVWXYZ"
                                          "CPAASSTSSEEEDGMELRBSASANHFPMNSMMMMMMMPPPS"
                                          "BBBBBBBBBBBBBBB"
                                          "EFCCCSMMFSBMMIFMMMMM"
                                          "FFFFFFFFFFFF"
                                          "NNNNNNNNNNNNNNNNNNNNN"
                                          "VICCZZTWGDBCSTTSSAAPPPPA"
                                          "BBBBBBBBBBBBBBBB"
                                          "LM3CCMCZEMHKYRKABB";

std::string LabelOf(const std::vector<int>& keyCodes) {
    const bool hasName = keyCodes.size() == 1 && keyCodes.front() >= 0 &&
                         keyCodes.front() < static_cast<int>(FirstLetters.size());
    return std::string(1, hasName ? FirstLetters[static_cast<std::size_t>(keyCodes.front())] : '?');
}

std::string TextOf(const std::vector<int>& keyCodes) {
    return "(" + Join(" + ", keyCodes) + ")";
}

}

void InputSDKRemappingListener::OnInputMapChanged(const KeyMap& inputMap) {
    Log::Info("Received update on remapped controls.");
    if (!inputMap.AllowsRemapping)
        return;
    for (const KeyMap::Group& group : inputMap.Groups) {
        if (!group.AllowsRemapping)
            continue;
        for (const KeyMap::Action& action : group.Actions) {
            if (action.AllowsRemapping)
                Process(action);
        }
    }
}

void InputSDKRemappingListener::Process(const KeyMap::Action& remapped) const {
    const std::vector<int>& keyCodes = remapped.RemappedControls.KeyCodes;
    const auto& [version, id] = remapped.Id;
    if (version.empty() || version == InputSDKMappingProvider::INPUT_MAP_VERSION) {
        if (const KeyMap::Action* const action = Find(id)) {
            Log::Info(Format("Found Input Action with id {0} remapped from key {1} to key {2}", id,
                TextOf(action->Controls.KeyCodes), TextOf(keyCodes)));
            _buttonRemapped.Raise(static_cast<InputEventIds>(id), LabelOf(keyCodes));
            return;
        }
    } else {
        Log::Info("Detected version of used-saved input action is different from current version");
    }
    Log::Error(Format(
        "Input Action with id {0} and version {1} not found", id, version.empty() ? "UNKNOWN" : version));
}

const KeyMap::Action* InputSDKRemappingListener::Find(int uniqueId) const {
    for (const KeyMap::Group& group : _map.Groups) {
        for (const KeyMap::Action& action : group.Actions) {
            if (action.Id.UniqueId == uniqueId)
                return &action;
        }
    }
    return nullptr;
}

}
