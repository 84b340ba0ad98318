/*
 * Walks through the screens of the toolkit with clicks, drags and keys, and checks what they show
 * and that no exception is logged. The fixture starts the asset queue, loads the scene, starts the
 * toasts and waits for the first screen. From then on a test moves mostly by Tap, which waits
 * after its click, so that the next step meets a screen at rest.
 */
#include "content/toolkit/Toasts.h"

#include "assets/AssetQueuePump.h"
#include "assets/rules/SmoothFramerateScalingRule.h"
#include "foundation/services/ServiceLocator.h"
#include "support/UiTest.h"
#include "ui/toasts/ToastView.h"

namespace {

using namespace Engine;
using namespace Quenlow::AddressableExtras;

// The screens of the toolkit, as the player finds them.
class ToolkitTest : public UiTest {
protected:
    ToolkitTest() {
        Quenlow::Zimbary::Gameplay::Utils::ServiceLocator::Add(_queue);
        _pump->Start();
        Part<Scenes>().LoadNow("Toolkit", Content::BuildToolkit);
        Content::StartToasts();
        Settle();
    }

    // Turns first and asks afterwards: right after a click the transition may not have begun, and
    // the condition would hold too early.
    void Settle() {
        Turn(0.1, 20);
        TurnUntil([] { return !Content::Screens().IsTransiting(); }, 0.1);
    }

    // Clicks the latest object of this name that can be seen.
    void Tap(const std::string& name) {
        Handle<SceneNode> found;
        Part<Scenes>().VisitActive([&](const SceneNode& node) {
            if (node.Name() == name)
                found = const_cast<SceneNode&>(node);
            return false;
        });
        ASSERT_TRUE(found) << name;
        Click(found->Transform());
        Settle();
    }

private:
    // Must stay above the pump, which is made from it, as members are initialised in the order of
    // their declaration.
    const Ref<AddressableLoadQueue> _queue =
        Make<AddressableLoadQueue>(Make<Rules::SmoothFramerateScalingRule>(10, 30, 5, 20));
    const Ref<AssetQueuePump> _pump = Make<AssetQueuePump>(_queue);
};

TEST_F(ToolkitTest, MessagesStackAndCloseAndTheScreenGoesBack) {
    const auto& screens = Content::Screens();
    Tap("Popups");
    EXPECT_EQ(screens.CurrentScreenConfig()->Name(), "Popups");
    Tap("Message");
    Tap("Continue");
    Tap("Continue");
    EXPECT_EQ(screens.PopupStackCount(), 3);
    // Cancel and Escape take away one message each, so one of the three is left.
    Tap("Cancel");
    Type({"escape"});
    Settle();
    EXPECT_EQ(screens.PopupStackCount(), 1);
    Tap("Close");
    Tap("Wait");
    // The popup waits 2 seconds before it closes, so time has to pass here.
    Turn(0.1, 30);
    Settle();
    EXPECT_EQ(screens.PopupStackCount(), 0) << "It closes by itself.";
    Tap("Back");
    EXPECT_EQ(screens.CurrentScreenConfig()->Name(), "Menu");
    EXPECT_THAT(Logged(LogLevel::Exception), testing::IsEmpty());
}

TEST_F(ToolkitTest, EveryPageOpensAndAnswers) {
    Tap("Controls");
    Tap("Hall");
    EXPECT_EQ(FindNode("Lit")->Get<UiText>()->Text(), "Hall: on.");
    Tap("Type");
    // The change of tab has switched off the first panel, and its text with it.
    EXPECT_FALSE(FindNode("Lit"));
    Tap("Name");
    Type("Mira");
    EXPECT_EQ(FindNode("Greeting")->Get<UiText>()->Text(), "Hello, Mira!");
    Tap("Back");

    Tap("Toasts");
    Tap("Offer");
    Tap("Undo");
    EXPECT_TRUE(FindAny<Quenlow::Zimbary::Gameplay::ToastSystem::ToastView>()) << "An answer to the button.";
    Tap("Back");

    Tap("List");
    Drag({400, 300}, {400, 700});
    EXPECT_TRUE(FindNode("Trade"));
    Tap("Back");
    Tap("Grid");
    EXPECT_TRUE(FindNode("Day"));
    Tap("Back");
    EXPECT_THAT(Logged(LogLevel::Exception), testing::IsEmpty());
}

}
