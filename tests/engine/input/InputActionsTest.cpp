/*
 * Checks how input actions turn changes of controls into started, performed and cancelled events,
 * and which value they hold meanwhile. The tests build an asset from a JSON document, enable
 * actions or a whole map, write control values to the engine's input and run a frame, in which the
 * writes take effect. The fixture records the events as short strings, so a test compares both
 * what happened and in which order. Events pile up across frames until they are taken, so a frame
 * run without taking them leaves its events to the next check.
 */
#include "engine/input/InputActionAsset.h"
#include "engine/scene/Scene.h"
#include "engine/ui/OnScreenControl.h"
#include "engine/ui/UiInputModule.h"
#include "support/UiTest.h"

using namespace Engine;
using testing::ElementsAre;

namespace {

// Space drives both Jump and Leave, and d drives both Move and Steer, so one key can move two
// actions. The order of entries matters: expected events list Jump before Leave, and a test looks
// up one of Move's bindings by its index. The test of refused documents replaces fragments of this
// text, such as x=10, and needs them to be here.
constexpr const char* Document = R"json({
  "name": "Test",
  "maps": [
    {"name": "Play", "id": "play-id", "actions": [
      {"name": "Jump", "id": "jump-id", "type": "Button"},
      {"name": "Leave", "type": "Button"},
      {"name": "Pull", "type": "Button"},
      {"name": "Move", "type": "Value", "initialStateCheck": true},
      {"name": "Steer", "type": "Value"},
      {"name": "Look", "type": "Value"}
    ], "bindings": [
      {"path": "<Keyboard>/space", "groups": "Keys", "action": "Jump"},
      {"path": "<Gamepad>/buttonSouth", "groups": ";Pad", "action": "Jump"},
      {"path": "<Keyboard>/space", "groups": "Keys", "action": "Leave"},
      {"path": "<Gamepad>/rightTrigger", "action": "Pull"},
      {"path": "<Gamepad>/leftStick", "groups": "Pad", "action": "Move"},
      {"path": "<XRController>/{Primary2DAxis}", "groups": "XR", "action": "Move"},
      {"path": "Dpad", "action": "Move", "isComposite": true},
      {"name": "up", "path": "<Keyboard>/w", "action": "Move", "isPartOfComposite": true},
      {"name": "up", "path": "<Keyboard>/upArrow", "action": "Move", "isPartOfComposite": true},
      {"name": "down", "path": "<Keyboard>/s", "action": "Move", "isPartOfComposite": true},
      {"name": "right", "path": "<Keyboard>/d", "action": "Move", "isPartOfComposite": true},
      {"path": "1DAxis", "action": "Steer", "isComposite": true},
      {"name": "Negative", "path": "<Gamepad>/dpad/left", "action": "Steer", "isPartOfComposite": true},
      {"name": "Negative", "path": "<Keyboard>/a", "action": "Steer", "isPartOfComposite": true},
      {"name": "Positive", "path": "<Keyboard>/d", "action": "Steer", "isPartOfComposite": true},
      {"path": "<VirtualMouse>/delta", "processors": "ScaleVector2(x=10,y=20)", "action": "Look"}
    ]},
    {"name": "UI", "actions": [
      {"name": "Click", "type": "PassThrough", "initialStateCheck": true},
      {"name": "Tap", "type": "PassThrough", "interactions": "Tap(duration=0.5)"}
    ], "bindings": [
      {"path": "<Mouse>/leftButton", "action": "Click"},
      {"path": "<Touchscreen>/touch*/press", "action": "Click"},
      {"path": "<Mouse>/leftButton", "action": "Tap"}
    ]}
  ],
  "controlSchemes": [{"name": "Keys", "bindingGroup": "Keys", "devices": [{"devicePath": "<Keyboard>"}]}]
})json";

// Members are initialised before the constructor's body runs, so the asset exists by the time its
// actions are subscribed to. The handlers keep a pointer to the fixture, and write into its list
// of events.
class InputActionsTest : public UiTest {
protected:
    InputActionsTest() {
        for (const Ref<InputAction>& action : Asset->Actions()) {
            for (auto* const event : {&action->Started(), &action->Performed(), &action->Canceled()})
                event->Subscribe([this](const InputActionContext& context) { Note(context); });
        }
    }

    InputAction& Action(std::string_view name) const { return *Asset->FindAction(name, IfMissing::Throw); }

    // Runs a frame, and returns the events of the actions since the last call: + for started, ! for
    // performed, - for cancelled.
    std::vector<std::string> TakeEvents() {
        Turn(0.1);
        // Leaves an empty list behind, so the next call returns new events and not these again.
        return std::exchange(_events, {});
    }

    // GoogleTest builds a new fixture for each test, so enabled actions, masks and added handlers
    // do not carry over.
    const Ref<InputActionAsset> Asset = InputActionAsset::FromJson(Document);

private:
    void Note(const InputActionContext& context) {
        using enum InputActionPhase;
        // A phase that is neither started nor performed is written as a cancellation.
        const char* const sign = context.Phase == Started ? "+" : context.Phase == Performed ? "!" : "-";
        _events.push_back(sign + context.Action.Name());
    }

    std::vector<std::string> _events;
};
}

TEST_F(InputActionsTest, APressAndAReleaseInOneFrameAreBothReported) {
    Asset->FindActionMap("Play")->Enable();
    Input().Write("<Keyboard>/space", 1);
    // Writes the value 1 to a key that is down already, this time with the event's last field set.
    // It adds nothing to the expected events.
    Input().Write({&Input().At("<Keyboard>/space"), {1, 0}, true});
    Input().Write("<Keyboard>/space", 0);
    // The release does not swallow the press before it: the writes are handled one after another,
    // and each reaches both actions that space is bound to.
    EXPECT_THAT(TakeEvents(), ElementsAre("+Jump", "!Jump", "+Leave", "!Leave", "-Jump", "-Leave"));

    // A second button of an action that is pressed already is no second press.
    Input().Write("<Keyboard>/space", 1);
    Input().Write("<Gamepad>/buttonSouth", 1);
    // Leave has no other button and ends here, while Jump is still held by buttonSouth, so -Jump
    // is missing from the events.
    Input().Write("<Keyboard>/space", 0);
    EXPECT_THAT(TakeEvents(), ElementsAre("+Jump", "!Jump", "+Leave", "!Leave", "-Leave"));
    EXPECT_TRUE(Action("Jump").IsPressed());
}

TEST_F(InputActionsTest, ATriggerIsPressedHalfwayEachTime) {
    Action("Pull").Enable();
    // Being pressed and being cancelled are separate matters. The first 0.6 performs the action
    // and 0.7 changes nothing; 0.4 ends the press without cancelling, so the second 0.6 performs
    // again with no new start. The cancellation comes with 0.
    for (const float value : {0.3f, 0.6f, 0.7f, 0.4f, 0.6f, 0.0f})
        Input().Write("<Gamepad>/rightTrigger", value);
    EXPECT_THAT(TakeEvents(), ElementsAre("+Pull", "!Pull", "!Pull", "-Pull"));
}

TEST_F(InputActionsTest, HandlersMaySwitchActions) {
    Action("Leave").Enable();
    // Disabling the action inside its own handler is what yields -Leave, as space is still down at
    // that point. The action's value falls back to 0 for the same reason.
    Action("Leave").Performed().Subscribe([this](const InputActionContext& context) {
        Action("Jump").Enable();
        context.Action.Disable();
    });
    Input().Write("<Keyboard>/space", 1);
    EXPECT_THAT(TakeEvents(), ElementsAre("+Leave", "!Leave", "-Leave"));
    EXPECT_EQ(Action("Leave").Value(), 0);

    // Jump was enabled by this press, and ignores it and its release.
    EXPECT_EQ(Action("Jump").Value(), 0);
    // Space has to come up first: a button enabled while its key is down waits for a fresh press.
    Input().Write("<Keyboard>/space", 0);
    EXPECT_THAT(TakeEvents(), ElementsAre());
    Input().Write("<Keyboard>/space", 1);
    EXPECT_THAT(TakeEvents(), ElementsAre("+Jump", "!Jump"));
}

TEST_F(InputActionsTest, AValueFollowsWhatIsPushedFurthest) {
    // Buttons are written as a vector with the value in x, and the one-dimensional Steer is
    // likewise expected in x, so one type of row serves both kinds of action.
    struct Case {
        const char* Action;
        std::vector<std::pair<const char*, Vector2>> Pushed;
        Vector2 Expected;
    };

    // Up and right together make (1, 1), which is brought back to length 1: about 0.707 on each
    // axis.
    const float slanting = std::sqrt(0.5f);
    // The stick at (0.3, 0.4) has length 0.5 and loses to the w key, which gives (0, 1). Two keys
    // for the same part do not add up, so w with upArrow stays at (0, 1), while opposite parts
    // cancel out to zero.
    const Case cases[] = {
        {"Move", {{"<Gamepad>/leftStick", {0.3f, 0.4f}}}, {0.3f, 0.4f}},
        {"Move", {{"<Gamepad>/leftStick", {0.3f, 0.4f}}, {"<Keyboard>/w", {1, 0}}}, {0, 1}},
        {"Move", {{"<Keyboard>/w", {1, 0}}, {"<Keyboard>/upArrow", {1, 0}}}, {0, 1}},
        {"Move", {{"<Keyboard>/w", {1, 0}}, {"<Keyboard>/d", {1, 0}}}, {slanting, slanting}},
        {"Move", {{"<Keyboard>/w", {1, 0}}, {"<Keyboard>/s", {1, 0}}}, {0, 0}},
        {"Steer", {{"<Keyboard>/a", {1, 0}}}, {-1, 0}},
        {"Steer", {{"<Keyboard>/a", {1, 0}}, {"<Keyboard>/d", {1, 0}}}, {0, 0}},
    };
    for (const Case& one : cases) {
        InputAction& action = Action(one.Action);
        // Actions stay enabled for the later rows. That does no harm, since a row looks at its own
        // action alone.
        action.Enable();
        for (const auto& [path, value] : one.Pushed)
            Input().Write(path, value);
        Turn();
        EXPECT_EQ(action.Vector(), one.Expected) << testing::PrintToString(one.Pushed);
        // Brings the controls back to rest so that the next row starts from zero. An enabled
        // action that nothing drives is in the waiting phase.
        Input().ReleaseAll();
        Turn();
        EXPECT_EQ(action.Vector(), Vector2());
        EXPECT_EQ(action.Phase(), InputActionPhase::Waiting);
    }
}

TEST_F(InputActionsTest, AValueIsReadAsSoonAsItsActionIsEnabled) {
    // The key goes down a frame before Move is enabled, so no change of the key is left to react
    // to. Move finds it held because its initialStateCheck is set.
    Input().Write("<Keyboard>/w", 1);
    Turn();
    Action("Move").Enable();
    EXPECT_THAT(TakeEvents(), ElementsAre("+Move", "!Move"));
    EXPECT_EQ(Action("Move").Vector(), Vector2(0, 1));
    Action("Move").Disable();
    // The value is gone at once, without another frame.
    EXPECT_EQ(Action("Move").Vector(), Vector2());
    EXPECT_THAT(TakeEvents(), ElementsAre("-Move"));
}

TEST_F(InputActionsTest, ActionsOfASuspendedMapDoNotReactEvenIfTheyAreEnabled) {
    const auto map = Asset->FindActionMap("Play");
    Action("Move").Enable();
    Input().Write("<Keyboard>/w", 1);
    EXPECT_THAT(TakeEvents(), ElementsAre("+Move", "!Move"));
    map->SetSuspended(true);
    EXPECT_THAT(TakeEvents(), ElementsAre("-Move"));
    Action("Jump").Enable();
    // Move was cancelled by the suspension, so switching it off and on again reports nothing,
    // neither a second -Move nor a start.
    Action("Move").Disable();
    Action("Move").Enable();
    Input().Write("<Keyboard>/space", 1);
    EXPECT_THAT(TakeEvents(), ElementsAre());
    map->SetSuspended(false);
    // Both w and space are down when the map resumes. Move checks the initial state and starts
    // again, while Jump ignores a press made during the suspension.
    EXPECT_THAT(TakeEvents(), ElementsAre("+Move", "!Move"))
        << "a key that is held steers, but is no new press";
}

TEST_F(InputActionsTest, AMovementIsTheSumOfItsFrame) {
    InputAction& look = Action("Look");
    look.Enable();
    Input().Write("<VirtualMouse>/delta", Vector2(1, 2));
    Input().Write("<VirtualMouse>/delta", Vector2(0, 1));
    Turn();
    // The two movements add up to (1, 3), and the processor scales x by 10 and y by 20, giving
    // (10, 60).
    EXPECT_EQ(look.Vector(), Vector2(10, 60));
    EXPECT_TRUE(look.ActiveControl()->IsMovement());
    // A frame without movement clears both the value and the active control.
    Turn();
    EXPECT_EQ(look.Vector(), Vector2());
    EXPECT_FALSE(look.ActiveControl());
}

TEST_F(InputActionsTest, APassThroughActionReportsEveryChange) {
    SceneNode& node = NewNode("Input");
    // Pressed before the module gets the actions, so the first !Click comes from Click's initial
    // state check. The test enables no action itself; they react once the module has the asset.
    Input().Write("<Touchscreen>/touch5/press", 1);
    Turn();
    node.Add<UiInputModule>().SetActions(Asset);
    EXPECT_THAT(TakeEvents(), ElementsAre("!Click"));
    Input().Write("<Mouse>/leftButton", 1);
    Input().Write("<Touchscreen>/touch3/press", 1);
    // Click has no start and reports the second press although other controls are still held. Tap
    // is bound to the mouse alone, so the touch does not concern it.
    EXPECT_THAT(TakeEvents(), ElementsAre("!Click", "+Tap", "!Click"));
    // One frame of 0.1 has passed since the press, well within Tap's duration of 0.5.
    Input().Write("<Mouse>/leftButton", 0);
    EXPECT_THAT(TakeEvents(), ElementsAre("!Click", "!Tap"));
    Input().Write("<Mouse>/leftButton", 1);
    TakeEvents();
    // Takes the press past 0.5. Events of this frame would be listed ahead of !Click, so the
    // expected order shows that Tap is cancelled by the release and not when its time runs out.
    Turn(0.6);
    Input().Write("<Mouse>/leftButton", 0);
    EXPECT_THAT(TakeEvents(), ElementsAre("!Click", "-Tap"));
}

TEST_F(InputActionsTest, AMaskLeavesOutBindingsAndDevices) {
    Action("Jump").Enable();
    Input().Write("<Keyboard>/space", 1);
    EXPECT_THAT(TakeEvents(), ElementsAre("+Jump", "!Jump"));
    // The group is found in ";Pad" despite the empty entry before it. Space, in the group Keys,
    // drops out: Jump is cancelled though the key was held, and its new press is ignored.
    Asset->SetBindingMask(InputBinding{.Groups = "Pad"});
    Input().Write("<Keyboard>/space", 0);
    Input().Write("<Keyboard>/space", 1);
    Input().Write("<Gamepad>/buttonSouth", 1);
    EXPECT_THAT(TakeEvents(), ElementsAre("-Jump", "+Jump", "!Jump"));
    // An empty list means no devices at all, not all of them, so Jump ends and the gamepad's new
    // press goes unheard.
    Asset->SetDevices(std::vector<const InputDevice*>{});
    Input().Write("<Gamepad>/buttonSouth", 0);
    Input().Write("<Gamepad>/buttonSouth", 1);
    EXPECT_THAT(TakeEvents(), ElementsAre("-Jump"));

    // The search ignores case, and finds the binding although the mask and the empty device list
    // are still set. The index counts Move's own bindings from 0, including the composite:
    // leftStick, the XR stick, Dpad, w, then upArrow at 4.
    const auto found = Asset->FindBinding({.Path = "<keyboard>/UPARROW"});
    ASSERT_TRUE(found);
    EXPECT_EQ(found->Action, &Action("Move"));
    EXPECT_EQ(found->Index, 4);
    EXPECT_FALSE(Asset->FindBinding({.Path = "<Keyboard>/x"}));
}

TEST_F(InputActionsTest, ActionsDoNotReactWhileTheGameIsCovered) {
    Action("UI/Click").Enable();
    Action("Jump").Enable();
    Input().SetCovered(true);
    Input().Write("<Mouse>/leftButton", 1);
    Input().Write("<Keyboard>/space", 1);
    EXPECT_THAT(TakeEvents(), ElementsAre());
    Input().SetCovered(false);
    Input().Write("<Mouse>/leftButton", 0);
    // This counts as a new press although 1 was written before, because the key was not read while
    // the game was covered.
    Input().Write("<Keyboard>/space", 1);
    // Looks for !Jump alone, which leaves room for what Click makes of the mouse's release.
    EXPECT_THAT(TakeEvents(), testing::Contains("!Jump"));
}

TEST_F(InputActionsTest, ActionsAreFoundByNameMapOrId) {
    // A name can be qualified by its map, and case does not matter. A wrong map finds nothing,
    // even if the action exists in another one.
    for (const char* const name : {"Jump", "play/jump", "jump-id"})
        EXPECT_EQ(Asset->FindAction(name), &Action("Jump")) << name;
    EXPECT_EQ(Asset->FindAction("UI/Jump"), nullptr);
    EXPECT_THROW(Asset->FindAction("Fly", IfMissing::Throw), KeyNotFoundError);
    EXPECT_THROW(Asset->FindActionMap("Fly", IfMissing::Throw), KeyNotFoundError);
}

TEST_F(InputActionsTest, ADocumentThatAsksForSomethingUnknownIsRefused) {
    // Each pair replaces the first occurrence of its left text. "Document" does not occur in the
    // JSON, so that row drops the opening brace instead and tests broken syntax; the others stay
    // valid JSON and ask for an unknown type, composite, part, interaction or key, or have
    // malformed parameters.
    const std::pair<const char*, const char*> slips[] = {{"Document", ""}, {"\"Button\"", "\"Knob\""},
        {"\"Dpad\"", "\"Wheel\""}, {"\"up\"", "\"above\""}, {"Tap(", "Hold("}, {"x=10", "x:10"},
        {"\"action\": \"Jump\"", "\"verb\": \"Jump\""}};
    for (const auto& [from, to] : slips) {
        std::string document = Document;
        const std::size_t place = document.find(from);
        document =
            place == std::string::npos ? document.substr(1) : document.replace(place, std::strlen(from), to);
        EXPECT_THROW(InputActionAsset::FromJson(document), FormatError) << to;
    }
}

TEST_F(InputActionsTest, AnOnScreenButtonBelongsToItsFirstFinger) {
    auto& image = AddWidget<UiImage>(MakeCanvas("Screen"), "Jump");
    // Jump is bound to buttonSouth, so the button on the screen reaches it through the gamepad's
    // control and needs no binding of its own.
    image.Node().Add<OnScreenButton>()._controlPath = "<Gamepad>/buttonSouth";
    InputAction& jump = Action("Jump");
    jump.Enable();
    const auto touch = [&](const std::string& finger, float isDown) {
        // The position comes before the press, so that the finger is over the image when it goes
        // down.
        Input().Write("<Touchscreen>/" + finger + "/position", MiddleOf(image));
        Input().Write("<Touchscreen>/" + finger + "/press", isDown);
        Turn(0, 2);
        return jump.IsPressed();
    };
    EXPECT_TRUE(touch("touch0", 1));
    EXPECT_TRUE(touch("touch1", 1));
    // The second finger neither takes over the button nor lets it go: Jump stays pressed until
    // touch0 is lifted.
    EXPECT_TRUE(touch("touch1", 0));
    EXPECT_FALSE(touch("touch0", 0));

    EXPECT_TRUE(touch("touch0", 1));
    // The finger is still down here, so the release comes from hiding the button.
    image.Node().SetActive(false);
    Turn();
    EXPECT_FALSE(jump.IsPressed()) << "It lets go when it is hidden.";
}
