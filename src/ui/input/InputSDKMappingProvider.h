#pragma once

#include "engine/device/KeyMap.h"
#include "localization/LocalizationSystem.h"

namespace Quenlow::Zimbary::InputSDK {

// Describes the game's keys to a PC that runs the app for phones. The labels are in the language that is set
// when this is created.
class InputSDKMappingProvider final : public Engine::Counted, public Engine::IKeyMapProvider {
public:
    enum class InputEventIds {
        DRIVE_HANDBRAKE,
        DRIVE_HORN,
        MOVE_FORWARD_ACCELERATE,
        MOVE_BACK,
        MOVE_LEFT,
        MOVE_RIGHT,
        MOVE_JUMP_OUT,
        SHOOTER_FIRE, // has no entry: shares the key of MENU_HOLDABLE_STATE_1
        MENU_MOVE_BACK,
        MENU_HOLDABLE_STATE_1,
        MENU_HOLDABLE_STATE_2,
        MENU_HOLDABLE_STATE_3,
        DESTROY_HOLDABLE,
    };

    static constexpr const char* INPUT_MAP_VERSION = "1.0.0";

    explicit InputSDKMappingProvider(const Localization::LocalizationSystem& localization);

    const Engine::KeyMap& OnProvideInputMap() override { return _inputMap; }

private:
    const Engine::KeyMap _inputMap;
};

}
