#include "content/toolkit/Toasts.h"

#include "content/ScreensTest.h"
#include "content/tour/Tour.h"
#include "ui/popups/PopupShade.h"
#include "ui/toasts/ToastView.h"

namespace {

using namespace Engine;
using Quenlow::Zimbary::Gameplay::ToastSystem::InteractableToastView;
using Quenlow::Zimbary::Gameplay::UI::PopupShade;

class TourTest : public ScreensTest {
protected:
    TourTest() {
        Open();
        Content::MakeToastStep()->RunInternal({}).Forget();
        Content::ShowTour();
        Settle();
    }
};

TEST_F(TourTest, MessagesStackAndCloseAndTheBackButtonReturnsToTheMenu) {
    const auto& screens = Content::Screens();
    Tap("Popups");
    EXPECT_EQ(screens.CurrentScreenConfig()->Name(), "Popups");
    Tap("Message");
    Tap("Continue");
    Tap("Continue");
    EXPECT_EQ(screens.PopupStackCount(), 3);
    const auto darkens = [](const Handle<PopupShade>& shade) { return shade->Get<UiImage>()->IsEnabled(); };
    const auto shades = FindAll<PopupShade>();
    ASSERT_EQ(shades.size(), 3u);
    EXPECT_EQ(std::ranges::count_if(shades, darkens), 1);
    EXPECT_TRUE(darkens(screens.CurrentPopupInstance()->Get<PopupShade>()));
    Tap("Cancel");
    Type({"escape"});
    Settle();
    EXPECT_EQ(screens.PopupStackCount(), 1);
    EXPECT_TRUE(darkens(screens.CurrentPopupInstance()->Get<PopupShade>()));
    Tap("Close");
    Tap("Wait");
    Turn(0.1, 30);
    Settle();
    EXPECT_EQ(screens.PopupStackCount(), 0) << "It closes by itself.";
    Tap("Back");
    EXPECT_EQ(screens.CurrentScreenConfig()->Name(), "Menu");
    EXPECT_THAT(Logged(LogLevel::Exception), testing::IsEmpty());
}

TEST_F(TourTest, EveryPageOpensAndReactsToThePlayer) {
    Tap("Controls");
    Tap("Hall");
    EXPECT_EQ(FindNode("Lit")->Get<UiText>()->Text(), "Hall: on.");
    Tap("Type");
    EXPECT_FALSE(FindNode("Lit"));
    const auto& controls = Manager->BaseInputActions().AvatarControls();
    controls.Enable();
    Tap("Name");
    EXPECT_EQ(controls.Move().Phase(), InputActionPhase::Disabled) << "The player stands still.";
    Type("Mira");
    EXPECT_EQ(FindNode("Greeting")->Get<UiText>()->Text(), "Hello, Mira!");
    Tap("Back");

    Tap("Toasts");
    Tap("Offer");
    for (const auto& image : FindAny<InteractableToastView>()->Node().GetAllInChildren<UiImage>())
        EXPECT_EQ(image->TakesPointer(), image->Node().Name() == "Accept") << image->Node().Name();
    Tap("Accept");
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
