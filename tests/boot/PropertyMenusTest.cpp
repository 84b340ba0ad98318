#include "activities/shooter/ui/ShooterGameScreenBehavior.h"
#include "activities/shooter/ui/ShooterRewardTrackView.h"
#include "boot/InWorldTest.h"
#include "content/items/VehicleItems.h"
#include "engine/ui/ControlSelection.h"
#include "engine/ui/UiEvents.h"
#include "session/features/VehicleFeature.h"
#include "things/colorpicker/ColorSelectionScreenView.h"
#include "things/contextualmenu/ContextMenuController.h"
#include "things/music/MusicCells.h"
#include "things/vehicles/VehicleService.h"
#include "world/entities/components/AudioSourceComponent.h"
#include "world/entities/components/EntityColorComponent.h"
#include "world/entities/components/LockableComponent.h"

namespace {

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using namespace Entities::Components;

// The menu of a player's car.
class PropertyMenusTest : public InWorldTest {
protected:
    PropertyMenusTest() { CallCar(); }

    static Vehicle::VehicleService& Vehicles() { return *ServiceLocator::Get<Vehicle::VehicleService>(); }

    static bool HasCar() { return !Vehicles().VehicleByPlayer().Values().empty(); }

    template <class T>
    static Ref<T> Car() {
        const auto entities = ServiceLocator::Get<Entities::EntitySystem>();
        return entities->Get(Vehicles().GetLocalVehicle())->template GetComponent<T>();
    }

    void CallCar() {
        const auto car = AssetOf(Content::BuildVehicleItems).Items.front();
        Controller().Connection()->Vehicle->SendSpawnVehicle(Color::White, car->Id(), {40, 1, 0}, {});
        TurnUntil(HasCar, SecondsPerFrame);
        WaitForAnimations();
    }

    // Waits for the animations of menus and screens.
    void WaitForAnimations() { Turn(0.1, 8); }
};

TEST_F(PropertyMenusTest, AChosenColorIsShownAtOnceAndKeptOnlyWhenConfirmed) {
    const auto colors = Car<EntityColorComponent>();
    Press("Choose color");
    WaitForScreen("Colors");
    EXPECT_EQ(FindAny<UI::ColorPicker::ColorSelectionScreenView>()->_title->Text(), "Vehicle colour");

    // The right edge of the shades is the strongest colour. The ring's rightmost hue lies between yellow and
    // green.
    const auto& ring = Find("Ring")->Require<Rectangle>();
    const auto& shades = Find("Shades")->Require<Rectangle>();
    const auto at = [](const Rectangle& area, const Vector2& place) {
        return Vector2(area.ToWorld({area.Area().Min() + place * area.Area().Size(), 0}));
    };
    Click(at(ring, {0.945f, 0.5f}));
    Click(at(shades, {0.9f, 0.8f}));
    const Color seen = *colors->Color();
    EXPECT_NEAR(seen.R, 0.5f, 0.02f);
    EXPECT_NEAR(seen.G, 1, 0.01f);
    EXPECT_NEAR(seen.B, 0, 0.01f);
    Press("Close");
    WaitForScreen("HUD");
    EXPECT_EQ(*colors->Color(), Color::White);

    Press("Choose color");
    WaitForScreen("Colors");
    Click(at(Find("Shades")->Require<Rectangle>(), {0.9f, 0.8f}));
    Press("Confirm");
    WaitForScreen("HUD");
    TurnUntil([&] { return colors->Color() == Color(Color32(255, 0, 0)); }, SecondsPerFrame);

    // The car may go while the screen opens.
    PressNow(*Find("Choose color"));
    ServiceLocator::Get<Entities::EntitySystem>()->RemoveEntity(Vehicles().GetLocalVehicle());
    WaitForAnimations();
    WaitForScreen("HUD");
    EXPECT_THAT(Logged(LogLevel::Exception), testing::IsEmpty());
}

TEST_F(PropertyMenusTest, AColorIsChosenByKeys) {
    Press("Choose color");
    WaitForScreen("Colors");
    const auto select = [&](const char* name) {
        for (int i = 0; i < 20 && Part<ControlSelection>().Selected() != Find(name); ++i)
            Type({"tab"});
    };
    // Enter takes the handle, and lets go of it.
    const auto move = [&](const char* slider, const char* key, int steps) {
        select(slider);
        Type({"enter"});
        for (int i = 0; i < steps; ++i)
            Type({key});
        Type({"enter"});
    };
    move("Shades", "rightArrow", 12);
    // A third of the ring leads from red to green.
    move("Ring", "rightArrow", 8);
    Type({"downArrow"});
    EXPECT_NE(Part<ControlSelection>().Selected(), Find("Ring"));
    const Color seen = *Car<EntityColorComponent>()->Color();
    EXPECT_LT(seen.R, 0.05f);
    EXPECT_GT(seen.G, 0.9f);
    EXPECT_LT(seen.B, 0.05f);

    // In the world, the same keys have other uses.
    select("Remove");
    Type({"escape"});
    WaitForScreen("HUD");
    Type({"enter"});
    WaitForAnimations();
    EXPECT_TRUE(HasCar());
}

TEST_F(PropertyMenusTest, MusicIsChosenAndStoppedAfterChangingFromTheColorScreen) {
    const auto sound = Car<AudioSourceComponent>();
    Press("Choose color");
    WaitForScreen("Colors");
    Press("Choose music");
    WaitForScreen("Music");
    const auto list = FindAny<UI::Music::MusicDynamicScrollView>();
    TurnUntil([&] { return !list->Listing().empty(); }, SecondsPerFrame);
    EXPECT_FALSE(Find("Playing"));
    Click(*list->Listing().front());
    EXPECT_TRUE(Find("Playing"));
    TurnUntil([&] { return sound->AudioId() > 700000; }, SecondsPerFrame);
    Press("Playing");
    TurnUntil([&] { return sound->AudioId() == -1; }, SecondsPerFrame);
    EXPECT_FALSE(Find("Playing"));

    // After the back key, a menu's button still leads to its screen.
    Type({"escape"});
    WaitForScreen("HUD");
    Press("Choose music");
    WaitForScreen("Music");
    Press("Close");
    WaitForScreen("HUD");
}

TEST_F(PropertyMenusTest, TheMenuIsShownAsLongAsThePlayerHasACar) {
    const auto isLocked = [] { return Find("Lock")->Get<TweenButton>()->Selected(); };
    EXPECT_FALSE(isLocked());
    Press("Lock");
    // Time stands still meanwhile.
    TurnUntil([&] { return Car<LockableComponent>()->Lock(); });
    PressNow(*Find("Lock"));
    Turn(SecondsPerFrame, 10);
    EXPECT_TRUE(isLocked()) << "A double click counts as one click.";

    // The menu can be folded in and out.
    const auto width = [] { return Find("Row")->Transform().LocalScale().x; };
    EXPECT_EQ(width(), 1);
    Press("Button");
    WaitForAnimations();
    EXPECT_LT(width(), 0.01f);
    Press("Button");
    WaitForAnimations();

    // It vanishes together with the HUD.
    const Vector2 place = MiddleOf(*Find("Remove")->Get<TweenButton>());
    const auto hitsMenu = [&] { return Part<UiEvents>().HitAt(place).Graphic->Node().Name() == "Remove"; };
    for (const bool isShown : {true, false}) {
        EXPECT_EQ(hitsMenu(), isShown);
        Type({"f1"});
        Turn(SecondsPerFrame, 2);
    }

    Press("Remove");
    TurnUntil([] { return !HasCar(); }, SecondsPerFrame);
    WaitForAnimations();
    EXPECT_FALSE(Find("Row"));

    CallCar();
    EXPECT_EQ(width(), 1);
    EXPECT_FALSE(isLocked());

    // The buttons can still be pressed when the connection has ended.
    Controller().Disconnect().Forget();
    PressNow(*Find("Lock"));
    PressNow(*Find("Remove"));
    WaitForScreen("Message");
    EXPECT_THAT(Logged(LogLevel::Exception), testing::IsEmpty());
}

TEST_F(PropertyMenusTest, TheMenuMakesRoomForCommandsSoThatNobodyRemovesTheCarBesideThem) {
    const auto isExpanded = [] {
        return std::ranges::any_of(FindAll<UI::ContextualMenu::ContextMenuController>(),
            [](const auto& menu) { return menu->IsExpanded(); });
    };
    EXPECT_TRUE(isExpanded());
    StandBefore(Thing("DrinksMachine"), {0, 0, -2.2f});
    Tap(Thing("DrinksMachine").Transform().ToWorld({0, 1, 0}));
    WaitForAnimations();
    EXPECT_TRUE(Find("Command"));
    EXPECT_FALSE(isExpanded());
}

TEST_F(PropertyMenusTest, TheMenuLiesUnderAPopupThatOpens) {
    const auto isInFront = [] {
        const std::vector<ShownControl> controls = FindControls();
        return std::ranges::find(controls, Find("Choose color"), &ShownControl::Node) != controls.end();
    };
    EXPECT_TRUE(isInFront());
    Shooter::UI::ShooterGameScreenBehavior::ShowRewardTrackScreen(100, 200).Forget();
    TurnUntil([] { return FindAny<Shooter::UI::ShooterRewardTrack::ShooterRewardTrackView>() != nullptr; },
        SecondsPerFrame);
    ASSERT_EQ(Screens().PopupStackCount(), 0) << "It is still opening.";
    EXPECT_FALSE(isInFront());
}

}
