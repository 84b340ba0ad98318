#include "engine/device/DeviceInfo.h"
#include "engine/scene/Scene.h"
#include "player/hud/HUDSwitcher.h"
#include "support/UiTest.h"
#include "ui/input/InputManager.h"

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using namespace HUD;
using InputSystem::InputManager;
using Utils::AutoDispose;
using Utils::ServiceLocator;

namespace {

// A HUD with one object for each thing that can be shown, named by a letter.
class HUDTest : public UiTest {
protected:
    HUDTest() {
        ServiceLocator::Add(Service);
        ServiceLocator::Add(Make<InputManager>(NewNode("Input").Add<UiInputModule>()));
    }

    static Handle<SceneNode> AddPart(HUDController& hud, std::string name) {
        return hud.Node().AddChild(std::move(name));
    }

    static HUDController& AddLayout(SceneNode& parent) {
        SceneNode& node = parent.AddChild("Layout");
        node.SetActive(false);
        auto& hud = node.Add<HUDController>();
        hud._avatarControls = {AddPart(hud, "a")};
        hud._vehicleControls = {AddPart(hud, "v")};
        const Handle<SceneNode> both = AddPart(hud, "b");
        hud._shooterState._objectsToActivate = {AddPart(hud, "s"), both};
        hud._shooterState._objectsToDeactivate = {AddPart(hud, "m"), both};
        hud._shooterGameInfoState._objectsToActivate = {AddPart(hud, "i")};
        hud._cinematicState._objectsToDeactivate = {AddPart(hud, "c")};
        hud._deliveryMinigame._objectsToActivate = {AddPart(hud, "d")};
        return hud;
    }

    // A HUD as it comes with the screen.
    static HUDSwitcher& AddHUD() {
        SceneNode& root = NewNode("HUD");
        root.SetActive(false);
        auto& switcher = root.Add<HUDSwitcher>();
        switcher._hudController = AddLayout(root);
        switcher._desktopHudController = AddLayout(root);
        switcher._mobileCanvasGroup = switcher._hudController->Node().Add<CanvasGroup>();
        switcher._desktopCanvasGroup = switcher._desktopHudController->Node().Add<CanvasGroup>();
        root.SetActive(true);
        return switcher;
    }

    // The letters of what is shown.
    static std::string Shown(const Handle<HUDController>& hud) {
        std::string shown;
        for (const Handle<SceneNode>& child : hud->Node().Children())
            shown += child->IsActive() ? child->Name() : "";
        return shown;
    }

    const Ref<HUDService> Service = Make<HUDService>();
};

}

TEST_F(HUDTest, ShowsTheControlsOfWhatThePlayerDoes) {
    const Handle<HUDController> hud = AddHUD()._desktopHudController;
    Turn();
    EXPECT_EQ(Shown(hud), "amic") << "on foot";

    struct Case {
        void (HUDService::*Call)();
        const char* Expected;
    };

    const Case cases[] = {
        {&HUDService::ShowVehicleControls, "vmic"},
        {&HUDService::ShowShooterControls, "sic"},
        {&HUDService::ShowShooterControls, "sic"},
        {&HUDService::HideShooterGameInfo, "sc"},
        {&HUDService::ShowCinematicState, "s"},
        {&HUDService::ShowVehicleControls, "vm"},
        {&HUDService::ShowDeliveryMinigame, "vmd"},
        {&HUDService::HideHUD, ""},
        {&HUDService::HideCinematicState, ""},
        {&HUDService::ShowAvatarControls, ""},
        {&HUDService::ShowHUD, "amcd"},
    };
    for (const Case& one : cases) {
        ((*Service).*one.Call)();
        EXPECT_EQ(Shown(hud), one.Expected);
    }
}

TEST_F(HUDTest, ThePostureDeterminesTheControlsAlsoInANewLayout) {
    const auto add = [] {
        HUDSwitcher& switcher = AddHUD();
        HUDController& hud = *switcher._desktopHudController;
        hud._standingControls = {AddPart(hud, "1")};
        hud._sittingControls = {AddPart(hud, "2")};
        hud._ridingControls = {AddPart(hud, "3")};
        return Handle(hud);
    };
    const Handle<HUDController> hud = add();
    Turn();
    EXPECT_EQ(Shown(hud), "amic1");
    Service->ShowControlsFor(Posture::Sitting);
    EXPECT_EQ(Shown(hud), "amic2");
    Service->ShowControlsFor(Posture::Riding);
    EXPECT_EQ(Shown(hud), "amic3");
    const Handle<HUDController> next = add();
    Turn();
    EXPECT_EQ(Shown(next), "amic3");
    Service->ShowControlsFor(Posture::Standing);
    EXPECT_EQ(Shown(next), "amic1");
}

TEST_F(HUDTest, ANewLayoutBeginsInTheCurrentState) {
    Service->ShowVehicleControls();
    Service->ShowDeliveryMinigame();
    HUDSwitcher& first = AddHUD();
    Turn();
    EXPECT_EQ(Shown(first._desktopHudController), "vmicd");

    // The next one is there before the former has gone.
    HUDSwitcher& second = AddHUD();
    const Handle<HUDController> hud = second._desktopHudController;
    Destroy(first.Node());
    Turn();
    EXPECT_EQ(Shown(hud), "vmicd");
    Service->ShowAvatarControls();
    EXPECT_EQ(Shown(hud), "amicd");

    Service->HideHUD();
    Destroy(second.Node());
    Turn();
    const Handle<HUDController> third = AddHUD()._desktopHudController;
    Turn();
    EXPECT_EQ(Shown(third), "");
    Service->ShowHUD();
    Turn();
    EXPECT_EQ(Shown(third), "amicd");
}

TEST_F(HUDTest, APhoneHasALayoutOfItsOwn) {
    Part<DeviceInfo>().SetPhone(true);
    const HUDSwitcher& switcher = AddHUD();
    Turn();
    EXPECT_EQ(Shown(switcher._hudController), "amic");
    EXPECT_EQ(Shown(switcher._desktopHudController), "");
}

TEST_F(HUDTest, AKeyFadesBothLayoutsOutAndIn) {
    const HUDSwitcher& switcher = AddHUD();
    switcher._mobileCanvasGroup->SetAlpha(0.5f);
    Type({"f1"});
    EXPECT_EQ(switcher._mobileCanvasGroup->Alpha(), 1);
    EXPECT_EQ(switcher._desktopCanvasGroup->Alpha(), 0);
    EXPECT_FALSE(switcher._desktopCanvasGroup->IsInteractable());
    EXPECT_FALSE(switcher._desktopCanvasGroup->TakesPointer());
    Type({"f1"});
    EXPECT_EQ(switcher._mobileCanvasGroup->Alpha(), 0);
    EXPECT_EQ(switcher._desktopCanvasGroup->Alpha(), 1);
    EXPECT_TRUE(switcher._desktopCanvasGroup->IsInteractable());
    EXPECT_TRUE(switcher._desktopCanvasGroup->TakesPointer());
}
