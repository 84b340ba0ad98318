#include "content/hud/HuntPanel.h"

#include "activities/shooter/hud/ShooterGameInfoScore.h"
#include "activities/shooter/hud/ShooterGameInfoTimer.h"
#include "activities/shooter/hud/ShooterGameLeaveAreaAlert.h"
#include "activities/shooter/hud/ShooterGameQuitButton.h"
#include "content/hud/HuntIcons.h"
#include "content/hud/RoundPanel.h"
#include "content/toolkit/Look.h"

namespace Content {

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay::Shooter::HUD;
using Quenlow::Zimbary::Gameplay::HUD::HUDState;

namespace {

SceneNode& AddLeaveAreaAlert(SceneNode& hud) {
    constexpr float Height = 124;
    SceneNode& node = AddRectangle(hud, "Left the hunt").Node();
    node.Require<Rectangle>().Place({0.5f, 0.5f}, {640, Height}, {0, 120});
    UiImage& plate = AddPlate(node, "Warning", Paper);
    plate.Rectangle().Fill();
    plate.SetTakesPointer(false);
    AddPopAnimation(plate.Node(), 0.6f);
    AddDisc(plate.Node(), "Clock", Hollow).Rectangle().Place({0, 0.5f}, Vector2(84), {68, 0});
    UiImage& rest = AddDisc(plate.Node(), "Rest", Warning);
    rest.Rectangle().Place({0, 0.5f}, Vector2(84), {68, 0});
    rest.SetFill(FillMethod::Radial, FillOrigin::Top, false);
    UiText& text = AddText(plate.Node(), "Time", "", 34, Ink, Alignment::MiddleLeft);
    text.SetBold(true);
    text.Rectangle().Fill(136, 0, 24, 0);
    plate.Node().SetActive(false);

    auto& alert = node.Add<ShooterGameLeaveAreaAlert>();
    alert._alertObject = plate.Node();
    alert._time = text;
    alert._radialTimerImage = rest;
    alert._alertTimeKey = {"HuntComeBack", "Come back! The hunt ends in {0} s"};
    node.SetActive(false);
    return node;
}

}

HUDState AddHuntPanel(SceneNode& hud) {
    SceneNode& panel = AddTimedRoundPanel(hud, "Hunt");
    const Counter counter = AddCounter(panel, DropIcon(), 3);
    auto& score = counter.Node->Add<ShooterGameInfoScore>();
    score._text = counter.Number;
    score._counterUpAnimation = counter.Ring;
    const Countdown countdown = AddCountdown(panel);
    auto& timer = countdown.Node->Add<ShooterGameInfoTimer>();
    timer._text = countdown.Time;
    timer._timeEndingState = countdown.Hurry;
    auto& button = AddQuitButton(panel);
    auto& quit = button.Node().Add<ShooterGameQuitButton>();
    quit._quitButton = button;
    quit._confirmationPopupTitleKey = {"HuntQuitTitle", "Leave the hunt?"};
    quit._confirmationPopupBodyKey = {"HuntQuitText", "What you have scored in this round will be lost."};
    quit._confirmationPopupLeftButtonKey = {"HuntQuit", "Leave"};
    quit._confirmationPopupRightButtonKey = {"HuntGoOn", "Go on"};

    HUDState state;
    state._objectsToActivate = {panel, AddLeaveAreaAlert(hud)};
    return state;
}

}
