#include "activities/shooter/hud/ShooterButtonCameraControl.h"
#include "content/hud/Columns.h"
#include "content/hud/HuntIcons.h"
#include "content/hud/Layouts.h"
#include "content/hud/WeaponDisplay.h"
#include "content/toolkit/Look.h"
#include "content/toolkit/Signs.h"
#include "engine/ui/OnScreenControl.h"
#include "things/menu/WorldInteractionMenu.h"
#include "ui/components/RectSafeAreaAdjustment.h"
#include "ui/input/JoystickController.h"

namespace Content {

using namespace Engine;
using Quenlow::Zimbary::RectSafeAreaAdjustment;
using Quenlow::Zimbary::Gameplay::HUD::HUDController;
using Quenlow::Zimbary::Gameplay::InputSystem::JoystickController;
using Quenlow::Zimbary::Gameplay::Shooter::HUD::ShooterButtonCameraControl;
using Quenlow::Zimbary::Gameplay::UI::WorldInteractionMenu;

namespace {

constexpr float StickSize = 280;
constexpr float KnobSize = 120;

// Shows its image while another object is inactive.
class Substitute final : public Component {
public:
    Handle<SceneNode> _other;

    void OnFrame() override { Get<UiImage>()->SetEnabled(!_other->IsActiveSelf()); }
};

// Passes touches that don't become drags on to the world.
class WorldTouches final : public UiComponent,
                           public IPointerDownHandler,
                           public IPointerClickHandler,
                           public IPointerUpHandler {
public:
    Handle<WorldInteractionMenu> _world;

    void OnPointerDown(PointerEvent& event) override { _world->OnPointerDown(event); }

    void OnPointerClick(PointerEvent& event) override { _world->OnPointerClick(event); }

    void OnPointerUp(PointerEvent& event) override { _world->OnPointerUp(event); }
};

// Adds the ring that marks where the thumb can begin.
void AddRing(SceneNode& area, SceneNode& stick) {
    auto& ring = AddWidget<UiImage>(area, "Ring");
    ring.Rectangle().Place({0, 0}, Vector2(StickSize), {250, 200});
    ring.SetSprite(ThumbRing());
    ring.SetColor(Color(Paper).WithAlpha(0.45f));
    ring.SetTakesPointer(false);
    ring.Node().Add<Substitute>()._other = stick;
}

// Adds the area for the left thumb, and the stick that appears where a drag begins. A tap there counts as one
// on the world.
SceneNode& AddStick(SceneNode& controls, WorldInteractionMenu& world) {
    SceneNode& area = AddTouchArea(controls, "Walk");
    area.Require<Rectangle>().SetPlace({0, 0}, {0.45f, 0.85f}, {}, {});
    AddTouchArea(area, "Taps").Add<WorldTouches>()._world = world;
    UiImage& base = AddDisc(controls, "Stick", Color32(250, 246, 238, 110));
    base.Rectangle().Place({0, 0}, Vector2(StickSize));
    base.SetTakesPointer(false);
    UiImage& knob = AddDisc(base.Node(), "Knob", Clay);
    knob.Rectangle().Place({0.5f, 0.5f}, Vector2(KnobSize));
    knob.SetTakesPointer(false);

    AddRing(area, base.Node());

    auto& stick = area.Add<JoystickController>();
    stick._canvas = controls.Require<Rectangle>();
    stick._joystick = base.Rectangle();
    stick._background = base.Rectangle();
    stick._stick = knob.Rectangle();
    stick._controlPath = "<Gamepad>/leftStick";
    stick._moveJoystickOnDrag = true;
    return area;
}

struct ThumbButton {
    const char* Name;
    // Either a symbol or the key of a text.
    const char* Sign;
    const char* Text;
    const char* ControlPath;
    // Three of them, one above the other, end below a toast.
    float Size = 170;
};

SceneNode& AddThumbButton(SceneNode& parent, const ThumbButton& button) {
    UiImage& disc = AddDisc(parent, button.Name, Clay);
    disc.Node().Add<LayoutElement>().SetPreferredSize(Vector2(button.Size));
    const float textSize = button.Sign ? 64 : 26;
    UiText& label = AddText(
        disc.Node(), "Text", button.Sign ? button.Sign : "", textSize, Paper, Alignment::MiddleCenter);
    label.Rectangle().Fill(10, 16, 10, 16);
    if (button.Text)
        SetLocalizedText(label, button.Text);
    MakeTweenButton(disc.Node());
    disc.Node().Add<OnScreenButton>()._controlPath = button.ControlPath;
    return disc.Node();
}

// Adds buttons in stacks that stand side by side. Each begins with its uppermost button.
SceneNode& AddThumbButtons(
    SceneNode& parent, std::string name, const std::vector<std::vector<ThumbButton>>& stacks) {
    constexpr float Spacing = 24;
    auto& group = AddWidget<HorizontalLayout>(parent, std::move(name));
    group.SetSpacing(Spacing);
    group.SetChildAlignment(Alignment::LowerRight);
    for (const std::vector<ThumbButton>& buttons : stacks) {
        auto& stack = AddWidget<VerticalLayout>(group, "Stack");
        stack.SetSpacing(Spacing);
        for (const ThumbButton& button : buttons)
            AddThumbButton(stack.Node(), button);
    }
    return group.Node();
}

// Adds a pad with which the right thumb shoots and looks around at the same time, with the jump button beside
// it.
SceneNode& AddShootPad(SceneNode& thumb) {
    SceneNode& group =
        AddThumbButtons(thumb, "Shooting", {{{"Jump", nullptr, "InputJump", "<Gamepad>/buttonSouth", 150}}});
    UiImage& pad = AddDisc(group, "Shoot", Color32(250, 246, 238, 110));
    constexpr Vector2 PadSize(320);
    pad.Node().Add<LayoutElement>().SetPreferredSize(PadSize);
    // The view below needs the size before the first layout.
    pad.Rectangle().SetSize(PadSize);
    UiImage& knob = AddDisc(pad.Node(), "Trigger", Clay);
    knob.Rectangle().Place({0.5f, 0.5f}, Vector2(190));
    knob.SetTakesPointer(false);
    auto& drop = AddWidget<UiImage>(knob.Node(), "Drop");
    drop.SetSprite(WhiteDropIcon());
    drop.Rectangle().Fill(48, 48, 48, 48);
    drop.SetTakesPointer(false);
    pad.Node().Add<OnScreenButton>()._controlPath = "<Gamepad>/rightTrigger";
    auto& view = pad.Node().Add<ShooterButtonCameraControl>();
    view._controlPath = "<VirtualMouse>/delta";
    view._background = pad.Rectangle();
    view._stick = knob.Rectangle();
    return group;
}

}

HUDController& AddMobileLayout(SceneNode& hud) {
    HUDController& layout = AddLayout(hud, "Mobile");
    SceneNode& controls = AddRectangle(layout.Node(), "Controls").Node();
    controls.Require<Rectangle>().Fill();
    SceneNode& legs = AddRectangle(controls, "Legs").Node();
    legs.Require<Rectangle>().Fill();
    auto& world = *layout.GetInChildren<WorldInteractionMenu>(Inactive::Included);
    SceneNode& stick = AddStick(legs, world);
    SceneNode& buttons = AddRectangle(controls, "Buttons").Node();
    buttons.Require<Rectangle>().Fill();
    buttons.Add<RectSafeAreaAdjustment>().panel = buttons.Require<Rectangle>();

    SceneNode& left = ColumnOn(buttons, LeftThumbColumn);
    SceneNode& right = ColumnOn(buttons, RightThumbColumn);
    SceneNode& jump = AddWidget<VerticalLayout>(right, "Jumping").Node();
    // Adds a variant of the jump button, whose text says what it does in one posture.
    const auto addJump = [&](const char* name, const char* text) -> SceneNode& {
        return AddThumbButtons(
            jump, fmt::format("{}Group", name), {{{name, nullptr, text, "<Gamepad>/buttonSouth", 200}}});
    };
    layout._standingControls = {legs, addJump("Jump", "InputJump")};
    layout._sittingControls = {addJump("GetUp", "HudGetUp")};
    layout._ridingControls = {addJump("Leave", "HudGetOut")};
    layout._workingControls = {addJump("Stop", "HudStop")};
    SceneNode& steering = AddThumbButtons(left, "Steering",
        {{{"Left", "◀", nullptr, "<Gamepad>/dpad/left"}}, {{"Right", "▶", nullptr, "<Gamepad>/dpad/right"}}});
    SceneNode& driving = AddThumbButtons(right, "Driving",
        {{{"GetOut", nullptr, "HudGetOut", "<Gamepad>/buttonSouth"},
             {"Horn", nullptr, "InputDriveHorn", "<Gamepad>/leftTrigger"},
             {"Handbrake", nullptr, "InputDriveHandbrake", "<Gamepad>/leftShoulder"}},
            {{"Forward", "▲", nullptr, "<Gamepad>/dpad/up"},
                {"Backward", "▼", nullptr, "<Gamepad>/dpad/down"}}});

    layout._avatarControls = {stick, jump};
    layout._vehicleControls = {steering, driving};
    layout._shooterState._objectsToActivate = {stick, AddShootPad(right), AddWeaponDisplay(controls)};
    layout._cinematicState._objectsToDeactivate = {controls};
    return layout;
}

}
