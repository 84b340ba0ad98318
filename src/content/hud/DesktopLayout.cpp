#include "activities/shooter/hud/MouseAim.h"
#include "content/hud/Columns.h"
#include "content/hud/KeyNames.h"
#include "content/hud/Layouts.h"
#include "content/hud/WeaponDisplay.h"
#include "content/toolkit/Look.h"
#include "hud/keys/InputRemapper.h"
#include "player/hand/LocalPlayerObserver.h"
#include "world/entities/components/HoldableComponent.h"

namespace Content {

using namespace Engine;
using Quenlow::Zimbary::Gameplay::Entities::Components::HoldableComponent;
using Quenlow::Zimbary::Gameplay::HUD::HUDController;
using Quenlow::Zimbary::Gameplay::HUD::InputRemapper;
using Quenlow::Zimbary::Gameplay::ItemSystem::Holdables::HoldableStateDescription;
using Quenlow::Zimbary::Gameplay::Player::LocalPlayerObserver;
using Quenlow::Zimbary::Gameplay::Shooter::HUD::AimCrossHair;
using Quenlow::Zimbary::Gameplay::Shooter::HUD::MouseAim;
using Quenlow::Zimbary::Gameplay::UI::WorldInteractionMenu;

namespace {

constexpr float KeySize = 52;

struct KeyHint {
    std::vector<const char*> Keys;
    // The text key of what the keys do.
    const char* Text;
};

HorizontalLayout& AddRow(SceneNode& parent, std::string name, float spacing) {
    auto& row = AddWidget<HorizontalLayout>(parent, std::move(name));
    row.SetSpacing(spacing);
    row.SetChildAlignment(Alignment::MiddleCenter);
    return row;
}

// The actions that are bound to these keys by default.
const std::map<std::string_view, InputRemapper::InputEventIds> ActionOfKey = {
    {"W", InputRemapper::InputEventIds::MOVE_FORWARD_ACCELERATE},
    {"S", InputRemapper::InputEventIds::MOVE_BACK},
    {"A", InputRemapper::InputEventIds::MOVE_LEFT},
    {"D", InputRemapper::InputEventIds::MOVE_RIGHT},
    {"Space", InputRemapper::InputEventIds::MOVE_JUMP_OUT},
    {"Z", InputRemapper::InputEventIds::DRIVE_HANDBRAKE},
    {"H", InputRemapper::InputEventIds::DRIVE_HORN},
    {"E", InputRemapper::InputEventIds::MENU_HOLDABLE_STATE_1},
    {"-", InputRemapper::InputEventIds::DESTROY_HOLDABLE},
};

// The text keys of names that differ between languages.
const std::map<std::string_view, const char*> TranslatedNames = {{"Space", "KeySpace"}, {"Drag", "KeyDrag"}};

void AddKey(SceneNode& row, const char* name) {
    UiImage& key = AddPlate(row, name, Ink);
    auto& inside = key.Node().Add<HorizontalLayout>();
    inside.SetPadding({16, 16, 0, 0});
    inside.SetChildAlignment(Alignment::MiddleCenter);
    UiText& label = AddText(key.Node(), "Name", name, 26, Paper, Alignment::MiddleCenter);
    label.SetBold(true);
    FollowKeyboard(label);
    if (const auto translated = TranslatedNames.find(name); translated != TranslatedNames.end())
        SetLocalizedText(label, translated->second);
    if (const auto action = ActionOfKey.find(name); action != ActionOfKey.end()) {
        auto& remapper = label.Node().Add<InputRemapper>();
        remapper._keyBinding = label;
        remapper._inputId = action->second;
    }
    key.Node().Add<LayoutElement>().SetMinimumSize(Vector2(KeySize));
}

// Adds a group of key hints for one activity of the player.
SceneNode& AddHints(SceneNode& bar, std::string name, const std::vector<KeyHint>& hints) {
    SceneNode& group = AddRow(bar, std::move(name), 36).Node();
    for (const KeyHint& hint : hints) {
        SceneNode& row = AddRow(group, hint.Text, 8).Node();
        for (const char* const key : hint.Keys)
            AddKey(row, key);
        SetLocalizedText(AddText(row, "Text", "", 26, Ink, Alignment::MiddleCenter), hint.Text);
    }
    return group;
}

// Shows the hints for the thing in the player's hand while he holds one.
class HandHints final : public Component {
public:
    Handle<SceneNode> _use;
    Handle<SceneNode> _putAway;

    void OnStarted() override {
        _observer->HeldChanged().Subscribe(this, &HandHints::Show);
        Show(nullptr);
        _observer->Begin();
    }

private:
    void Show(const LocalPlayerObserver::ActorRef& thing) {
        const auto held = thing ? thing->GetComponent<HoldableComponent>() : nullptr;
        _use->SetActive(
            held && std::ranges::any_of(held->Item->States, &HoldableStateDescription::ShouldShowInHUD));
        _putAway->SetActive(static_cast<bool>(held));
    }

    const Ref<LocalPlayerObserver> _observer = Make<LocalPlayerObserver>();
};

void AddMouseAim(SceneNode& world, SceneNode& weapon) {
    auto& aim = world.Add<MouseAim>();
    aim._menu = world.Get<WorldInteractionMenu>();
    aim._crossHair = weapon.GetInChildren<AimCrossHair>(Inactive::Included);
}

}

HUDController& AddDesktopLayout(SceneNode& hud) {
    HUDController& layout = AddLayout(hud, "Desktop");
    SceneNode& bar = AddPlate(ColumnOn(layout.Node(), KeysColumn), "Keys", Paper).Node();
    auto& row = bar.Add<HorizontalLayout>();
    row.SetPadding({28, 28, 14, 14});
    row.SetSpacing(36);
    row.SetChildAlignment(Alignment::MiddleCenter);

    // Adds a row that begins with the hints for the player's posture.
    const auto addPostures = [&](std::string name) -> SceneNode& {
        SceneNode& group = AddRow(bar, std::move(name), 36).Node();
        layout._standingControls.emplace_back(
            AddHints(group, "Standing", {{{"W", "A", "S", "D"}, "HudMove"}, {{"Space"}, "InputJump"}}));
        layout._sittingControls.emplace_back(AddHints(group, "Sitting", {{{"Space"}, "HudGetUp"}}));
        layout._ridingControls.emplace_back(AddHints(group, "Riding", {{{"Space"}, "HudGetOut"}}));
        layout._workingControls.emplace_back(AddHints(group, "Working", {{{"Space"}, "HudStop"}}));
        return group;
    };
    SceneNode& walking = addPostures("Walking");
    layout._vehicleControls = {AddHints(bar, "Driving",
        {{{"W", "S"}, "HudDrive"}, {{"A", "D"}, "HudSteer"}, {{"Z"}, "InputDriveHandbrake"},
            {{"H"}, "InputDriveHorn"}, {{"Space"}, "HudGetOut"}})};
    SceneNode& shooting = addPostures("Shooting");
    AddHints(shooting, "Weapon", {{{"E"}, "InputFire"}, {{"Drag"}, "HudAim"}});
    // No hint for looking around while driving, since the camera follows the car.
    SceneNode& looking =
        AddHints(bar, "Looking", {{{"Drag"}, "HudLook"}, {{"E"}, "HudUse"}, {{"-"}, "HudPutAway"}});
    auto& hand = looking.Add<HandHints>();
    hand._use = looking.FindDescendant("HudUse");
    hand._putAway = looking.FindDescendant("HudPutAway");
    AddHints(bar, "Always", {{{"F1"}, "HudHide"}});
    layout._avatarControls = {walking, looking};
    SceneNode& aiming = AddRectangle(layout.Node(), "Aiming").Node();
    aiming.Require<Rectangle>().Fill();
    SceneNode& weapon = AddWeaponDisplay(aiming);
    AddMouseAim(*layout.Node().FindDescendant("World"), weapon);
    layout._shooterState._objectsToActivate = {shooting, weapon};
    layout._cinematicState._objectsToDeactivate = {bar, aiming};
    return layout;
}

}
