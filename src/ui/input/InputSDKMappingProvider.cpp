#include "ui/input/InputSDKMappingProvider.h"

namespace Quenlow::Zimbary::InputSDK {

using Engine::KeyMap;
using Localization::LocalizationKey;
using Localization::LocalizationSystem;

namespace {

// All keys are given by Android's key codes.
constexpr int Escape = 111;

KeyMap::Action ActionOf(InputSDKMappingProvider::InputEventIds id, std::string label, int keyCode) {
    return {.Label = std::move(label), .Id = {.UniqueId = static_cast<int>(id)}, .Controls = {{keyCode}, {}}};
}

KeyMap BuildMap(const LocalizationSystem& localization) {
    using enum InputSDKMappingProvider::InputEventIds;
    const auto text = [&](const char* key, const char* fallback) {
        return localization.Localize(LocalizationKey(key, fallback));
    };
    const std::string holdOrFire =
        text("InputHoldableAction1", "Holdable Action 1") + "/" + text("InputFire", "Fire");
    const KeyMap::Group character{.Label = text("CharacterControls", "Character Controls"),
        .Id = {.UniqueId = 0},
        .Actions = {
            ActionOf(MOVE_FORWARD_ACCELERATE, text("InputMoveForward", "Move Forward"), 51),
            ActionOf(MOVE_BACK, text("InputMoveBackward", "Move Backward"), 47),
            ActionOf(MOVE_LEFT, text("InputMoveLeft", "Move Left"), 29),
            ActionOf(MOVE_RIGHT, text("InputMoveRight", "Move Right"), 32),
            ActionOf(MOVE_JUMP_OUT, text("InputJump", "Jump"), 62),
            ActionOf(DRIVE_HANDBRAKE, text("InputDriveHandbrake", "Handbrake"), 54),
            ActionOf(DRIVE_HORN, text("InputDriveHorn", "Horn"), 36),
            ActionOf(MENU_HOLDABLE_STATE_1, holdOrFire, 33),
            ActionOf(MENU_HOLDABLE_STATE_2, text("InputHoldableAction2", "Holdable Action 2"), 46),
            ActionOf(MENU_HOLDABLE_STATE_3, text("InputHoldableAction3", "Holdable Action 3"), 34),
            ActionOf(DESTROY_HOLDABLE, text("InputHoldableDestroy", "Destroy Holdable"), 69),
        }};
    const KeyMap::Group menu{.Label = text("MenuControls", "Menu Controls"),
        .Id = {.UniqueId = 1},
        .Actions = {ActionOf(MENU_MOVE_BACK, text("InputMenuBack", "Go Back"), Escape)}};
    return {.Groups = {character, menu},
        .Id = {InputSDKMappingProvider::INPUT_MAP_VERSION, 0},
        .Reserved = {{{Escape}, {}}}};
}

}

InputSDKMappingProvider::InputSDKMappingProvider(const LocalizationSystem& localization)
    : _inputMap(BuildMap(localization)) {}

}
