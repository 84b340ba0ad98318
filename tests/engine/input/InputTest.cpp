/*
 * Checks how the input system queues writes, applies them in the next frame and finds controls by
 * path. The fixture subscribes to the applied events and keeps them as text, so tests can compare
 * the exact order. Writes change nothing until a frame runs, which is why the tests write first,
 * then run a frame, then look at events or values.
 */
#include "engine/input/Input.h"
#include "support/EngineTest.h"

using namespace Engine;

namespace {

class InputTest : public EngineTest {
protected:
    InputTest() {
        // An event without a control carries typed text, which is put in quotes to tell it from a
        // control. A vector shows up as one number, its length: a stick at (0, 1) reads
        // leftStick=1.
        Devices.Applied().Subscribe([this](const InputEvent& event) {
            Events.push_back(event.Control
                                 ? fmt::format("{}={}", event.Control->Name(), event.Control->Value())
                                 : "'" + event.Text + "'");
        });
    }

    std::vector<std::string> EventsInFrame() {
        // Drops what earlier frames left behind, so a test may call Turn by itself without those
        // events turning up here.
        Events.clear();
        Turn();
        return Events;
    }

    std::vector<std::string> Names(std::string_view path) const {
        std::vector<std::string> names;
        for (const InputControl* control : Devices.FindAll(path))
            names.push_back(control->Path());
        return names;
    }

    Input& Devices = Part<Input>();
    std::vector<std::string> Events;
};

using testing::ElementsAre;

}

TEST_F(InputTest, AppliesEventsOneByOneInTheirOrder) {
    Devices.Write("<Keyboard>/space", 1);
    Devices.WriteText("é");
    Devices.Write("<Keyboard>/space", 0);
    Devices.Write("<Mouse>/leftButton", 1);
    EXPECT_FALSE(Devices.At("<Mouse>/leftButton").IsPressed()) << "before the frame";
    EXPECT_THAT(EventsInFrame(), ElementsAre("space=1", "'é'", "space=0", "leftButton=1"));
    EXPECT_TRUE(Devices.At("<Mouse>/leftButton").IsPressed());
    // A button that stays down is reported once, not in every frame.
    EXPECT_THAT(EventsInFrame(), ElementsAre());
}

TEST_F(InputTest, InputWrittenByAHandlerWaitsForTheNextFrame) {
    // The handler runs while the frame's events are being applied. Its write joins the next frame,
    // so handlers that write cannot keep a frame going forever.
    Devices.Applied().Subscribe([this](const InputEvent& event) {
        if (event.Control && event.Control->Name() == "leftButton")
            Devices.Write("<Gamepad>/leftStick", Vector2(0, 1));
    });
    Devices.Write("<Mouse>/leftButton", 1);
    EXPECT_THAT(EventsInFrame(), ElementsAre("leftButton=1"));
    EXPECT_THAT(EventsInFrame(), ElementsAre("leftStick=1"));
}

TEST_F(InputTest, MovementsAddUpWithinAFrameAndEndWithIt) {
    InputControl& delta = Devices.At("<Mouse>/delta");
    Devices.Write(delta, {3, 0});
    Devices.Write(delta, {2, 4});
    Turn();
    EXPECT_EQ(delta.Vector(), Vector2(5, 4));
    Devices.Write(delta, {1, 0});
    Turn();
    // The sum starts anew with the frame: (1, 0), not (6, 4).
    EXPECT_EQ(delta.Vector(), Vector2(1, 0));
    // The first frame without movement reports the return to zero, and later ones are silent.
    EXPECT_THAT(EventsInFrame(), ElementsAre("delta=0"));
    EXPECT_THAT(EventsInFrame(), ElementsAre());
}

TEST_F(InputTest, SticksAreMadeOfDirections) {
    Devices.Write("<Gamepad>/leftStick", Vector2(-0.6f, 0.8f));
    Turn();
    // A direction holds how far the stick is pushed its way, so x = -0.6 reads as 0.6 on the left
    // and as not pressed on the right.
    EXPECT_EQ(Devices.At("<Gamepad>/leftStick/left").Value(), 0.6f);
    EXPECT_FALSE(Devices.At("<Gamepad>/leftStick/right").IsPressed());
    EXPECT_EQ(Devices.At("<Gamepad>/leftStick/y").Value(), 0.8f);
    // A stick and its directions are views of one value, while the two sticks are separate.
    EXPECT_TRUE(Devices.At("<Gamepad>/leftStick").SharesValueWith(Devices.At("<Gamepad>/leftStick/up")));
    EXPECT_FALSE(Devices.At("<Gamepad>/leftStick/x").SharesValueWith(Devices.At("<Gamepad>/rightStick")));

    // Letting go of one side does not end the other one.
    Devices.Write("<Gamepad>/dpad/left", 1);
    Devices.Write("<Gamepad>/dpad/right", 1);
    Devices.Write("<Gamepad>/dpad/left", 0);
    Turn();
    EXPECT_EQ(Devices.At("<Gamepad>/dpad").Vector(), Vector2(1, 0));
}

TEST_F(InputTest, PathsNameControlsByPlaceUseOrCharacter) {
    EXPECT_THAT(Names("<Keyboard>/upArrow"), ElementsAre("<Keyboard>/upArrow"));
    // The star stands for any device, and braces ask for a use instead of a name, so one search
    // can find controls on several devices.
    EXPECT_THAT(Names("*/{Submit}"),
        ElementsAre("<Keyboard>/enter", "<Keyboard>/numpadEnter", "<Gamepad>/buttonSouth"));
    EXPECT_THAT(Names("*/{Back}"), ElementsAre("<Keyboard>/escape", "<Gamepad>/buttonEast"));
    EXPECT_EQ(Names("<Touchscreen>/touch*/press").size(), 10u);
    EXPECT_THAT(Names("<XRController>/trigger"), ElementsAre());
    EXPECT_THAT(Names(""), ElementsAre());
    // Searching for a path that matches nothing gives an empty list, but asking for a single
    // control throws.
    EXPECT_THROW(Devices.At("<Keyboard>/any"), KeyNotFoundError);

    // A French keyboard types an A where others have the Q.
    Devices.At("<Keyboard>/q").SetCharacter(U'A');
    Devices.At("<Keyboard>/a").SetCharacter(U'Q');
    // The search goes by the character a key types, so it finds the key named q.
    EXPECT_THAT(Names("<Keyboard>/#(A)"), ElementsAre("<Keyboard>/q"));
}

TEST_F(InputTest, ReleasingAllControlsKeepsThePointersPosition) {
    Devices.Write("<Keyboard>/w", 1);
    Devices.Write("<Gamepad>/dpad/up", 1);
    Devices.Write("<Mouse>/position", Vector2(5, 6));
    Turn();
    Devices.ReleaseAll();
    // The direction was written, but the release is reported for the whole dpad. The position gets
    // no event and keeps its value.
    EXPECT_THAT(EventsInFrame(), ElementsAre("w=0", "dpad=0"));
    EXPECT_EQ(Devices.At("<Mouse>/position").Vector(), Vector2(5, 6));

    // Pressed in the same frame.
    Devices.Write("<Keyboard>/w", 1);
    Devices.Write("<Gamepad>/dpad/up", 1);
    Devices.ReleaseAll();
    // The releases line up behind the presses that are still waiting, so a press in the same frame
    // is seen before it ends.
    EXPECT_THAT(EventsInFrame(), ElementsAre("w=1", "dpad/up=1", "w=0", "dpad=0"));
}

TEST_F(InputTest, WhileTheGameIsCoveredOnlyPointersAndTheBackKeyAreRead) {
    Devices.Write("<Keyboard>/w", 1);
    Turn();
    // Covering the game lets go of the held key, so that it does not stay down while the keyboard
    // is not read.
    Devices.SetCovered(true);
    EXPECT_THAT(EventsInFrame(), ElementsAre("w=0"));
    Devices.Write("<Keyboard>/w", 1);
    Devices.Write("<Gamepad>/buttonSouth", 1);
    Devices.WriteText("w");
    Devices.Write("<Mouse>/leftButton", 1);
    Devices.Write("<Keyboard>/escape", 1);
    EXPECT_THAT(EventsInFrame(), ElementsAre("leftButton=1", "escape=1")) << "It may close the cover.";
    Devices.SetCovered(false);
    Devices.Write("<Keyboard>/w", 1);
    // What was written to the ignored controls is dropped, not kept for later: only the new press
    // arrives.
    EXPECT_THAT(EventsInFrame(), ElementsAre("w=1"));
}
