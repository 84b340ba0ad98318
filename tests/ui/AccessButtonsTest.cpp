#include "foundation/services/ServiceLocator.h"
#include "ui/buttons/ScreenAccessButton.h"
#include "ui/screenconfigs/ScreenRegistry.h"
#include "ui/screenflow/ScreenFlowTest.h"

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using Quenlow::Zimbary::Tools::TweenButton;
using Utils::ServiceLocator;

namespace {

using AccessButtonsTest = ScreenFlowTest;

}

TEST_F(AccessButtonsTest, AButtonOpensTheScreenOrPopupOfItsKey) {
    ServiceLocator::Add(Ref(&Manager));
    const auto addButton = [this](const char* name) -> SceneNode& {
        SceneNode& button = AddWidget<UiImage>(Root.Node(), name).Node();
        button.Require<Rectangle>().Place({0, 0}, {100, 100}, {name[0] == 'S' ? 100.0f : 300.0f, 100});
        return button;
    };
    SceneNode& screen = addButton("Screen");
    screen.Add<TweenButton>();
    screen.Add<UI::ScreenAccessButton>()._triggeredScreenKey = "Settings";
    SceneNode& popup = addButton("Popup");
    popup.Add<Button>();
    popup.Add<UI::PopupAccessButton>()._triggeredPopupKey = "Map";
    Turn();
    Click(screen.Require<Rectangle>());
    Settle();
    EXPECT_FALSE(Manager.CurrentScreenInstance()) << "there is no registry yet";

    const auto registry = Make<Main::ScreenRegistry>();
    registry->_triggeredScreens = {{"Shop", A}, {"Settings", B}, {"Settings", C}};
    registry->_triggeredPopups = {{"Map", P}};
    ServiceLocator::Add(registry);
    Click(screen.Require<Rectangle>());
    Settle();
    EXPECT_EQ(Manager.CurrentScreenConfig(), B);
    Click(popup.Require<Rectangle>());
    Settle();
    EXPECT_EQ(Manager.CurrentPopupConfig(), P);
}
