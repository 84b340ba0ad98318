#include "content/toolkit/Toolkit.h"

#include "assets/AssetQueuePump.h"
#include "assets/rules/SmoothFramerateScalingRule.h"
#include "foundation/services/ServiceLocator.h"
#include "support/UiTest.h"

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
        Settle();
    }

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
    Tap("Cancel");
    Type({"escape"});
    Settle();
    EXPECT_EQ(screens.PopupStackCount(), 1);
    Tap("Close");
    Tap("Wait");
    Turn(0.1, 30);
    Settle();
    EXPECT_EQ(screens.PopupStackCount(), 0) << "It closes by itself.";
    Tap("Back");
    EXPECT_EQ(screens.CurrentScreenConfig()->Name(), "Menu");
    EXPECT_THAT(Logged(LogLevel::Exception), testing::IsEmpty());
}

}
