#include "boot/InWorldTest.h"
#include "boot/TextFaults.h"
#include "content/items/HoldableItems.h"
#include "content/items/HouseItems.h"
#include "content/items/VehicleItems.h"
#include "engine/device/DeviceInfo.h"
#include "engine/ui/Controls.h"
#include "player/hand/HotBarModelService.h"
#include "player/hud/HUDService.h"
#include "player/hud/HUDSwitcher.h"
#include "session/features/HouseFeature.h"
#include "session/features/VehicleFeature.h"
#include "session/location/GeoLocationService.h"
#include "social/chat/ChatBoxView.h"
#include "things/contextualmenu/ContextualMenuController.h"
#include "things/houses/HouseService.h"
#include "things/houses/LandPlot.h"
#include "ui/components/FpsOverlayManager.h"
#include "ui/toasts/ToastService.h"

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using HUD::HUDService;
using UI::ContextualMenu::ContextualMenuController;
using ::Zimbary::FpsOverlayManager;

namespace {

enum class Device { Computer, Phone };

// A player who has everything that the HUD can show, on a computer or on a phone. His languages have the
// longest texts there.
class HudPanelsTest : public InWorldTest, public testing::WithParamInterface<Device> {
protected:
    HudPanelsTest()
        : InWorldTest(Entry::Later) {
        const bool isPhone = GetParam() == Device::Phone;
        Part<DeviceInfo>().SetPhone(isPhone);
        Part<DeviceInfo>().SetSystemLanguage(isPhone ? "pt" : "es");
        Begin();
        ServiceLocator::Remove<Location::GeoLocationService>(Utils::AutoDispose::No);
        AllowChat();
        EnterWorld();
        const auto& connection = Controller().Connection();
        const auto car = AssetOf(Content::BuildVehicleItems).Items.front();
        connection->Vehicle->SendSpawnVehicle(Color::White, car->Id(), {40, 1, 0}, {});
        connection->Housing->SendSpawnHouse(Color32(255, 255, 255),
            AssetOf(Content::BuildHouseItems).Items.front()->Id(),
            ServiceLocator::Get<House::HouseService>()->Terrains().front()->SlotId());
        for (const auto& item : AssetOf(Content::BuildHoldableItems).Items)
            ServiceLocator::Get<HotBar::HotBarModelService>()->TryToFavoriteItem(
                item, HotBar::HotBarActionType::HOLDABLE);
        Player().Hold(AssetOf(Content::BuildCoffee).Id(), {}, true);
        TurnUntil([] { return CanPress("Choose color") && CanPress("Go home"); }, SecondsPerFrame);
    }

    // In pixels.
    static constexpr float Tolerance = 2;

    static SceneNode& Hud() { return FindAny<HUD::HUDSwitcher>()->Node(); }

    // Shows a part of the active panel with this name.
    static void Show(const std::string& panel, const char* part) {
        for (const auto& rectangle : Hud().GetAllInChildren<Rectangle>()) {
            if (rectangle->Node().Name() == panel)
                rectangle->Node().FindDescendant(part)->SetActive(true);
        }
    }

    // The object that stands in a column, or else in an area as large as the screen.
    static const SceneNode& PanelOf(const SceneNode& node) {
        const SceneNode& parent = *node.Parent();
        const Vector2 size = parent.Require<Rectangle>().Size();
        const bool isArea = size == parent.GetInParents<Canvas>()->Root().Rectangle().Size();
        return isArea || parent.Name() == "Column" ? node : PanelOf(parent);
    }

    // Finds controls that are too small for a finger. The screen's size is that of a phone in points, or
    // larger.
    static void FindSmallControls(std::set<std::string>& faults) {
        constexpr float LeastSize = 40;
        for (const ShownControl& control : FindControls()) {
            const std::string& name = control.Node->Name();
            // The newest line of the chat does the same as the button below it.
            if (std::min(control.Place.Width, control.Place.Height) < LeastSize && name != "Newest")
                faults.insert(fmt::format(
                    "{} has only {:.0f} x {:.0f} points", name, control.Place.Width, control.Place.Height));
        }
    }

    // Expects that no panel lies on another one or leaves the screen, that all texts fit, and that fingers
    // hit all buttons, on screens of all proportions.
    void ExpectClearPanels(const std::string& activity) {
        const std::vector<Vector2Int> computers{{1024, 768}, {1280, 720}, {1920, 1000}, {2560, 1080}};
        const std::vector<Vector2Int> phones{{1024, 768}, {844, 390}, {932, 430}, {2400, 1080}};
        for (const Vector2Int& size : GetParam() == Device::Phone ? phones : computers) {
            Part<DeviceInfo>().SetScreenSize(size.x, size.y);
            Turn(0.1, 8);
            std::vector<std::pair<const SceneNode*, Rect>> parts;
            for (const SceneNode* const screen : {&Hud(), &FindAny<ContextualMenuController>()->Node(),
                     &FpsOverlayManager::Instance()->Node()}) {
                for (const Visible& visible : FindVisible(*screen))
                    parts.emplace_back(&PanelOf(visible.Graphic->Node()), visible.Area);
            }
            const Rect screen(0, 0, static_cast<float>(size.x), static_cast<float>(size.y));
            std::vector<std::string> texts = FindTextFaults(Hud());
            std::set<std::string> faults(texts.begin(), texts.end());
            for (const auto& [panel, area] : parts) {
                const Vector2 beyond = glm::max(screen.Min() - area.Min(), area.Max() - screen.Max());
                if (std::max(beyond.x, beyond.y) > Tolerance)
                    faults.insert(panel->Name() + " leaves the screen");
                for (const auto& [other, otherArea] : parts) {
                    const Vector2 common =
                        glm::min(area.Max(), otherArea.Max()) - glm::max(area.Min(), otherArea.Min());
                    if (panel < other && std::min(common.x, common.y) > Tolerance)
                        faults.insert(panel->Name() + " and " + other->Name());
                }
            }
            if (GetParam() == Device::Phone)
                FindSmallControls(faults);
            EXPECT_THAT(faults, testing::IsEmpty()) << activity << ", " << size.x << " x " << size.y;
        }
    }
};

}

TEST_P(HudPanelsTest, NoPanelLiesOnAnotherOne) {
    const auto hud = ServiceLocator::Get<HUDService>();
    const auto chat = FindAny<ChatSystem::ChatBoxView>();
    ASSERT_TRUE(chat->_chatViewport->IsActive());
    FpsOverlayManager::Instance()->ToogleVisibility();
    Show("Exit", "Leave");
    Hud().FindDescendant("Shift")->SetActive(true);
    for (const auto& menu : FindAny<ContextualMenuController>()->_menus) {
        menu->Expand();
        ExpectClearPanels("working");
        hud->ShowVehicleControls();
        ExpectClearPanels("driving");
        hud->ShowAvatarControls();
    }
    Click(*chat->_expandButton);
    ExpectClearPanels("chatting");
    Click(*chat->_expandButton);

    Hud().FindDescendant("Shift")->SetActive(false);
    hud->ShowDeliveryMinigame();
    Show("Round", "Timer");
    for (const auto& door : Hud().FindDescendant("Targets")->Children())
        door->SetActive(true);
    ExpectClearPanels("delivering");
    hud->ShowShooterControls();
    hud->ShowShooterGameInfo();
    ExpectClearPanels("delivering and hunting");
    hud->HideDeliveryMinigame();
    Show("Health", "Protection");
    Show("Left the hunt", "Warning");
    ExpectClearPanels("hunting");
}

TEST_P(HudPanelsTest, AToastLeavesTheButtonsForDrivingFree) {
    ServiceLocator::Get<HUDService>()->ShowVehicleControls();
    for (const Vector2Int& size : {Vector2Int(1024, 768), {844, 390}, {2400, 1080}}) {
        Part<DeviceInfo>().SetScreenSize(size.x, size.y);
        ServiceLocator::Get<ToastSystem::ToastService>()->ShowToast(
            ToastSystem::DefaultToastType::Default, {"Back", ""});
        Turn(0.1, 8);
        const Rectangle& toast = FindAny<ToastSystem::ToastView>()->Node().Require<Rectangle>();
        const Handle<SceneNode> button = Find("GetOut");
        ASSERT_EQ(static_cast<bool>(button), GetParam() == Device::Phone);
        if (button)
            EXPECT_LE(button->Require<Rectangle>().WorldCorners()[2].y, toast.WorldCorners()[0].y) << size.x;
        Turn(0.1, 40);
    }
}

INSTANTIATE_TEST_SUITE_P(Devices, HudPanelsTest, testing::Values(Device::Computer, Device::Phone),
    [](const auto& device) { return device.param == Device::Phone ? "Phone" : "Computer"; });
