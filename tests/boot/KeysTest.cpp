#include "boot/InWorldTest.h"
#include "engine/ui/ControlSelection.h"

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;

namespace {

// A player without a mouse.
class KeysTest : public InWorldTest {
protected:
    KeysTest()
        : InWorldTest(Entry::Later) {
        Begin();
    }

    static std::string Selected() {
        const Handle<SceneNode>& selected = Part<ControlSelection>().Selected();
        return selected ? selected->Name() : "";
    }

    // Selects a control by Tab. A text field can then be typed into.
    void Select(const Handle<SceneNode>& control) {
        for (int i = 0; i < 40 && Part<ControlSelection>().Selected() != control; ++i)
            Type({"tab"});
        ASSERT_EQ(Part<ControlSelection>().Selected(), control) << control->Name();
    }

    // Selects a button as soon as it can be used, and presses it.
    void Choose(const std::string& button, const std::string& part = "") {
        TurnUntil([&] { return !part.empty() || CanPress(button); }, SecondsPerFrame);
        Select(Find(button, part));
        Type({"enter"});
    }

    void EnterByKeys() {
        Choose("New player");
        Choose("World");
        WaitForScreen("TermsAndPrivacy");
        Choose("Terms", "Box");
        Type({"tab"});
        EXPECT_EQ(Selected(), "Read terms") << "The text beside the box belongs to it.";
        Choose("Privacy", "Box");
        Choose("Submit");
        Choose("Confirm");
        WaitForScreen("Nickname");
        Type("Robin");
        Type({"enter"});
        WaitForScreen("HUD");
        WaitForPlayer();
        Turn(SecondsPerFrame, 30);
    }

    // Holds a key or button down for half a second.
    void Hold(const std::string& control) {
        Input().Write(control, 1);
        Turn(SecondsPerFrame, 25);
        Input().Write(control, 0);
        Turn(SecondsPerFrame);
    }

    // How far the player goes meanwhile.
    float WayBy(const std::string& control) {
        const Vector3 start = Player().Root()->Transform().Position();
        Hold(control);
        return Distance(start, Player().Root()->Transform().Position());
    }
};

}

TEST_F(KeysTest, KeysAndGamepadLeadIntoTheWorldAndThroughIt) {
    EnterByKeys();
    EXPECT_EQ(Selected(), "");
    EXPECT_GT(WayBy("<Keyboard>/w"), 0.5f);
    EXPECT_EQ(Selected(), "") << "Keys that steer the player select nothing.";
    Choose("Vehicles");
    WaitForScreen("Vehicles");
    Type({"escape"});
    WaitForScreen("HUD");

    Type({"escape"});
    WaitForScreen("Message");
    EXPECT_LT(WayBy("<Keyboard>/w"), 0.01f) << "Behind a popup the player stands still.";
    EXPECT_NE(Selected(), "");
    Type({"escape"});
    WaitForScreen("HUD");
    EXPECT_GT(WayBy("<Keyboard>/s"), 0.5f);

    // The cross selects in the world, too, and the south button then presses instead of jumping.
    for (int i = 0; i < 20 && Selected() != "Wardrobe"; ++i)
        Hold(i < 3 ? "<Gamepad>/dpad/up" : "<Gamepad>/dpad/left");
    ASSERT_EQ(Selected(), "Wardrobe");
    const float height = Player().Root()->Transform().Position().y;
    Input().Write("<Gamepad>/buttonSouth", 1);
    Turn(SecondsPerFrame, 5);
    EXPECT_NEAR(Player().Root()->Transform().Position().y, height, 0.01f);
    Input().Write("<Gamepad>/buttonSouth", 0);
    WaitForScreen("Wardrobe");
    Hold("<Gamepad>/buttonEast");
    WaitForScreen("HUD");
    EXPECT_GT(WayBy("<Gamepad>/leftStick/y"), 0.5f);
    EXPECT_EQ(Selected(), "");
}

TEST_F(KeysTest, AFormIsFilledInAndSentByKeys) {
    Await(Controller().CreateAccount(
        Make<Connection::EmailPasswordStrategy>("", "ann@example.com", " right ")));
    Await(Controller().SignOut());
    WaitForScreen("Connection");
    // The back key takes back what he has typed. A form in which he has typed nothing closes at once.
    for (const std::string typed : {"", "sad"}) {
        Choose("Sign in");
        WaitForScreen("Login");
        Type(typed);
        EXPECT_EQ(Find("Email", "Input")->Get<TextField>()->Text(), typed);
        Type({"escape"});
        if (!typed.empty())
            Type({"escape"});
        WaitForScreen("Connection");
    }

    Choose("Sign in");
    WaitForScreen("Login");
    Type(" ann@example.com ");
    Type({"tab"});
    Type("right");
    Type({"leftShift", "tab"});
    Type({"enter"});
    EXPECT_EQ(Part<UiEvents>().Selected(), Find("Password", "Input")) << "Enter goes to the next field, too.";
    Type({"enter"});

    // The blanks of a password count. After the refusal he goes on typing where he was.
    const auto password = Find("Password", "Input")->Get<TextField>();
    TurnUntil([] { return !ErrorOf("Email").empty(); }, SecondsPerFrame);
    Turn(SecondsPerFrame, 2);
    ASSERT_TRUE(password->IsFocused());
    Type({"leftCtrl", "a"});
    Type({"delete"});
    Type({"enter"});
    Turn(SecondsPerFrame, 2);
    ASSERT_TRUE(password->IsFocused()) << "An empty form can't be sent.";
    Type(" right ");
    Type({"enter"});
    WaitForScreen("ChooseTheme");
}

TEST_F(KeysTest, WhoeverMistypesAFriendsNameCorrectsItAtOnce) {
    EnterByKeys();
    Press("Friends");
    WaitForScreen("Friends");
    Choose("FriendsAskedTab");
    const Handle<SceneNode> name = Find("FriendName", "Input");
    Select(name);
    Type("Nobodi");
    Type({"enter"});
    Type("7");
    Type({"enter"});
    TurnUntil([] { return TextOf("Message").starts_with("We found no other"); }, SecondsPerFrame);
    EXPECT_EQ(Part<ControlSelection>().Selected(), name) << "The frame is where he types.";
    Type({"backspace"});
    Type("y");
    EXPECT_EQ(name->Get<TextField>()->Text(), "Nobody");
}

TEST_F(KeysTest, AButtonThatIsPressedAgainAndAgainOpensItsPopupOnce) {
    EnterByKeys();
    Press("Gear");
    WaitForScreen("Settings");
    TurnUntil([] { return CanPress("Register"); }, SecondsPerFrame);
    Select(Find("Register"));
    TurnUntil(
        [] {
            if (Screens().PopupStackCount() > 0)
                return true;
            Input().Write("<Keyboard>/enter", 1);
            Input().Write("<Keyboard>/enter", 0);
            return false;
        },
        SecondsPerFrame);
    WaitForScreen("RegisterAccount");
    Turn(SecondsPerFrame, 5);
    EXPECT_EQ(Screens().PopupStackCount(), 1);
}
