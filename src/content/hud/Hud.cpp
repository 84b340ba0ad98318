#include "content/hud/Hud.h"

#include "content/hud/ChatBox.h"
#include "content/hud/Columns.h"
#include "content/hud/DeliveryPanel.h"
#include "content/hud/HandButtons.h"
#include "content/hud/HotBar.h"
#include "content/hud/HuntPanel.h"
#include "content/hud/JobPanel.h"
#include "content/hud/Layouts.h"
#include "content/hud/Minimap.h"
#include "content/hud/WorldMenu.h"
#include "content/screens/Backdrop.h"
#include "content/toolkit/Gems.h"
#include "content/toolkit/Look.h"
#include "engine/core/Runtime.h"
#include "engine/device/DeviceInfo.h"
#include "engine/ui/ControlSelection.h"
#include "flow/scenes/ArrivalCover.h"
#include "player/hud/HUDSwitcher.h"
#include "privateserver/PrivateServerScreenAccessHUDController.h"
#include "privateserver/screens/main/PrivateServerScreenButton.h"
#include "social/chat/ChatBoxView.h"
#include "store/screens/StoreButton.h"
#include "ui/buttons/ScreenAccessButton.h"
#include "ui/input/CameraControl.h"
#include "ui/input/InputManager.h"
#include "ui/screenflow/ScreenManager.h"

namespace Content {

using namespace Engine;
using namespace Quenlow::Zimbary;
using Gameplay::HUD::HUDController;
using Gameplay::HUD::HUDSwitcher;
using Gameplay::InputSystem::CameraControl;
using Gameplay::InputSystem::InputManager;
using Gameplay::Loading::ArrivalCover;
using Gameplay::PrivateServer::Screen::PrivateServerMainScreen::PrivateServerScreenButton;
using Gameplay::Store::ContentPassStore::StoreButton;
using Gameplay::Utils::ServiceLocator;
using Quenlow::ScreenFlow::ScreenArguments;

namespace {

// Whether a key, button or stick may select one of the HUD's controls. Only Enter, Tab and the gamepad's
// D-pad may, and the D-pad only unless the player drives. The other inputs steer him. If there is a chat box,
// Tab opens it; then Enter begins the selection, and Tab only moves it on.
bool SelectsInWorld(const InputControl& control) {
    if (control.Name() == "enter" || control.Name() == "numpadEnter")
        return true;
    if (control.Name() == "tab")
        return !FindAny<Gameplay::ChatSystem::ChatBoxView>() || Part<ControlSelection>().Selected();
    return control.Name().starts_with("dpad") &&
           !ServiceLocator::Get<InputManager>()->BaseInputActions().VehicleControls().Enabled();
}

// The screen of the HUD. It lifts the cover when the player has arrived in the world, and lets the keys steer
// things in the world only while neither another screen nor a popup lies over it.
class HudScreen final : public Quenlow::ScreenFlow::ScreenBase {
public:
    Handle<ArrivalCover> _cover;

    Routine Show(ScreenArguments) override {
        co_await _cover->Lift();
        _isShown = true;
        SetInFront(true);
    }

    Routine Hide(ScreenArguments) override {
        _isShown = false;
        SetInFront(false);
        co_return;
    }

    void OnFrame() override {
        const auto screens = GetInParents<Quenlow::ScreenFlow::ScreenManager>();
        if (const bool isInFront = _isShown && (!screens || screens->PopupStackCount() == 0);
            isInFront != _isInFront)
            SetInFront(isInFront);
    }

private:
    void SetInFront(bool isInFront) {
        _isInFront = isInFront;
        ServiceLocator::Get<InputManager>()->SetWorldCovered(!isInFront);
        Part<ControlSelection>().SetFilter(isInFront ? SelectsInWorld : nullptr);
    }

    bool _isShown = false;
    bool _isInFront = false;
};

// Adds the wallet, and the round button that opens the settings.
void AddCorner(SceneNode& hud) {
    auto& row = AddWidget<HorizontalLayout>(ColumnOn(hud, CornerColumn), "Corner");
    row.SetSpacing(16);
    row.SetChildAlignment(Alignment::MiddleCenter);
    WidenForThumbs(AddWallet(row.Node()).Node(), 20);
    UiImage& disc = AddDisc(row.Node(), "Gear", Paper);
    disc.Node().Add<LayoutElement>().SetPreferredSize(Vector2(Part<DeviceInfo>().IsPhone() ? 100 : 80));
    AddText(disc.Node(), "Text", "⚙", 52, Ink, Alignment::MiddleCenter).Rectangle().Fill();
    WidenForThumbs(disc.Node(), 6);
    MakeTweenButton(disc.Node());
    disc.Node().Add<Gameplay::UI::ScreenAccessButton>()._triggeredScreenKey = "Settings";
}

// Adds the button that opens the store. It has a badge while there is something new.
void AddStoreButton(SceneNode& row) {
    auto& store = row.Add<StoreButton>();
    store._button = AddLocalizedButton(row, "Store", "HudStore", Clay);
    store._notificationBadge = AddNotificationBadge(store._button->Node());
}

// Adds the button for private worlds. It has a badge while the player has an invitation.
void AddWorldsButton(SceneNode& row) {
    auto& worlds = row.Add<PrivateServerScreenButton>();
    worlds._tweenButton = AddLocalizedButton(row, "Worlds", "HudWorlds", Clay);
    worlds._notificationBallParent = AddNotificationBadge(worlds._tweenButton->Node());
}

// Adds the row of buttons that open screens.
void AddScreenButtons(SceneNode& layout) {
    auto& row = AddWidget<HorizontalLayout>(ColumnOn(layout, ScreensColumn), "Screens");
    row.SetSpacing(16);
    row.SetExpands(false, true);
    auto& size = row.Node().Add<LayoutElement>();
    // Thumbs need higher buttons.
    size.SetPreferredSize(Vector2(-1, Part<DeviceInfo>().IsPhone() ? 96 : 72));
    size.SetFlexibleSize(Vector2(0));
    for (const auto& [name, screen] : {std::pair("MyCard", "PlayerDetailScreen"), {"Wardrobe", "Wardrobe"},
             {"Houses", "Houses"}, {"Vehicles", "Vehicles"}, {"Friends", "Friends"}}) {
        auto& button = AddLocalizedButton(row.Node(), name, std::string("Hud") + name, Leaf);
        button.Node().Add<Gameplay::UI::ScreenAccessButton>()._triggeredScreenKey = screen;
    }
    AddStoreButton(row.Node());
    AddWorldsButton(row.Node());
    for (const Handle<SceneNode>& button : row.Node().Children()) {
        SizeToText(*button->Get<Tools::TweenButton>());
        WidenForThumbs(*button, 8);
    }
}

// Lets its column begin below the clocks that reach it. On a narrow screen, the second one does.
class BelowClocks final : public Component {
public:
    Handle<SceneNode> _clocks;

    void OnLate() override {
        constexpr float Gap = 4;
        const Rectangle& column = Node().Require<Rectangle>();
        const Vector2 corner = column.Area().Max();
        float top = 0;
        for (const Handle<SceneNode>& clock : _clocks->Children()) {
            const Vector2 end = column.ToLocal(clock->Require<Rectangle>().WorldCorners()[0]);
            if (clock->IsActive() && end.x < corner.x && end.y < corner.y)
                top = std::max(top, corner.y - end.y + Gap);
        }
        if (const auto layout = Get<VerticalLayout>(); layout->Padding().Top != top)
            layout->SetPadding({.Top = top});
    }
};

// Adds the button that leads from a private server back to the public one.
void AddExit(SceneNode& hud) {
    SceneNode& column = ColumnOn(hud, NearMapColumn);
    column.Add<BelowClocks>()._clocks = ColumnOn(hud, ClocksColumn);
    SceneNode& place = AddRectangle(column, "Exit").Node();
    place.Add<LayoutElement>().SetPreferredSize(Vector2(280, 72));
    auto& controller = place.Add<Gameplay::UI::PrivateServerScreenAccessHUDController>();
    controller._exitServer = AddLocalizedButton(place, "Leave", "HudLeaveWorld", Clay);
    controller._exitParent = controller._exitServer->Node();
    controller._exitParent->Require<Rectangle>().Fill();
    WidenForThumbs(*controller._exitParent, 20);
}

// Adds the cover that hides the HUD and the world until the player has arrived.
ArrivalCover& AddArrivalCover(SceneNode& hud) {
    SceneNode& node = AddRectangle(hud, "ArrivalCover").Node();
    AddLoadingView(node);
    // It stays when the player hides the HUD.
    node.Add<CanvasGroup>().SetIgnoresParentGroups(true);
    auto& fade = node.Add<FadeTween>();
    fade._from = 1;
    fade._to = 0;
    fade._duration = 0.5f;
    auto& cover = node.Add<ArrivalCover>();
    cover._fade = fade;
    return cover;
}

void BuildHud(SceneNode& root) {
    root.Ensure<Rectangle>().Fill();
    auto& screen = root.Add<HudScreen>();
    auto& switcher = root.Add<HUDSwitcher>();
    switcher._hudController = AddMobileLayout(root);
    switcher._desktopHudController = AddDesktopLayout(root);
    switcher._mobileCanvasGroup = switcher._hudController->Node().Add<CanvasGroup>();
    // With it, the panels vanish that both layouts share.
    switcher._desktopCanvasGroup = root.Add<CanvasGroup>();
    AddCorner(root);
    AddMinimap(root);
    AddExit(root);
    AddJobPanel(root);
    const auto round = AddDeliveryPanel(root);
    const auto hunt = AddHuntPanel(root);
    AddChatBox(root);
    AddHandButtons(root);
    SceneNode& hotBar = AddHotBar(root);
    for (const Handle<HUDController>& layout : {switcher._hudController, switcher._desktopHudController}) {
        layout->_deliveryMinigame = round;
        layout->_shooterGameInfoState = hunt;
        // The hot bar for weapons replaces the usual one.
        layout->_shooterState._objectsToDeactivate = {hotBar};
    }
    screen._cover = AddArrivalCover(root);
}

}

void ConfigureHud(AddressableScreenConfig& config) {
    ConfigureScreen(config, "HUD", BuildHud);
    config.CanMoveBackToHere = true;
}

HUDController& AddLayout(SceneNode& hud, std::string name) {
    SceneNode& layout = AddRectangle(hud, std::move(name)).Node();
    layout.Require<Rectangle>().Fill();
    layout.SetActive(false);
    SceneNode& look = AddTouchArea(layout, "Look");
    // The player can look around and tap on the world while the HUD is hidden.
    look.Add<CanvasGroup>().SetIgnoresParentGroups(true);
    look.Add<CameraControl>()._controlPath = "<VirtualMouse>/delta";
    AddWorldMenu(look);
    AddScreenButtons(layout);
    return layout.Add<HUDController>();
}

}
